using System.Text;

namespace GameCore.Scripting.Conditions;

/// <summary>Compares a variable of the case or of a location, how often scripts have counted a task on, or the place where the player is.</summary>
public class IfCondition : Operation, ICondition
{
    private const string Game = "game";

    [JsonProperty]
    public string? Location { get; private set; }

    [JsonProperty]
    public string? Quest { get; private set; }

    [JsonProperty]
    public int TaskId { get; private set; }

    /// <summary>The number that it compares. Null while there is none.</summary>
    public int? GetCount(CaseContext context)
    {
        Begin(context);
        if (Quest is not null)
            return QuestsProvider.GetQuest(Quest)?.GetTask(TaskId)?.GetScriptCount();
        if (!HasName)
            throw Unknown();
        return SelectedObjectsLists.IsVar(NameText)
            ? context.VarsMap.GetValueOrDefault(NameText)
            : LocProvider.GetVarsMapForLocaton(Location)?.GetValueOrDefault(NameText!);
    }

    protected override bool Holds() =>
        Quest is null && HasName && Location == Game ? CheckGame() : GetCount(Context) is { } count && CheckInt(count);

    protected override string ToStringWithoutParenthesis(EToString flags) => new StringBuilder(base.ToStringWithoutParenthesis(flags))
        .AppendProperty(nameof(Location), Location, flags)
        .AppendProperty(nameof(Quest), Quest, flags)
        .AppendIfAny(nameof(TaskId), Quest is null ? null : TaskId, flags)
        .ToString();

    private bool CheckGame() => NameText switch
    {
        "avatar" => LocProvider.GetLocation(null)?.GetAvatar() is { } avatar && CheckString(avatar.Name),
        "location" => CheckString(LocProvider.GetCurrentLocationName()),
        _ => throw Unknown(),
    };

    private NotImplementedException Unknown() => new("IfCondition " + this);
}

public sealed class UnlessCondition : IfCondition
{
    protected override bool Holds() => !base.Holds();
}
