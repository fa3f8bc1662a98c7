using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using Kernova.Utils.Files;

namespace Kernova.Configs.Packed;

/// <summary>A downloaded pack. Only the bytes of the wanted record are read.</summary>
/// <param name="packName">Its folder below the data folder.</param>
public sealed class FilePackedConfigs(string packName) : AbstractPackedConfigs
{
    public const string INDEX_FILE_NAME = "Index.bytes";
    public const string BINARY_INDEX_FILE_NAME = "IndexBinary.bytes";
    public const string PACK_FILE_TEMPLATE = "Pack_{0}.bytes";

    private readonly string _packPath = Path.Combine(Storage.DataFolder, packName);

    public override string PackName { get; } = packName;

    protected override string PackIndexPath => Path.Combine(_packPath, INDEX_FILE_NAME);

    protected override string PackBinaryIndexPath => Path.Combine(_packPath, BINARY_INDEX_FILE_NAME);

    protected override bool LoadIndexText([NotNullWhen(true)] out string? text, ref string? error) =>
        FileFacade.LoadTextFile(PackIndexPath, out text, out error);

    protected override bool LoadIndexBytes([NotNullWhen(true)] out byte[]? bytes, ref string? error) =>
        FileFacade.LoadBytesFile(PackBinaryIndexPath, out bytes, out error);

    protected override byte[]? Load(PackedConfigMetaData place, string what)
    {
        string pack = Path.Combine(_packPath, string.Format(CultureInfo.InvariantCulture, PACK_FILE_TEMPLATE, place.PackId));
        if (!FileFacade.IsFileExists(pack))
        {
            Error = $"Error load {what} from pack - no pack in {pack}";
            return null;
        }
        try
        {
            using var file = File.OpenRead(pack);
            if (FindFault(place, file.Length) is { } fault)
                throw new InvalidDataException(fault);
            file.Position = place.Offset;
            var bytes = new byte[place.Length];
            file.ReadExactly(bytes);
            return bytes;
        }
        catch (Exception e)
        {
            Error = $"Error load {what} from {pack} pack: {e.Message}";
            return null;
        }
    }
}
