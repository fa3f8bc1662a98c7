namespace UI.Setup.Receive;

/// <summary>The player has got an ability.</summary>
public sealed class AbilityAlertSetup(TokenAbility token) : AbstractWindow
{
    public TokenAbility Token { get; } = token;

    public override string WindowTitle => Localization.String("shop.ability.endless_lives.title");

    public static AbilityAlertSetup Create(TokenAbility ability) => new(ability);
}
