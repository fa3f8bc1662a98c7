namespace Common;

/// <summary>Something that costs crystals.</summary>
/// <param name="Window">Asks for them.</param>
/// <param name="Begin">Leads there.</param>
/// <param name="Button">Pays.</param>
internal sealed record Wish(string Name, string Window, Action<LackingPlayer> Begin, Func<Button?> Button, Func<bool> IsFulfilled);
