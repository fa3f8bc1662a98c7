using Scripts.Scripting;

namespace GameCore.Scripting;

/// <summary>What one run of a case knows: what set it off, and what its instructions keep for each other.</summary>
public sealed class CaseContext
{
    /// <summary>For operations that nobody has run yet.</summary>
    internal static readonly CaseContext Empty = new();

    /// <summary>The object that the player has used.</summary>
    public ILocationObject? ActiveObject { get; set; }

    /// <summary>That object's state before.</summary>
    public string? StateBeforeUse { get; set; }

    public bool ChangedStateSuccess { get; set; }

    /// <summary>Ask the condition, even when an answer is known.</summary>
    public bool NeedCheck { get; set; } = true;

    /// <summary>Run the instructions when the condition holds.</summary>
    public bool NeedExecute { get; set; } = true;

    /// <summary>Variables whose names begin with "_".</summary>
    public Dictionary<string, int> VarsMap { get; } = [];

    public Dictionary<string, SelectedObjectsLists> SelectedObjects { get; } = [];

    /// <summary>Key of the player's last answer in a dialog.</summary>
    public string? Answer { get; set; }

    /// <summary>The game event that has set the case off.</summary>
    public string? EventName { get; set; }

    public string? EventItem { get; set; }

    /// <summary>Nothing may be kept from the player any more on behalf of this run.</summary>
    internal bool IsOver { get; set; }

    /// <summary>Comes once, however the run ends: whoever keeps something from the player gives it back.</summary>
    internal event Action? Ended;

    public void CleanUp()
    {
        IsOver = true;
        Once.Tell(ref Ended);
        SelectedObjects.Clear();
        VarsMap.Clear();
        ActiveObject = null;
    }

    /// <summary>The copy shares variables and selections.</summary>
    public CaseContext Clone() => (CaseContext)MemberwiseClone();

    public bool HasSelectedObjects(string? key) => key is not null && SelectedObjects.ContainsKey(key);
}
