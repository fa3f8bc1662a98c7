namespace UI.Setup.Migration;

/// <summary>The player has moved here, or the save has.</summary>
public abstract class AbstractMigrationInfo(Action? onAccept) : AbstractTextMessage(onAccept)
{
    public abstract TokenLibObject Icon { get; }

    /// <summary>The button has a crystal beside its text.</summary>
    public abstract bool CrystalIconEnabled { get; }
}

/// <summary>Thanks for coming from another game, with crystals.</summary>
public sealed class Migration(TokenAdvCampaign campaign, Action? onAccept) : AbstractMigrationInfo(onAccept)
{
    public override string WindowTitle { get; } = Localization.String(campaign.Title ?? "");

    public override string WindowText { get; } = Localization.String(campaign.Text ?? "");

    public override string AcceptButtonTitle { get; } = $"{Localization.String(campaign.Btn ?? "")}{campaign.Reward}";

    public override TokenLibObject Icon => new("characters", "migration");

    public override bool CrystalIconEnabled => true;

    public static Migration Create(TokenAdvCampaign campaign, Action? onAccept) => new(campaign, onAccept);
}

/// <summary>An old save is as good as new.</summary>
public sealed class UpgradeSave(Action? onAccept) : AbstractMigrationInfo(onAccept)
{
    public override string WindowTitle => Localization.String("mobile.upgrade_save.title.text");

    public override string WindowText => Localization.String("mobile.upgrade_save.description.text");

    public override string AcceptButtonTitle => Localization.String("mobile.upgrade_save.button.text");

    public override TokenLibObject Icon => new("diamonds", "migration");

    public override bool CrystalIconEnabled => false;

    public static UpgradeSave Create(Action? onAccept) => new(onAccept);
}
