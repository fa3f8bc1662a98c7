/*
 * Adds only a factory to its base; CauldronUIButton takes it as type argument.
 */
namespace UI.Setup.MainUI;

public sealed class CauldronButton : AbstractMainButtonElement
{
    public static CauldronButton Create() => new();
}
