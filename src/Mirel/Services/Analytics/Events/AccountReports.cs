/*
 * Reports ratings, consent, personal data and A/B tests. Each command names its event in
 * BaseFillEventVO and may add details in BaseFillData; the base class calls them in this order,
 * turns the details into texts and sends the event. Send puts the event name and subtypes into
 * lower case but leaves the details alone, so a value whose case matters belongs there.
 */
using System.Globalization;
using Kernova.Analytics;

namespace Mirel.Services;

/// <summary>The player was asked to rate the game.</summary>
/// <param name="scenario">What has led there.</param>
/// <param name="comment">What the player has written; it may be anything.</param>
public sealed class TrackRateCommand(TrackRateCommand.TypeAction action, string? scenario = null, string? comment = null) : AbstractTrackCommand
{
    /// <summary>
    /// The member names go out as event names, so renaming one changes the report.
    /// </summary>
    public enum TypeAction
    {
        open = 0,
        ignore = 1,
        like = 2,
        like_rate = 3,
        like_norate = 4,
        dislike = 5,
        dislike_comment = 6,
        dislike_close = 7,
        no_rate_close = 8,
    }

    protected override void BaseFillEventVO(CustomEventVO evtVO) => (evtVO.eventName, evtVO.subtype1, evtVO.subtype2) = ($"{action}", "ui", "rate");

    protected override void BaseFillData(AnalyticsGameDataVO data)
    {
        // Other actions add neither text. A null becomes empty, so the key is still sent, and
        // "slow & dull" goes out as "slow%20%26%20dull".
        if (action == TypeAction.dislike_comment)
            data["comment"] = Uri.EscapeDataString(comment ?? "");
        else if (action == TypeAction.open)
            data["scenario"] = Uri.EscapeDataString(scenario ?? "");
    }
}

/// <summary>The player was asked for consent.</summary>
public sealed class TrackGDPRCommand(TrackGDPRCommand.TypeAction action) : AbstractTrackCommand
{
    public enum TypeAction
    {
        accept_window_opened = 0,
        consent_accept = 1,
        consent_cancelled = 2,
    }

    protected override void BaseFillEventVO(CustomEventVO evtVO) => (evtVO.eventName, evtVO.subtype1, evtVO.subtype2) = ($"{action}", "ui", "gdpr");
}

public sealed class TrackEmailReceiveCommand(string email) : AbstractTrackCommand
{
    protected override void BaseFillEventVO(CustomEventVO evtVO) => (evtVO.eventName, evtVO.subtype1, evtVO.subtype2) = ("receive", "personal_info", "email");

    protected override void BaseFillData(AnalyticsGameDataVO data) => data.EMail = email;
}

public sealed class TrackFacebookIDCommand(string fbID) : AbstractTrackCommand
{
    protected override void BaseFillEventVO(CustomEventVO evtVO) => (evtVO.eventName, evtVO.subtype1, evtVO.subtype2) = ("receive", "personal_info", "facebook_id");

    /// <summary>
    /// An id that fits an int is kept as a number: "2147483647" does, "2147483648" overflows and
    /// stays text, as does one with spaces. GetData writes numbers as texts again, so "007" is sent
    /// as "7".
    /// </summary>
    protected override void BaseFillData(AnalyticsGameDataVO data) =>
        data["id"] = int.TryParse(fbID, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int number) ? number : fbID;
}

/// <param name="token">By which messages reach the device.</param>
public sealed class TrackDeviceTokenReceiveCommand(string token) : AbstractTrackCommand
{
    protected override void BaseFillEventVO(CustomEventVO evtVO) => (evtVO.eventName, evtVO.subtype1, evtVO.subtype2) = ("receive", "personal_info", "device_token");

    /// <summary>
    /// As a detail the token keeps its upper and lower case, which a subtype would lose.
    /// </summary>
    protected override void BaseFillData(AnalyticsGameDataVO data) => data.DeviceToken = token;
}

/// <summary>The player takes part in a test, or no longer.</summary>
public sealed class TrackABTestingCommand(string testname, string testgroup, TrackABTestingCommand.TestAction action) : AbstractTrackCommand
{
    public enum TestAction
    {
        Included = 0,
        ExcludedAdmin = 1,
        ExcludedSwitchOff = 2,
        ExcludedStopList = 3,
    }

    /// <summary>
    /// The three ways out share one event name, and only the source tells them apart. Send lowers
    /// the names of test and group, too.
    /// </summary>
    protected override void BaseFillEventVO(CustomEventVO evtVO) =>
        (evtVO.eventName, evtVO.subtype1, evtVO.subtype2, evtVO.subtype3) = (action == TestAction.Included ? "included" : "excluded", "ab_testing", testname, testgroup);

    /// <summary>
    /// Included has no reason: its null is sent as an empty text by GetData.
    /// </summary>
    protected override void BaseFillData(AnalyticsGameDataVO data) => data.Source = action switch
    {
        TestAction.ExcludedAdmin => "admin",
        TestAction.ExcludedSwitchOff => "switch_off",
        TestAction.ExcludedStopList => "stop_filter",
        _ => null,
    };
}
