namespace minievents;

/// <summary>A place in a window where the view of a mini-event stands while the window shows. Its event's controller lends the view.</summary>
public abstract class AbstractMiniEventBehaviourComponent : Component
{
    /// <summary>Where the view stands; by default here.</summary>
    [Authored] private SceneObject? _viewRoot;

    private AbstractMiniEventView? _view;

    /// <summary>The view waits for a tap, or no longer does.</summary>
    public event Action<bool>? ReadyForUserInput;

    /// <summary>The event of the view that stands here has ended. What its last gift has brought still flies off from it.</summary>
    public bool IsOver => _view.Alive() is { IsOver: true };

    [Authored]
    protected Vector2 VisualScale { get; private set; } = Vector2.One;

    /// <summary>Null when somebody else has it now, and when its event is over.</summary>
    [AlwaysAlive]
    protected AbstractMiniEventView? View => _view.Alive() is { IsOver: false } view && view.Owner.Parent == Root ? view : null;

    private SceneObject Root => _viewRoot.Alive() ?? Owner;

    /// <returns>False when there is nothing to show.</returns>
    public bool TryAttachView()
    {
        DetachView();
        if (TryGetView() is not { } view)
            return false;
        _view = view;
        view.Owner.SetParent(Root);
        view.Owner.Index = 0;
        view.ReadyForUserInput += OnReadyForUserInput;
        view.ProcessAttachment();
        ResetAnimationToShowedState();
        return true;
    }

    public void DetachView()
    {
        if (_view.Alive() is { } view)
        {
            view.ReadyForUserInput -= OnReadyForUserInput;
            if (view.IsOver)
                view.Owner.Destroy();
            else
                ReturnView();
        }
        _view = null;
        Clear();
    }

    /// <summary>The player has tapped somewhere.</summary>
    public void ProcessInputFromWindow() => View?.ProcessUserInput();

    /// <summary>Goes on from what the player has seen to what there is.</summary>
    public abstract void AnimateToActualState();

    public virtual void Clear() { }

    protected abstract AbstractMiniEventView? TryGetView();

    protected abstract void ReturnView();

    /// <summary>Shows what the player has seen last.</summary>
    protected abstract void ResetAnimationToShowedState();

    /// <summary>A view that stands in another window by now waits for the taps there.</summary>
    private void OnReadyForUserInput(bool isReady) => ReadyForUserInput?.Invoke(isReady && View is not null);
}
