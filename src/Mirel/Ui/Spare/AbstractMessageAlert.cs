/*
 * Base of alerts with a message: it writes the text into the authored field, or skips it when
 * Alive() gives nothing.
 */
using Mirel.Config;
using Mirel.Content;
using UI.Setup;

namespace Kernova.UI;

public abstract class AbstractMessageAlert<TSetup> : BaseAlert<TSetup> where TSetup : AbstractWindow
{
    [Authored] private Text? _message;

    protected void SetMessageText(string text)
    {
        if (_message.Alive() is { } message)
            message.Value = text;
    }
}
