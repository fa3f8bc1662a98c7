using UI.Drop;

namespace Match3.Windows;

/// <summary>A star that is won or still missing.</summary>
public sealed class QuestItemProgressPoint : Component
{
    [Authored] private SceneObject _completedView;

    public void SetCompleted(bool isCompleted) => _completedView.Active = isCompleted;
}

/// <summary>One star for each level that an object takes. Below two levels there is none.</summary>
public sealed class StagesPanelView : Component, IStagesPanel
{
    private const int BurstParticles = 50;
    private const float WaveTime = 1;

    /// <summary>Far outside, at the lower right.</summary>
    private static readonly Vector2 FlightStart = new(1000, -500);

    [Authored] private QuestItemProgressPoint _progressPointPrefab;
    [Authored] private SceneObject _stageStarsLayout;
    [Authored] private Image? _backgroundImage;

    /// <summary>For two stages, for three, and so on.</summary>
    [Authored] private List<Sprite> _backgroundSprites = [];

    [Authored] private Particles? _starBurstEmitter;

    /// <summary>Hears "Explode" where a star lands.</summary>
    [Authored] private StateAnimator? _explosionWaveAnimator;

    [Authored] private SceneObject? _stageStarPrefab;

    private readonly List<QuestItemProgressPoint> _progressPointsStars = [];

    public void SetPointsEnabled(bool enabled) => Owner.Active = enabled;

    public void SetStagesStars(int totalStages, int currentTaskStage)
    {
        SetPointsEnabled(totalStages >= 2);
        if (totalStages < 2)
            return;
        if (_backgroundImage.Alive() is { } background && totalStages - 2 < _backgroundSprites.Count)
        {
            background.Sprite = _backgroundSprites[totalStages - 2];
            background.SetNativeSize();
        }
        while (_progressPointsStars.Count < totalStages)
            _progressPointsStars.Add(_progressPointPrefab.Copy(_stageStarsLayout));
        for (int i = 0; i < _progressPointsStars.Count; i++)
        {
            _progressPointsStars[i].Owner.Active = i < totalStages;
            _progressPointsStars[i].SetCompleted(i < currentTaskStage);
        }
    }

    /// <summary>Ends when the star has landed; it does not show as won by itself.</summary>
    /// <param name="stage">From 0.</param>
    public IEnumerator<Wait> AnimateStageStarReceiving(int stage)
    {
        if (stage >= _progressPointsStars.Count || _stageStarPrefab.Alive() is not { } prefab)
            yield break;
        var destination = _progressPointsStars[stage].Owner.Position;
        var star = prefab.Copy(Owner);
        star.Active = true;
        yield return new WaitForFlyingItemArrive(new FlyingItemConfig
        {
            FlyingObject = star,
            FlyTimeSeconds = 0.5f,
            WayPoints = [FlightStart, destination.AsVector2()],
            StartImageSize = new Vector2(50),
            EndImageSize = new Vector2(27),
            ScaleAnimationUsed = true,
            ScaleCurve = new Curve(new(0, 20), new(0.5f, 12), new(1, 1.2f)),
            RotationAnimationUsed = true,
            RotationCurve = new Curve(new(0, 0), new(0.5f, 180), new(1, 360)),
            DestroyDelaySeconds = 2,
        });
        AudioManager.PlaySound(M3SoundEnum.CollectTarget);
        star.Alive()?.GetInChildren<Particles>()?.Emits = false;
        if (_starBurstEmitter.Alive() is { } burst)
        {
            burst.Owner.Position = destination;
            burst.Emit(BurstParticles);
        }
        if (_explosionWaveAnimator.Alive() is not { } wave)
            yield break;
        wave.Owner.Position = destination;
        wave.Owner.Active = true;
        wave.SetTrigger("Explode");
        Loom.DelayCall(() => wave.Alive()?.Owner.Active = false, WaveTime);
    }
}
