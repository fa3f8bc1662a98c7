namespace Mirel.App;

/// <summary>Turns what is told from below into reports.</summary>
public sealed class GameTracking : ITracking
{
    public void SettingChanged(SettingChange change) => new TrackSettingsCommand(change).Execute();

    public void LikeWindow() => new TrackLikeWindowCommand(TrackLikeWindowCommand.TypeAction.like).Execute();

    public void CoinsExplained() => new TrackCoinsInfoCommand(TrackCoinsInfoCommand.OpenType.Shortage).Execute();

    public void ItemsExchanged() => new TrackExchangeItemsCommand().Execute();
}
