namespace Events;

/// <summary>Judges a list of conditions. A leaf may start another such evaluation while it is judged.</summary>
public static class CheckEventDelegate
{
    /// <summary>Takes the conditions that now hold out of the list.</summary>
    /// <param name="changeEventFunc">Judges a leaf, and tells whether anything changed in it.</param>
    /// <returns>Whether anything changed.</returns>
    public static bool CheckAndChangeEvents(List<TokenEvent> eventsList, Func<TokenActivationEvent, bool> changeEventFunc)
    {
        bool isChanged = false;
        List<TokenEvent>? met = null;
        foreach (var condition in eventsList)
        {
            if (condition.Check(Judge))
                (met ??= []).Add(condition);
        }
        if (met is null)
            return isChanged;
        eventsList.RemoveAll(condition => met.Exists(other => ReferenceEquals(other, condition)));
        return true;

        bool Judge(TokenActivationEvent leaf)
        {
            bool hasChanged = changeEventFunc(leaf);
            isChanged |= hasChanged;
            return hasChanged;
        }
    }
}
