/*
 * Fills a window with the name, icon, count and two texts of one item. The button comes from a
 * holder and only closes the window, so the callback and the authored button text of FancyAlert
 * are not used here.
 */
using UI.Setup.Info;

namespace Kernova.UI;

/// <summary>Explains one thing.</summary>
public sealed class ItemInfoAlert : FancyAlert<AbstractItemInfo>
{
    [Authored] private Text? _countText;
    [Authored] private UIButtonHolder? _okButtonHolder;
    [Authored] private Text? _descriptionField;

    private UIAbstractButton? _okButton;

    public override void InitWith(AbstractItemInfo? setup)
    {
        base.InitWith(setup);
        if (setup is not null)
            InitWith(setup.WindowTitle, setup.Icon, setup.Count, setup.TopDescription, setup.BottomDescription);
    }

    public void InitWith(string header, TokenLibObject icon, int count, string topDescription, string bottomDescription)
    {
        if (_okButtonHolder.Alive()?.GetOrInstantiate() is { } button)
        {
            button.InitWith(CloseWindowAnimated, Localization.String("mobile.ok"));
            _okButton = button;
        }
        SetHeaderText(header);
        SetTopDescription(topDescription);
        _descriptionField.Alive()?.Value = bottomDescription;
        ShowIcon(icon);
        // The counter shows only for more than one: a count of 3 gives "x3", a count of 1 hides
        // it.
        if (_countText.Alive() is { } counter)
            (counter.Owner.Active, counter.Value) = (count > 1, $"x{count}");
    }

    protected override void CleanUpListeners()
    {
        base.CleanUpListeners();
        // The base clears its own button, not the one from the holder.
        _okButton.Alive()?.ClearListeners();
    }
}
