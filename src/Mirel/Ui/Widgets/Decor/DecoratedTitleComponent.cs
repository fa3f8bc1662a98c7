namespace Kernova.UI;

/// <summary>A window's ribbon with its title. Without a title there is no ribbon.</summary>
public class DecoratedTitleComponent : Component
{
    [Authored] private Text? _title;

    public Color Color
    {
        get => Label.Color;
        set => Label.Color = value;
    }

    [AlwaysAlive]
    private Text Label => _title.Alive() ?? throw new InvalidOperationException("Decorated Title has no Text element!");

    public void SetText(string text)
    {
        Label.Value = text;
        Owner.Active = text.Length > 0;
    }
}
