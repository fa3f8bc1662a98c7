/*
 * Gives the base button its caption, looked for below when unset.
 */
namespace Kernova.UI;

public sealed class TextButton : UIAbstractButton
{
    [Authored] private Text? _title;

    [AlwaysAlive]
    protected override Text? Caption => Part(ref _title);
}
