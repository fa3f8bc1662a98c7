using Kernova.AWS.S3;
using ServerMessages;

namespace Kernova.ServerMessage;

/// <summary>
/// Installs a save that the support has put in order, and takes over the gifts that came with the messages. The server names a save
/// only once, so a start that can't fetch it leaves that to the next one.
/// </summary>
public sealed class CheckRecoveryCommand : AbstractProgressCommand
{
    private const uint Patience = 10_000;
    private const string WaitingKey = "recovery.waiting";

    public CheckRecoveryCommand() => TimeOut = Patience;

    /// <summary>Not in the save: that is what gets replaced. Of several the first counts; another one would undo what was played since.</summary>
    public static void NoteMessage()
    {
        string? first = null;
        while (ServerMessageManager.Instance.PopMessage<RecoveryServerMessageToken>() is { } message)
            first ??= message.Save;
        if (first.IsFilled())
            Note(first);
    }

    public override void NotifyComplete()
    {
        // They belong to the save that the player goes on with.
        if (!Complete)
            ServerGifts.Keep();
        base.NotifyComplete();
    }

    protected override void ExecInternal()
    {
        NoteMessage();
        if (Preferences.GetText(WaitingKey) is not { Length: > 0 } name)
        {
            NotifySuccess();
            return;
        }
        RunThen(new LoadRecoverySaveFromAwsS3Command(name), load =>
        {
            if (load.Success)
                Install(name, load.LoadedBytes);
            else
            {
                if (load.IsMissing)
                    Note("");
                TerminateSafe();
            }
        });
    }

    private static void Note(string name)
    {
        Preferences.Set(WaitingKey, name);
        Preferences.Save();
    }

    private void Install(string name, byte[]? save)
    {
        LogWarning($"Recovered save '{name}' loaded from AWS, try install...");
        RewardServerMessageToken[] waiting = [.. SaveFacade.MiscInfo.Gifts];
        Success = ServerMessageManager.Instance.TryUpdateSave(save);
        if (Success)
        {
            LogInfo("Recovered save installed!");
            SaveFacade.Instance.ClearFirstSessionFlag();
            Localization.Instance.SetLanguage(SaveFacade.MiscInfo.Settings?.Localization);
            var gifts = SaveFacade.MiscInfo.Gifts;
            gifts.AddRange(waiting.Where(gift => !gifts.Exists(known => $"{known}" == $"{gift}")));
            new VersionMigrationCommand().Execute();
            SaveFacade.Instance.Save();
        }
        Note("");
        NotifyComplete();
    }
}
