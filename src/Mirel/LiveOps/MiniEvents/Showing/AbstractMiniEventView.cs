namespace minievents;

/// <summary>What a mini-event looks like. There is one for each running event.</summary>
public abstract class AbstractMiniEventView : Component
{
    [Authored] private SceneObject _visual;

    /// <summary>It waits for a tap, or no longer does.</summary>
    public event Action<bool>? ReadyForUserInput;

    /// <summary>Its event has ended: it only stands there until its window closes.</summary>
    public bool IsOver { get; private set; }

    public void SetVisualScale(Vector2 scale) => _visual.LocalScale = new Vector3(scale, 1);

    /// <summary>Nobody waits for it any more.</summary>
    public void End()
    {
        IsOver = true;
        Clear();
        OnReadyForUserInput(false);
    }

    /// <summary>It stands in a window now.</summary>
    public virtual void ProcessAttachment() { }

    public virtual void ProcessUserInput() { }

    /// <summary>Whatever was going on is forgotten.</summary>
    public abstract void Clear();

    protected void OnReadyForUserInput(bool isReady) => ReadyForUserInput?.Invoke(isReady);
}
