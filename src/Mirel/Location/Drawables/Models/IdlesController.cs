/*
 * Follows the state of the model's animator and, while that is "idle", counts time until it fires
 * a random trigger from one of two lists through ModelAnimator. Each entry into "idle" starts the
 * count anew and is passed on by IdleStateEntered, to which Drawable3DModel listens.
 */
namespace Mirel.Location.Drawables;

/// <summary>Lets a model that stands do something else now and then.</summary>
[Requires(typeof(ModelAnimator))]
public sealed class IdlesController : Component
{
    private const string IDLE = "idle";

    /// <summary>In seconds.</summary>
    [Authored] private float _idleChangeInterval = 5;

    /// <summary>Triggers.</summary>
    [Authored] private List<string> _customIdles = [];

    /// <summary>Those that also fit behind a window.</summary>
    [Authored] private List<string> _allowedIdles = [];

    private bool _isIdle;
    private float _idleChangeTimer;

    public event Action? IdleStateEntered;

    protected override void OnStart()
    {
        if (Get<ModelAnimator>()?.Animator is not { } animator)
            return;
        animator.StateEntered += OnStateEntered;
        // The state it is already in was entered before the subscription, so it is handed over
        // here.
        OnStateEntered(animator.State);
    }

    protected override void OnFrame()
    {
        if (!_isIdle || _customIdles.Count == 0)
            return;
        var idles = PanelsVisiblityManager.Instance.IsActive ? _customIdles : _allowedIdles;
        // An empty list stops the clock, so with an interval of zero or more the random pick below
        // has something to pick from.
        _idleChangeTimer += idles.Count > 0 ? Time.Delta : 0;
        if (_idleChangeTimer <= _idleChangeInterval)
            return;
        _idleChangeTimer = 0;
        Get<ModelAnimator>()?.Animate(idles[Random.Shared.Next(idles.Count)]);
    }

    private void OnStateEntered(string state)
    {
        _isIdle = state == IDLE;
        if (!_isIdle)
            return;
        _idleChangeTimer = 0;
        IdleStateEntered?.Invoke();
    }
}
