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

    protected override bool Holds()
    {
        if (Quest is not null)
            return QuestsProvider.GetQuest(Quest)?.GetTask(TaskId) is { } task && CheckInt(task.GetScriptCount());
        if (!HasName)
            throw Unknown();
        if (Location == Game)
            return CheckGame();
        if (SelectedObjectsLists.IsVar(NameText))
            return CheckInt(Context.VarsMap.GetValueOrDefault(NameText));
        return LocProvider.GetVarsMapForLocaton(Location) is { } variables && CheckInt(variables.GetValueOrDefault(NameText!));
    }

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
