using UI.Drop;

namespace Mirel.Crafting;

/// <summary>
/// A thing that was made jumps out of the cauldron and flies to its counter: what quests want to the questline, boosters to the
/// play button.
/// </summary>
public sealed class CraftResultFlying : Component
{
    private const float SkippingSpeed = 10;
    private const float NearZ = -80;

    [Authored] private SpriteRenderer _resultIcon;
    [Authored] private SceneObject _questLight;
    [Authored] private SceneObject _boosterLight;
    [Authored] private SceneObject _questTrail;
    [Authored] private SceneObject _boosterTrail;
    [Authored] private FlyingParam _param = new();

    /// <summary>For tuning: it flies again and again.</summary>
    [Authored] private bool _loop;

    /// <summary>Seconds after which the counters show.</summary>
    [Authored] private float _buttonAppearingTime = 1;

    private FollowingLineRenderer? _currentTrail;
    private Vector3 _sourcePos;
    private Vector2 _targetPos;
    private float _time;
    private bool _isTrailAppeared;
    private bool _isButtonAppeared;
    private string _item = "";
    private int _count;
    private IDropAcceptor? _dropAcceptor;
    private float _finishDelay;
    private Action? _onFinish;

    /// <summary>While there is no panel of the questline, all things that are made go to the cauldron's.</summary>
    private static IDropTarget QuestPanel => InterfaceNeighbours.Questlines.GetDropPosition() is null ? InterfaceNeighbours.Cauldron : InterfaceNeighbours.Questlines;

    private static IEnumerable<IPassiveCounter> Counters => new IDropTarget[] { QuestPanel, InterfaceNeighbours.PlayButton }.OfType<IPassiveCounter>();

    /// <param name="finishDelay">Seconds between the landing and the end.</param>
    public void AnimateReceiving(JConfigRecipe recipe, Vector3 source, float finishDelay, Action onFinish)
    {
        (_finishDelay, _onFinish, _item, _count) = (finishDelay, onFinish, recipe.Result ?? "", recipe.Value);
        LoadIcon();
        _sourcePos = source + new Vector3(0, 0, 0.01f);
        Owner.Position = _sourcePos;
        bool isForQuest = recipe.IsQuestRecipe();
        var panel = isForQuest ? QuestPanel : InterfaceNeighbours.PlayButton;
        if (Drops.FindInWorld(panel) is { } place)
            _targetPos = new Vector2(place.X, place.Y);
        _dropAcceptor = panel as IDropAcceptor;
        _dropAcceptor?.DropStarted(_item, _count);
        (_questLight.Active, _boosterLight.Active) = (isForQuest, !isForQuest);
        (_questTrail.Active, _boosterTrail.Active) = (isForQuest, !isForQuest);
        _currentTrail = (isForQuest ? _questTrail : _boosterTrail).GetInChildren<FollowingLineRenderer>(inactive: true);
        HideTrail();
        Step(Time.RealDelta);
    }

    protected override void OnFrame() => Step(Time.RealDelta);

    private void Step(float seconds)
    {
        if (InterfaceNeighbours.Debug.AreAnimationsSkipped)
            seconds *= SkippingSpeed;
        if (_time < _param.Duration)
        {
            _time += seconds;
            Move();
            if (_isButtonAppeared || _time < _buttonAppearingTime)
                return;
            _isButtonAppeared = true;
            foreach (var counter in Counters)
                counter.ShowPassiveButton();
        }
        else if (_loop)
        {
            _time -= _param.Duration;
            Owner.Position = _sourcePos;
            HideTrail();
        }
        else if (_finishDelay > 0)
        {
            _finishDelay -= seconds;
            _dropAcceptor?.DropFinished(_item, _count);
            _dropAcceptor = null;
        }
        else
        {
            Finish();
        }
    }

    private void Move()
    {
        float t = MathF.Min(1, _time / _param.Duration);
        Owner.Position = new Vector3(
            _sourcePos.X + (_targetPos.X - _sourcePos.X) * _param.X.At(t),
            _sourcePos.Y + (_targetPos.Y - _sourcePos.Y) * _param.Y.At(t),
            _time >= _param.JumpZAfter ? NearZ : _sourcePos.Z);
        Owner.LocalScale = new Vector3(_param.Scale.At(t));
        _questLight.LocalScale = _boosterLight.LocalScale = new Vector3(_param.LightScale.At(t));
        if (_isTrailAppeared || _time < _param.ShowTrailAfter || _currentTrail.Alive() is not { } trail)
            return;
        _isTrailAppeared = true;
        trail.Owner.Active = true;
        trail.ResetTrailPosition();
    }

    private void HideTrail()
    {
        _isTrailAppeared = false;
        _currentTrail.Alive()?.Owner.Active = false;
    }

    private void Finish()
    {
        Owner.Destroy();
        foreach (var counter in Counters)
            counter.ShowButtonActiveIfNeed();
        Once.Tell(ref _onFinish);
    }

    private void LoadIcon()
    {
        if (JConfigResource.Find(_item)?.Lib?.Icon is not { } icon)
            return;
        int size = Drops.GetIconSize(_item);
        ImageLoader.Instance.SetSpriteToSpriteRenderer(_resultIcon, icon, (_, renderer) =>
        {
            if (renderer.Alive()?.Sprite is not { } sprite)
                return;
            float side = MathF.Max(sprite.Size.X, sprite.Size.Y) / sprite.PixelsPerUnit;
            if (side > 0)
                renderer!.Owner.LocalScale = new Vector3(size / side, size / side, 1);
        });
    }

    /// <summary>Curves run over the flight from 0 to 1; 1 is the counter's place.</summary>
    public sealed class FlyingParam
    {
        public Curve X = Curve.EaseInOut;
        public Curve Y = Curve.EaseInOut;
        public Curve Scale = new(new CurveKey(0, 1), new CurveKey(1, 1));
        public Curve LightScale = new(new CurveKey(0, 1), new CurveKey(1, 1));
        public float Duration = 1.5f;
        public float JumpZAfter;
        public float ShowTrailAfter;
    }
}
