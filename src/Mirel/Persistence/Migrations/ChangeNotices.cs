using UI.Setup.Changes;

namespace UI;

public sealed class ChangeNotices : IChangeNotices
{
    /// <summary>Whoever calls this notes in the same moment that the player knows.</summary>
    public void ShowRemapResources(TokenMigrationMessage message)
    {
        PortfolioManager.Instance.AddItemsWithoutDrop(message.Rewards, "Reward for inventory remapping", ItemTypeEnum.GRIND);
        InterfaceController.Instance.ShowWindow(RemapResources.Create(message));
    }
}
