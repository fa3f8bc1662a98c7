using System.Runtime.CompilerServices;

namespace Mirel.Quests;

/// <summary>
/// Asks whether conditions of a config have been met. What has held once in this run of the game counts from then on, and the
/// config keeps its conditions.
/// </summary>
public static class PendingConditions
{
    private static readonly ConditionalWeakTable<List<TokenEvent>, List<TokenEvent>> Left = [];

    public static bool AreMet(List<TokenEvent>? conditions)
    {
        if (conditions is not { Count: > 0 })
            return true;
        var left = Of(conditions);
        if (left.Count > 0)
            ChangeEventContext.CheckActivationEvent(left);
        return left.Count == 0;
    }

    /// <summary>Those still to be met. An <see cref="EventChecker"/> may watch them.</summary>
    public static List<TokenEvent> Of(List<TokenEvent> conditions) => Left.GetValue(conditions, static all => all.CloneList()!);
}
