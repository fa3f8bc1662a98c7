namespace Mirel.Economy;

/// <summary>Where all chances of the economy are drawn.</summary>
public static class Luck
{
    public static Random Source { get; set; } = Random.Shared;

    public static bool Passes(float chance) => chance >= Source.NextSingle();
}
