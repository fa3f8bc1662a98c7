namespace UI.Setup.Craft;

/// <summary>The recipes of the place, over its cauldron.</summary>
public sealed class LocationCraft(LocationCraftCauldronAnimator? cauldronAnimator, Action? onSectionClose) : AbstractWindow
{
    /// <summary>Null where the place has none.</summary>
    public LocationCraftCauldronAnimator? CauldronAnimator { get; } = cauldronAnimator;

    public Action? OnSectionClose { get; } = onSectionClose;

    public static LocationCraft Create(LocationCraftCauldronAnimator? cauldronAnimator, Action? onSectionClose) => new(cauldronAnimator, onSectionClose);
}

/// <summary>The player has to come farther before anything can be crafted.</summary>
public sealed class CauldronCold() : AbstractTextMessage(null)
{
    public override string WindowText => Localization.String(CauldronUIButton.CAULDRON_INACTIVE_TEXT_KEY);
}

/// <summary>Tells where a thing comes from.</summary>
public sealed class ThingInfo(JConfigResource thing) : Info.AbstractItemInfo(thing.Lib!.Icon!, count: 1, onAccept: null)
{
    public override string WindowTitle => Localization.String(thing.Title ?? "");

    public override string TopDescription => "";

    public override string BottomDescription => Localization.String(thing.Description ?? "");

    /// <returns>Null, which opens nothing, for a thing without a picture.</returns>
    public static ThingInfo? Create(string item) => JConfigResource.Find(item) is { Lib.Icon: not null } thing ? new(thing) : null;
}
