namespace UI.Setup.Match3;

/// <summary>All levels are won; more will come.</summary>
public sealed class LevelsEnded(TokenEndLevelsMessage message) : AbstractTextMessage(null)
{
    public override string WindowTitle => Localization.String(message.Header ?? "");

    public override string WindowText => Localization.String(message.Description ?? "");
}
