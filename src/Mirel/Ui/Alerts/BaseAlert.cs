/*
 * Holds what the short alerts share: closing one first detaches its listeners, through a method
 * that each kind fills in. FancyAlert adds a header, a top text, a place for an icon and one
 * button, which InitWith wires to OnClick. InitWith also keeps the callback that OnClick runs.
 */
using UI.Setup;

namespace Kernova.UI;

/// <summary>A short window with an answer or two.</summary>
public abstract class BaseAlert<TSetup> : AnimatedUIBaseWindow<TSetup> where TSetup : AbstractWindow
{
    public override void Close()
    {
        CleanUpListeners();
        base.Close();
    }

    protected abstract void CleanUpListeners();
}

/// <summary>Shows a thing with a word about it, and one button.</summary>
public abstract class FancyAlert<TSetup> : BaseAlert<TSetup> where TSetup : AbstractWindow
{
    [Authored] private Button? _button;
    [Authored] private Text? _buttonText;

    private Action? _callback;

    [Authored]
    protected Text? TopDescriptionText { get; set; }

    [Authored]
    protected SceneObject? TopDescriptionObject { get; set; }

    [Authored]
    protected SceneObject? IconParent { get; set; }

    public virtual void InitWith(string header, string topDescription, string okText, Action? callback)
    {
        _callback = callback;
        SetHeaderText(header);
        SetTopDescription(topDescription);
        _buttonText.Alive()?.Value = okText;
        _button.Alive()?.Click.Add(OnClick);
    }

    /// <summary>Without one its place is free.</summary>
    protected void SetTopDescription(string text)
    {
        TopDescriptionText.Alive()?.Value = text;
        TopDescriptionObject.Alive()?.Active = text.Length > 0;
    }

    /// <summary>
    /// Without a living IconParent no image is asked for.
    /// </summary>
    protected void ShowIcon(TokenLibObject icon)
    {
        if (IconParent.Alive() is { } parent)
            ImageLoader.Instance.AddImageIconToGameObject(parent, icon);
    }

    protected void OnClick()
    {
        // Closing comes first, so the callback runs when the button's listeners are already gone.
        Close();
        _callback?.Invoke();
    }

    protected override void CleanUpListeners() => _button.Alive()?.Click.Clear();
}
