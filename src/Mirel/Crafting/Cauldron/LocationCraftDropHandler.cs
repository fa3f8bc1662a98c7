namespace Mirel.Crafting;

/// <summary>Where a card has to be let go: the cauldron.</summary>
public sealed class LocationCraftDropHandler : Component;
