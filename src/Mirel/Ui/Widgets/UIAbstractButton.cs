using Engine;

namespace Kernova.UI;

/// <summary>A button as windows see it, whatever kind of caption it carries.</summary>
public abstract class UIAbstractButton : Component
{
    [Authored]
    public Button? Button { get; set; }

    public bool Interactable
    {
        get => Button.Alive() is { Interactable: true };
        set
        {
            if (Button.Alive() is { } button)
                button.Interactable = value;
        }
    }

    /// <summary>The action takes the place of all that were added before.</summary>
    public void InitWith(Action? action, string caption)
    {
        ClearListeners();
        AddListener(action);
        SetText(caption);
    }

    public abstract void SetText(string text);

    public void AddListener(Action? action)
    {
        if (action is not null)
            Button.Alive()?.Click.Add(action);
    }

    public void ClearListeners() => Button.Alive()?.Click.Clear();

    public void SetActive(bool active) => Owner.Active = active;
}

public sealed class TextButton : UIAbstractButton
{
    [Authored] private Text? _title;

    public override void SetText(string text)
    {
        if (_title.Alive() is { } title)
            title.Value = text;
    }
}
