using Kernova.Social;
using Kernova.UI.Setup;

namespace UI.Setup.Social;

/// <summary>Offers the login.</summary>
public sealed class Connect(SocialType socialType, Action<bool>? callback) : AbstractWindow, ISkippable, IPopupableSetup
{
    public SocialType SocialType { get; } = socialType;

    /// <summary>Told once whether the player wants to.</summary>
    public Action<bool>? Callback { get; } = callback;

    public bool IsPopup => true;

    public override string WindowTitle => Localization.String("mobile.fb.connect.title");

    public static Connect Create(SocialType socialType, Action<bool>? callback) => new(socialType, callback);

    public void Skip() => Callback?.Invoke(false);

    public void Bypass() => Callback?.Invoke(false);
}

/// <summary>The player is logged in.</summary>
public sealed class FacebookConnected(Action? onClose, bool isRewardReceived) : AbstractWindow
{
    public Action? OnClose { get; } = onClose;

    /// <summary>An earlier login has brought it.</summary>
    public bool IsRewardReceived { get; } = isRewardReceived;

    public override string WindowTitle => Localization.String("mobile.fb.connected.title");

    public static FacebookConnected Create(Action? onClose, bool isRewardReceived) => new(onClose, isRewardReceived);
}

/// <summary>Invites the player to the group, with a reward.</summary>
public sealed class JoinGroupWithReward(SocialType socialType, Action<bool>? callBack) : AbstractWindow, ISkippable
{
    public SocialType SocialType { get; } = socialType;

    public Action<bool>? CallBack { get; } = callBack;

    public override string WindowTitle => Localization.String("mobile.fb.join.title");

    public static JoinGroupWithReward Create(SocialType socialType, Action<bool>? callBack) => new(socialType, callBack);

    public void Skip() => CallBack?.Invoke(false);
}

/// <summary>The same for those who have had the reward.</summary>
public sealed class ConfirmJoinToGroup(string description, Action<bool>? onChoice) : AbstractTextChoice(onChoice)
{
    public override string WindowText { get; } = description;

    public static ConfirmJoinToGroup Create(string description, Action<bool>? onChoice) => new(description, onChoice);
}

/// <summary>Greets a new member of the group.</summary>
public sealed class JoinedToGroupMessage() : CustomLocalizedMessage(null)
{
    /// <param name="message">A text key.</param>
    public static JoinedToGroupMessage Create(string message) => new() { TextKey = message };
}

/// <summary>Friends have heard enough from the player for today.</summary>
public sealed class LimitsReached(string message, Action? onAccept) : AbstractError(onAccept)
{
    public override string WindowText { get; } = message;

    public static LimitsReached Create(string message, Action? onAccept) => new(message, onAccept);
}
