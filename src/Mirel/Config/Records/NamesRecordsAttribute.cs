namespace Kernova.Configs;

/// <summary>The texts in this member of a record name other records, each up to a '|'. The build stops when one doesn't exist.</summary>
/// <param name="folder">What their paths begin with, such as "match3/levels/".</param>
[AttributeUsage(AttributeTargets.Property | AttributeTargets.Parameter)]
public sealed class NamesRecordsAttribute(string folder) : Attribute
{
    public string Folder { get; } = folder;
}
