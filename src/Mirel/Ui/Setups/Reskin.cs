namespace UI.Setup.Changes;

/// <summary>Tells that the game looks different now.</summary>
public sealed class Reskin : AbstractWindow;
