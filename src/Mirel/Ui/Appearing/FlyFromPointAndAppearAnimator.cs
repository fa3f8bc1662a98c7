namespace Kernova.UI;

/// <summary>Sends something flying to each icon, which then appears.</summary>
public sealed class FlyFromPointAndAppearAnimator : AbstractAppearAnimator
{
    /// <summary>What flies.</summary>
    [Authored] private SceneObject? _rocketPrefab;

    /// <summary>Seconds from start to start; a negative value takes that of the settings.</summary>
    [Authored] private float _flyInterval = -1;
    [Authored] private CustomCurveAnimationSettings? _flySettings;

    private CustomCurveAnimationSettings.AnimationData _flyData;

    public override void Init(IReadOnlyList<IAppearingItem>? rewardItems)
    {
        base.Init(rewardItems);
        if (_flySettings.Alive() is { } settings)
            _flyData = settings.Data;
    }

    public void SetFlySettings(CustomCurveAnimationSettings.AnimationData flyData) => _flyData = flyData;

    protected override void ShowOneByOne()
    {
        float interval = _flyInterval >= 0 ? _flyInterval : AnimationsModel.Instance.GetReceiveInterval();
        var items = RewardItems.ToArray();
        for (int i = 0; i < items.Length; i++)
        {
            var (item, index) = (items[i], i);
            Loom.DelayCall(() => Launch(item, index), interval * i);
        }
    }

    private void Launch(IAppearingItem item, int index)
    {
        if (IsDestroyed)
            return;
        if (!item.IsAlive() || _rocketPrefab.Alive()?.Copy() is not { } rocket)
        {
            ShowItself(item);
            return;
        }
        rocket.GetOrAdd<CustomCurveAnimation>().Init(_flyData with { Destination = item.Owner }, index, _ =>
        {
            if (!IsDestroyed)
                ShowItself(item);
        });
    }
}
