namespace UI.Setup.Changes;

/// <summary>Shows which materials look different now.</summary>
public sealed class RemapDetails : AbstractWindow
{
    public static RemapDetails Create() => new();
}
