/*
 * Puts a word on a plate and picks the plate's sprite from four authored ones. Each call acts at
 * once and does nothing when its text or image is missing.
 */
namespace Kernova.UI;

/// <summary>A short word on a coloured plate.</summary>
public sealed class DecoratedLabelComponent : Component
{
    [Authored] private Sprite? _green;
    [Authored] private Sprite? _violet;
    [Authored] private Sprite? _blue;
    [Authored] private Sprite? _red;
    [Authored] private Text? _text;
    [Authored] private Image? _image;

    public enum Color
    {
        none = 0,
        blue = 1,
        red = 2,
        green = 3,
        violet = 4,
    }

    public void SetText(string text)
    {
        _text.Alive()?.Value = text;
    }

    public void SetActive(bool active) => Owner.Active = active;

    /// <summary>
    /// Red is also the fallback: none, and a value outside the enum, give the red plate.
    /// </summary>
    public void SetSkin(Color color)
    {
        _image.Alive()?.Sprite = color switch
        {
            Color.violet => _violet,
            Color.green => _green,
            Color.blue => _blue,
            _ => _red,
        };
    }
}
