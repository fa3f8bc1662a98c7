using Match3.Hud;
using Scripts.Scripting;

namespace Mirel.Crafting;

/// <summary>Darkens the place and its bar around the cauldron's button while a script speaks of it.</summary>
public sealed class CauldronHighlight : Component, IScriptHighlight
{
    private const float Radius = 60;

    [Authored] private HelpFaderInterface _fader;

    public void ShowCauldronButton()
    {
        if (UICauldronController.Instance.GetCauldronButton()?.Owner.Area is { } button)
            _fader.ShowCircle(button.WorldRect.Center, Radius);
    }

    public void Hide() => _fader.Hide();
}
