namespace UI.Setup.MainUI;

/// <summary>Shows the news once more.</summary>
public sealed class NewsButton : AbstractMainButtonElement
{
    public static NewsButton Create() => new();
}
