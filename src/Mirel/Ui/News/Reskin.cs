namespace UI.Setup.Changes;

/// <summary>Tells that the game looks different now.</summary>
public sealed class Reskin : AbstractWindow
{
    /// <summary>In so many runs it shows.</summary>
    public const int WarningSessionsCount = 3;

    public override string WindowTitle => Localization.String("changes.reskin.title");

    public static Reskin Create() => new();
}
