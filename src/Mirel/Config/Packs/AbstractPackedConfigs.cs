using System.Diagnostics.CodeAnalysis;
using System.Text;

namespace Kernova.Configs.Packed;

/// <summary>Looks records up in the index, which is read on first use: the binary one, or else the text one.</summary>
public abstract class AbstractPackedConfigs : IPackedConfigs
{
    private PackedConfigsIndex? _index;

    public string? Error { get; protected set; }

    public abstract string PackName { get; }

    protected abstract string PackIndexPath { get; }

    protected abstract string PackBinaryIndexPath { get; }

    private PackedConfigsIndex? Index
    {
        get
        {
            if (_index is null)
                LoadIndex();
            return _index;
        }
    }

    public bool TryLoadConfig(string name, [NotNullWhen(true)] out string? text)
    {
        text = Load(name, "config") is { } bytes ? Encoding.UTF8.GetString(bytes) : null;
        return text is not null;
    }

    public bool TryLoadConfigBytes(string name, [NotNullWhen(true)] out byte[]? bytes)
    {
        bytes = Load(name, "config bytes");
        return bytes is not null;
    }

    protected abstract bool LoadIndexText([NotNullWhen(true)] out string? text, ref string? error);

    protected abstract bool LoadIndexBytes([NotNullWhen(true)] out byte[]? bytes, ref string? error);

    /// <summary>Cuts the record out of its pack, or sets <see cref="Error"/> and gives null.</summary>
    /// <param name="what">What is wanted, for the error.</param>
    protected abstract byte[]? Load(PackedConfigMetaData place, string what);

    protected static string? FindFault(PackedConfigMetaData place, long packLength) =>
        place.Offset < 0 || place.Length < 0 || (long)place.Offset + place.Length > packLength
            ? $"the record at {place.SerializeCompact()} reaches past the end of its pack of {packLength} bytes"
            : null;

    private byte[]? Load(string name, string what)
    {
        Error = null;
        return Index?.GetMetaData(name) is { } place ? Load(place, what) : null;
    }

    private void LoadIndex()
    {
        string? error = null;
        string notes = "";
        int length = 0;
        if (LoadIndexBytes(out byte[]? bytes, ref error) && (length = bytes.Length) > 0)
            _index = Read("binary", length, () => PackedConfigsIndex.Create(bytes), ref notes);
        if (_index is null && LoadIndexText(out string? text, ref error) && (length = text.Length) > 0)
            _index = Read("text", length, () => PackedConfigsIndex.Create(text), ref notes);
        if (_index is null)
            Error = $"Can't deserialize packed configs index: {PackIndexPath} of length {length} error {error}{notes}";
        else if (notes.Length > 0)
            Log.Error($"{PackBinaryIndexPath} is damaged, {PackIndexPath} serves in its place:{notes}");
    }

    private static PackedConfigsIndex? Read(string form, int length, Func<PackedConfigsIndex?> create, ref string notes)
    {
        string reason = "";
        try
        {
            if (create() is { } index)
                return index;
        }
        catch (Exception e)
        {
            reason = ": " + (e.InnerException ?? e).Message;
        }
        notes += $"\n {form} index == null while length = {length}{reason}";
        return null;
    }
}
