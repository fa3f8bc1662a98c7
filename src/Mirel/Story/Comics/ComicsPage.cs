using GameCore.Scripting;

namespace Mirel.Story;

/// <summary>
/// On a page of a comics that turns by itself, sounds, or belongs to something that the player has chosen in a place; also on a
/// part of a page.
/// </summary>
public sealed class ComicsPage : Component
{
    /// <summary>Variable of the place in which its script keeps the answer.</summary>
    [Authored] private string? _choice;

    /// <summary>With "location/"; empty for the one where the player is.</summary>
    [Authored] private string? _place;

    /// <summary>From 1. Who has skipped the question has chosen the first.</summary>
    [Authored] private int _answer = 1;

    /// <summary>Heard when the page opens.</summary>
    [Authored]
    public Sound? Sound { get; set; }

    /// <summary>0 waits for the player.</summary>
    [Authored]
    public float Seconds { get; set; }

    /// <summary>Who skips the pages before it goes on here.</summary>
    [Authored]
    public bool BeginsAct { get; set; }

    public bool IsWanted => !_choice.IsFilled()
        || Math.Max(1, ScriptingProviders.LocationProvider.GetVarsMapForLocaton(_place)?.GetValueOrDefault(_choice) ?? 0) == _answer;
}
