namespace Kernova.UI;

/// <summary>A close button with ornaments at both sides; it is in the right one.</summary>
public sealed class DecoratedCloseComponent : Component
{
    [Authored] private SceneObject? _rightDecorPrefab;
    [Authored] private SceneObject? _leftDecorPrefab;

    private Action? _closeAction;

    public Button? CloseButton { get; private set; }

    /// <summary>Before the button is there, the last action waits for it.</summary>
    public void AddListener(Action action)
    {
        if (CloseButton.Alive() is { } button)
            button.Click.Add(action);
        else
            _closeAction = action;
    }

    public void RemoveAllListeners() => CloseButton.Alive()?.Click.Clear();

    protected override void OnCreated()
    {
        CloseButton = _rightDecorPrefab.Alive()?.Copy(Owner).GetInChildren<Button>();
        if (_closeAction is { } waiting)
            AddListener(waiting);
        _leftDecorPrefab.Alive()?.Copy(Owner);
    }
}
