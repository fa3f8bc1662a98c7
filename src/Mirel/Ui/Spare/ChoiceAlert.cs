/*
 * Base of alerts with a yes and a no button; clearing the listeners skips a button for which
 * Alive() gives nothing.
 */
using Mirel.Config;
using Mirel.Content;
using UI.Setup;

namespace Kernova.UI;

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
