/*
 * Describes windows that tell the player something and take one acceptance: received items and
 * rewards, messages whose keys come from content, a forced update and a restart. They are not
 * errors, so those that must open during a loading ask for it themselves. The sealed ones are made
 * through a static Create that passes the action to the base.
 */
namespace UI.Setup.Message;

public abstract class ItemReceived(Action? onAccept) : AbstractMessage(onAccept)
{
    public TokenLibObject? Icon { get; set; }

    public abstract string BottomDescription { get; }

    public abstract string TopDescription { get; }
}

public sealed class RewardItemList(List<TokenReward> items, Action? onSubmit) : AbstractItemList(items, onSubmit)
{
    /// <summary>The score of a level, when the rewards are for one.</summary>
    public string? M3Description { get; private init; }

    public override string AlertTitle => Localization.String("mobile.window.reward.received.title");

    public override string Description => "";

    public override string OkButtonTitle => Localization.String("mobile.dailybonus.claim.button");

    public override int Background => 0;

    /// <summary>
    /// M3Description has a private init, so only code in this class can set it; callers pass the
    /// score through here.
    /// </summary>
    public static RewardItemList Create(List<TokenReward> items, Action? onClick, string? m3Description = null) =>
        new(items, onClick) { M3Description = m3Description };
}

public sealed class StateMessage(Action? onAccept) : CustomLocalizedMessage(onAccept)
{
    public static StateMessage Create(string? titleKey, string? textKey, Action? onAccept) =>
        new(onAccept) { TitleKey = titleKey, TextKey = textKey };

    public static StateMessage Create(TokenStateMessageBase? message, Action? onAccept)
    {
        // A null message is logged, not thrown. Both keys then become null, which leaves title and
        // text empty, and onAccept is still carried along.
        if (message is null)
            Log.Error("message == null");
        return Create(message?.Title, message?.TextKey, onAccept);
    }
}

/// <summary>This version is too old to go on.</summary>
public sealed class HardUpdate(Action? onAccept) : AbstractTextMessage(onAccept)
{
    /// <summary>
    /// CloseOnLoading is not overridden with it, so that stays as the base has it.
    /// </summary>
    public override bool CreateWhileLoading => true;

    public override string WindowTitle => Localization.String("mobile.force_update.title");

    public override string WindowText => Localization.String("mobile.force_update.description.hard");

    public override string AcceptButtonTitle => Localization.String("mobile.force_update.button.update");

    public static HardUpdate Create(Action? onAccept) => new(onAccept);
}

/// <summary>New content counts from the next start on.</summary>
public sealed class NeedRestartSetup(Action? onAccept) : AbstractTextMessage(onAccept)
{
    public override bool CreateWhileLoading => true;

    /// <summary>
    /// No title is given, so WindowTitle stays the empty one of AbstractWindow.
    /// </summary>
    public override string WindowText => Localization.String("ui.restart_game");

    public static NeedRestartSetup Create(Action? onAccept) => new(onAccept);
}
