using Kernova.Social;

namespace UI.Setup.Match3
{
    /// <summary>Friends who can be asked for a life.</summary>
    public sealed class LivesAskFriendsList(List<FriendData> friendsList) : AbstractWindow
    {
        public List<FriendData> FriendsList { get; } = friendsList;

        public override string WindowTitle => Localization.String("match3.lives.ask.header");

        public static LivesAskFriendsList Create(List<FriendData> friendsList) => new(friendsList);
    }

    /// <summary>Friends who can be given a life.</summary>
    public sealed class LivesSendFriendsList(List<FriendData> friendsList) : AbstractWindow
    {
        public List<FriendData> FriendsList { get; } = friendsList;

        public override string WindowTitle => Localization.String("match3.lives.send.header");

        public static LivesSendFriendsList Create(List<FriendData> friendsList) => new(friendsList);
    }

    /// <summary>What friends have sent, and what they ask for.</summary>
    public sealed class LivesInbox(List<RequestData> askMessages, List<RequestData> sendMessages, bool isUpdateEnabled) : AbstractWindow
    {
        public List<RequestData> AskMessages { get; } = askMessages;

        public List<RequestData> SendMessages { get; } = sendMessages;

        /// <summary>Follows what comes and goes while it is open.</summary>
        public bool IsUpdateEnabled { get; } = isUpdateEnabled;

        public override string WindowTitle => Localization.String("match3.inbox.header");

        public static LivesInbox Create(List<RequestData> askMessages, List<RequestData> sendMessages, bool isUpdateEnabled) =>
            new(askMessages, sendMessages, isUpdateEnabled);
    }
}

namespace UI.Setup.MainUI
{
    /// <summary>Letters from friends.</summary>
    public sealed class InboxButton : AbstractMainButtonElement
    {
        public static InboxButton Create() => new();
    }
}
