namespace UI.Setup.Info;

/// <summary>Explains where coins come from.</summary>
public sealed class CoinsInfo(Action? onAccept) : AbstractMessage(onAccept)
{
    public override string WindowTitle => Localization.String("mobile.coinsinfotitle");

    public static CoinsInfo Create(Action? onAccept) => new(onAccept);
}
