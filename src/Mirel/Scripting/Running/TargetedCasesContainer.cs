/*
 * Keeps script cases in three dictionaries, so that a use of an object, a "have" check or an event
 * finds its candidate cases by a text key instead of a walk through all cases. FillFromCase
 * collects the conditions that need targeting, lists the case under their keys and notes on the
 * case itself which kinds it had. RemoveCase reads those notes to know which dictionaries to
 * search. The lookups only return candidates: whether their conditions hold is left to the caller.
 */
using GameCore.Scripting.Conditions;
using Scripts.Scripting;

namespace GameCore.Scripting;

/// <summary>Finds the cases that wait for an object, an event or the avatar, without asking any of them.</summary>
public sealed class TargetedCasesContainer<TCase, TOperation>
    where TCase : ScriptCase<TOperation>
    where TOperation : AbstractMultiOperation<TOperation>
{
    /// <summary>
    /// In all three dictionaries a key stands only while at least one case is listed under it: Fill
    /// makes the list with its first case, and Remove drops the key with its last one.
    /// </summary>
    private readonly Dictionary<string, List<TCase>> _useCases = [];
    private readonly Dictionary<string, List<TCase>> _haveCases = [];
    private readonly Dictionary<string, List<TCase>> _eventCases = [];

    public void FillFromCase(TCase one)
    {
        // The flag is true as soon as one condition of the kind needs targeting, even if its key
        // was null and the case was listed nowhere. RemoveCase skips a dictionary whose flag is
        // false, so the flags must stay as set here until the case is removed.
        one.HasTargetedUseCondition = Fill<UseCondition>(_useCases, one);
        one.HasTargetedHaveCondition = Fill<HaveCondition>(_haveCases, one);
        one.HasTargetedEventCondition = Fill<EventCondition>(_eventCases, one);
    }

    public void RemoveCase(TCase one)
    {
        if (one.HasTargetedUseCondition)
            Remove(_useCases, one);
        if (one.HasTargetedHaveCondition)
            Remove(_haveCases, one);
        if (one.HasTargetedEventCondition)
            Remove(_eventCases, one);
    }

    public void Clear()
    {
        _useCases.Clear();
        _haveCases.Clear();
        _eventCases.Clear();
    }

    /// <summary>By its name, then by its tags.</summary>
    public List<TCase> GetUseCasesByObj(ILocationObject obj) => Find(_useCases, obj.Tags.Prepend(obj.Name));

    public List<TCase> GetHaveCasesByObj(ILocationObject obj)
    {
        if (_haveCases.Count == 0)
            return [];
        // Tags are not looked at here, unlike for use cases. An object whose name contains the
        // avatar's text is also looked up under that bare text, so a condition can mean the avatar
        // without its full name.
        return Find(_haveCases, obj.Name.Contains(LocationFilter.AVATAR, StringComparison.Ordinal) ? [obj.Name, LocationFilter.AVATAR] : [obj.Name]);
    }

    public IReadOnlyList<TCase> GetEventCasesByEvent(string eventName, string? item)
    {
        if (_eventCases.Count == 0)
            return [];
        // Both event paths hand out the stored list itself, not a copy as Find does. Adding or
        // removing cases while walking through it would break the enumeration.
        if (!item.IsFilled())
            return _eventCases.TryGetValue(eventName, out var plain) ? plain : [];
        // Most events find nobody, so their names are joined without making a text.
        Span<char> name = stackalloc char[256];
        var byName = _eventCases.GetAlternateLookup<ReadOnlySpan<char>>();
        // Event "open" with item "key" is sought as "open_key", the same form that
        // GetExtendedEventName gave the condition's key; change both together. A name longer than
        // the 256 characters of the buffer makes TryWrite fail, and is then built as a string.
        return byName.TryGetValue(name.TryWrite($"{eventName}_{item}", out int length) ? name[..length] : GetExtendedEventName(eventName, item), out var cases) ? cases : [];
    }

    private static string GetExtendedEventName(string eventName, string? item) => item.IsFilled() ? $"{eventName}_{item}" : eventName;

    private static string? GetTargetedKey(Operation operation) => operation switch
    {
        UseCondition or HaveCondition => operation.Name,
        EventCondition evt => GetExtendedEventName(evt.Event!, evt.Item),
        _ => throw new ArgumentException("Not supported operation type for target"),
    };

    private static bool Fill<TCondition>(Dictionary<string, List<TCase>> cases, TCase one) where TCondition : Operation, ICondition
    {
        var conditions = new List<TCondition>();
        one.Condition?.FillListWithConditionsOfType(conditions);
        conditions.RemoveAll(static condition => !condition.NeedsTargeting);
        foreach (var condition in conditions)
        {
            if (GetTargetedKey(condition) is not { } key)
                continue;
            if (!cases.TryGetValue(key, out var waiting))
                cases.Add(key, waiting = []);
            waiting.AddIfNewAndNotNull(one);
        }
        return conditions.Count > 0;
    }

    private static void Remove(Dictionary<string, List<TCase>> cases, TCase one)
    {
        foreach (var (key, waiting) in cases)
        {
            // Removing a key inside this loop is allowed: Dictionary.Remove does not invalidate a
            // running enumeration on current .NET, whereas adding a key would.
            if (waiting.Remove(one) && waiting.Count == 0)
                cases.Remove(key);
        }
    }

    /// <summary>
    /// Results follow the order of the keys, and Distinct keeps a case that waits under several of
    /// them from coming twice: a name that lists A and B and a tag that lists B and C give A, B, C.
    /// </summary>
    private static List<TCase> Find(Dictionary<string, List<TCase>> cases, IEnumerable<string> keys) =>
        cases.Count == 0 ? [] : [.. keys.SelectMany(key => cases.TryGetValue(key, out var waiting) ? waiting : []).Distinct()];
}
