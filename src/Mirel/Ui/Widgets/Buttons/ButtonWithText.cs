namespace Kernova.UI;

/// <summary>Listeners that it has already stay when it is set up.</summary>
public sealed class ButtonWithText : UIAbstractButton
{
    [Authored] private Text? _buttonText;

    [AlwaysAlive]
    protected override Text? Caption => Part(ref _buttonText);

    public override void InitWith(Action? action, string caption)
    {
        AddListener(action);
        SetText(caption);
        ShowCaption(true);
    }

    /// <summary>It has no place for a count: only the caption is shown or hidden.</summary>
    public override void SetIconAndCount(int count, bool withDescription, int iconIndex) => ShowCaption(withDescription);

    private void ShowCaption(bool isShown) => Caption?.Owner.Active = isShown;
}
