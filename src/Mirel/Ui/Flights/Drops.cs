namespace UI.Drop;

/// <summary>Things that the player receives: their kind, their size, and the counter to which they fly.</summary>
public static partial class Drops
{
    public const int DEFAULT_DROP_SIZE = 75;

    private static JConfigDrop? _dropConfig;

    public static int GetIconSize(string item)
    {
        _dropConfig ??= ConfigManager.GetConfig<JConfigDrop>(JConfigDrop.CONFIG_PATH);
        return _dropConfig?.IconSizes.TryGetValue(GetResourceType(item), out int size) == true ? size : DEFAULT_DROP_SIZE;
    }

    public static ResourceType GetResourceType(string item) => item == PortfolioManager.RESOURCES_CRYSTAL
        ? ResourceType.real
        : JConfigResource.Find(item)?.ResourceType ?? ResourceType.normal;

    /// <summary>The counter that follows what flies to it is an <see cref="IDropAcceptor"/> as well.</summary>
    public static IDropTarget GetDropTarget(string item) => item switch
    {
        PortfolioManager.RESOURCES_CRYSTAL => UIBankPanelController.Instance,
        PortfolioManager.RESOURCES_EXP => UILevelController.Instance,
        PortfolioManager.RESOURCES_ENERGY => UIEnergyButtonController.Instance,
        _ when item.StartsWith(PortfolioManager.RESOURCES_BOOSTER, StringComparison.Ordinal) => InterfaceNeighbours.PlayButton,
        _ when item.StartsWith(PortfolioManager.RESOURCES_CRAFT, StringComparison.Ordinal) => InterfaceNeighbours.Cauldron,
        _ => InterfaceNeighbours.Questlines,
    };
}
