/*
 * Gives derived alerts one authored text to fill; a missing text field is skipped silently.
 */
using UI.Setup;

namespace Kernova.UI;

/// <summary>Has one text to tell.</summary>
public abstract class AbstractMessageAlert<TSetup> : BaseAlert<TSetup> where TSetup : AbstractWindow
{
    [Authored] private Text? _message;

    protected void SetMessageText(string text) => _message.Alive()?.Value = text;
}
