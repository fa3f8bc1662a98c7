/// <summary>The level's pairs of portals.</summary>
public sealed class PortalsModel;
