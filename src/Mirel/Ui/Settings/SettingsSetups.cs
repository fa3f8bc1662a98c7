namespace UI.Setup.Tweak;

public sealed class Settings : AbstractWindow
{
    public static Settings Create() => new();
}

public sealed class LanguageSelection : AbstractWindow
{
    public static LanguageSelection Create() => new();
}
