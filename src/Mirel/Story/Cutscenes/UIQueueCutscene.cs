using KontagentCustomEvents;

namespace Mirel.Story;

/// <summary>Plays a <see cref="JConfigCutScene"/>.</summary>
public static class UIQueueCutscene
{
    /// <param name="endAction">Comes in any case.</param>
    public static void AddCutscene(UIQueue queue, JConfigCutScene? record, Action? endAction)
    {
        if (record?.Config is not { } cutscene)
            Log.Error("Cutscene is null");
        else if (ConvertCutsceneData(cutscene) is [.. var lines, var last])
        {
            foreach (var line in lines)
                queue.Add(line, null);
            queue.Add(last, _ =>
            {
                EndCutscene(record, cutscene);
                endAction?.Invoke();
            });
            return;
        }
        endAction?.Invoke();
    }

    /// <returns>Nothing for a type that is not known.</returns>
    public static List<AbstractUIInstructionData> ConvertCutsceneData(TokenCutsceneConfig cutscene) => cutscene.Type switch
    {
        CutsceneType.DialogWindow => cutscene.Messages.ConvertAll<AbstractUIInstructionData>(message => new CutsceneDialogData(
            message.TextKey,
            message.IsSecondActive ? 1 : 0,
            [GetPerson(message.PersonId_1st, cutscene), GetPerson(message.PersonId_2nd, cutscene)],
            message.Slide,
            message.Icon,
            message.Background)),
        CutsceneType.TalkProcess => cutscene.Messages.ConvertAll<AbstractUIInstructionData>(message =>
            new CutsceneBubbleData(message.TextKey, GetIcon(message.PersonId_1st, cutscene), null)),
        _ => [],
    };

    private static PersonData? GetPerson(string? id, TokenCutsceneConfig cutscene) => GetIcon(id, cutscene) is { } icon ? new PersonData(icon.Id, icon) : null;

    private static TokenCutsceneIcon? GetIcon(string? id, TokenCutsceneConfig cutscene) => cutscene.Icons.GetValueOrDefault(id ?? "");

    private static void EndCutscene(JConfigCutScene record, TokenCutsceneConfig cutscene)
    {
        foreach (var token in cutscene.Dispatch)
            SignalsContext.Dispatch(token.Event, token.Item, token.Value);
        if (cutscene.Drop.Count > 0)
            TrackInventoryReceiveGrindManager.Track(PortfolioManager.Instance.AddRewardsByChance(cutscene.Drop, record.Self ?? "", ItemTypeEnum.GRIND), thing: null);
    }
}
