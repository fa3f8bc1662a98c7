using Kernova.Analytics;

namespace Mirel.App;

public sealed class TrackSettingsCommand(SettingChange action) : AbstractTrackCommand
{
    protected override void BaseFillEventVO(CustomEventVO evtVO) => (evtVO.eventName, evtVO.subtype1, evtVO.subtype2) = (action switch
    {
        SettingChange.SoundOn => "sound_on",
        SettingChange.SoundOff => "sound_off",
        SettingChange.MusicOn => "music_on",
        SettingChange.MusicOff => "music_off",
        SettingChange.AnimationOn => "animation_on",
        SettingChange.AnimationOff => "animation_off",
        SettingChange.SkipOn => "skip_on",
        _ => "skip_off",
    }, "ui", "settings");
}

/// <param name="comment">What the player has written; it may be anything.</param>
public sealed class TrackLikeWindowCommand(TrackLikeWindowCommand.TypeAction action, string? comment = null) : AbstractTrackCommand
{
    public enum TypeAction
    {
        open = 0,
        like = 1,
        dislike = 2,
        dislike_comment = 3,
        dislike_close = 4,
        no_rate_close = 5,
    }

    protected override void BaseFillEventVO(CustomEventVO evtVO) => (evtVO.eventName, evtVO.subtype1, evtVO.subtype2) = ($"{action}", "ui", "like_window");

    protected override void BaseFillData(AnalyticsGameDataVO data)
    {
        if (action == TypeAction.dislike_comment)
            data["comment"] = Uri.EscapeDataString(comment ?? "");
    }
}

/// <summary>The game explains what coins are for.</summary>
public sealed class TrackCoinsInfoCommand(TrackCoinsInfoCommand.OpenType openType) : AbstractTrackCommand
{
    public enum OpenType
    {
        Voluntarily = 0,

        /// <summary>The player has too few.</summary>
        Shortage = 1,
    }

    protected override void BaseFillEventVO(CustomEventVO evtVO) =>
        (evtVO.eventName, evtVO.subtype1, evtVO.subtype2, evtVO.subtype3) = ("help", "ui", "coins", $"{openType}");

    protected override void BaseFillData(AnalyticsGameDataVO data) => data.Location = ObjectScene.GetCurrentLocationName();
}

/// <summary>Things of the player have another id now.</summary>
public sealed class TrackExchangeItemsCommand : AbstractTempTrackCommand
{
    protected override void BaseFillEventVO(CustomEventVO evtVO) => (evtVO.eventName, evtVO.subtype1) = ("done", "exch_items");
}
