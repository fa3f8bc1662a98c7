using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Kernova.Configs.Packed;

/// <summary>A built-in pack. Its files are read once and kept.</summary>
/// <param name="packPath">Its folder among the built-in resources.</param>
public sealed class ResourcesPackedConfigs(string packPath) : AbstractPackedConfigs
{
    public const string RESOURCES_INDEX_NAME = "Index";
    public const string RESOURCES_BINARY_INDEX_NAME = "IndexBinary";
    public const string RESOURCES_PACKS_TEMPLATE = "Pack_{0}";

    private readonly Dictionary<int, byte[]> _packs = [];

    public override string PackName { get; } = packPath;

    protected override string PackIndexPath => $"{PackName}/{RESOURCES_INDEX_NAME}";

    protected override string PackBinaryIndexPath => $"{PackName}/{RESOURCES_BINARY_INDEX_NAME}";

    protected override bool LoadIndexText([NotNullWhen(true)] out string? text, ref string? error) =>
        ResourcesFacade.LoadTextFromResources(PackIndexPath, out text, ref error);

    protected override bool LoadIndexBytes([NotNullWhen(true)] out byte[]? bytes, ref string? error) =>
        ResourcesFacade.LoadFromResources(PackBinaryIndexPath, out bytes, ref error);

    protected override byte[]? Load(PackedConfigMetaData place, string what)
    {
        if (!_packs.TryGetValue(place.PackId, out byte[]? pack))
        {
            string? missing = null;
            if (!ResourcesFacade.LoadFromResources($"{PackName}/{string.Format(CultureInfo.InvariantCulture, RESOURCES_PACKS_TEMPLATE, place.PackId)}", out pack, ref missing))
            {
                Error = $"Error load config from pack -  no pack_{place.PackId} in resources ";
                return null;
            }
            _packs.Add(place.PackId, pack);
        }
        if (FindFault(place, pack.Length) is { } fault)
        {
            Error = $"Error load {what} from {PackName} pack: {fault}";
            return null;
        }
        return pack.AsSpan(place.Offset, place.Length).ToArray();
    }
}
