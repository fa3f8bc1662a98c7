/*
 * Passes title, top text, button text and callback on to FancyAlert, and fills the lower text and
 * the optional icon itself.
 */
using UI.Setup.Message;

namespace Kernova.UI;

/// <summary>Shows a thing that the player has got, with a word above and one below it.</summary>
public sealed class Fancy2DescriptionAlert : FancyAlert<ItemReceived>
{
    [Authored] private Text? _bottomDescriptionText;

    public override void InitWith(ItemReceived? setup)
    {
        base.InitWith(setup);
        if (setup is not null)
            InitWith(setup.WindowTitle, setup.BottomDescription, setup.TopDescription, setup.AcceptButtonTitle, setup.Icon, setup.OnAccept);
    }

    public void InitWith(string header, string bottomDescription, string topDescription, string okText, TokenLibObject? icon, Action? callback)
    {
        _bottomDescriptionText.Alive()?.Value = bottomDescription;
        if (icon is not null)
            ShowIcon(icon);
        InitWith(header, topDescription, okText, callback);
    }

    /// <summary>
    /// The close button counts as accepting: it takes the same path as the main button, so OnAccept
    /// runs either way.
    /// </summary>
    public override void OnCloseButtonPressed() => OnClick();
}
