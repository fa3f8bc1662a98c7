using System.Diagnostics.CodeAnalysis;

namespace Kernova.Configs.Packed;

/// <summary>Many records in a few files.</summary>
public interface IPackedConfigs
{
    /// <summary>What went wrong with the last request; null when nothing did, even if there is no such record.</summary>
    string? Error { get; }

    /// <summary>The folder of the pack.</summary>
    string PackName { get; }

    bool TryLoadConfig(string name, [NotNullWhen(true)] out string? text);

    bool TryLoadConfigBytes(string name, [NotNullWhen(true)] out byte[]? bytes);
}

public interface IPackedConfigsFactory
{
    /// <param name="folder">Below the data folder.</param>
    IPackedConfigs CreateFilePackedConfigs(string folder);

    /// <param name="folder">Among the built-in resources.</param>
    IPackedConfigs CreateResourcesPackedConfigs(string folder);
}

public sealed class PackedConfigsFactory : IPackedConfigsFactory
{
    public IPackedConfigs CreateFilePackedConfigs(string folder) => new FilePackedConfigs(folder);

    public IPackedConfigs CreateResourcesPackedConfigs(string folder) => new ResourcesPackedConfigs(folder);
}
