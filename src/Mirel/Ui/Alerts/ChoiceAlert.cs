using UI.Setup;

namespace Kernova.UI;

/// <summary>Asks something, with a plain button for each answer.</summary>
public abstract class ChoiceAlert<TSetup> : BaseAlert<TSetup> where TSetup : AbstractWindow
{
    [Authored]
    protected TextButton? YesButton { get; set; }

    [Authored]
    protected TextButton? NoButton { get; set; }

    protected override void CleanUpListeners()
    {
        YesButton.Alive()?.ClearListeners();
        NoButton.Alive()?.ClearListeners();
    }
}
