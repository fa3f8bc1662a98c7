using Kernova.ServerMessage;
using UI.Setup.ServerMessage;

namespace ServerMessages;

/// <summary>Where the game's messages come from, and which there are.</summary>
public sealed class ServerMessageDataProvider(string service) : IServerMessageDataProvider
{
    public string GetServiceUrl() => service;

    public string GetUserId() => SaveFacade.UserInfo.PersonId ?? "";

    public Type GetMessageType(string typeName)
    {
        switch (typeName.ToLowerInvariant())
        {
            case "reward":
                return typeof(RewardServerMessageToken);
            case "recovery":
                return typeof(RecoveryServerMessageToken);
            default:
                Log.Error("Can't find server message type: " + typeName);
                return typeof(DefaultServerMessageToken);
        }
    }
}

/// <summary>A message without a kind brings statistics.</summary>
public sealed class ServerStatistics : IReceivedStatistics
{
    public IReadOnlyDictionary<string, object>? Take() =>
        ServerMessageManager.Instance.PopMessage<DefaultServerMessageToken>()?.items.Where(static item => item.Value is not null)
            .ToDictionary(static item => item.Key, static item => item.Value!);
}

/// <summary>Messages with gifts. They lie in the save until the player has them: nobody sends them twice.</summary>
public static class ServerGifts
{
    private static List<RewardServerMessageToken> Waiting => SaveFacade.MiscInfo.Gifts;

    public static void RegisterSteps() => UIAutoShowWindowsController.Instance.SetStep(AutoShowStep.RewardMessages, ShowNext);

    /// <summary>Takes over what has just arrived.</summary>
    public static void Keep()
    {
        int known = Waiting.Count;
        while (ServerMessageManager.Instance.PopMessage<RewardServerMessageToken>() is { } message)
        {
            message.Rewards?.RemoveAll(static gift => gift.Value < 1);
            Waiting.Add(message);
        }
        if (Waiting.Count > known)
            SaveFacade.Instance.Save();
    }

    /// <summary>The gifts, if there are any, are the player's, and the message is gone, in one.</summary>
    public static void Pay(RewardServerMessageToken message, string source) => SaveFacade.Instance.KeepTogether(() =>
    {
        Waiting.Remove(message);
        if (message.Rewards is { } gifts)
            PortfolioManager.Instance.AddItemsWithDrop(gifts, source, ItemTypeEnum.GRIND);
    });

    private static void ShowNext()
    {
        // Some messages come when the start has stopped waiting for them.
        Keep();
        CheckRecoveryCommand.NoteMessage();
        if (Waiting is [var message, ..])
            InterfaceController.Instance.ShowWindow(RewardServerMessage.Create(message));
    }
}
