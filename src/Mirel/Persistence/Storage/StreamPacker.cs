namespace Kernova.Saves;

/// <summary>
/// The save as one stream: header, number of entries, then name, length and bytes of each. Numbers are little-endian,
/// texts have their length in front.
/// </summary>
public sealed class StreamPacker(SaveSettings settings)
{
    private readonly SaveSettings _settings = settings;

    public string Header => _settings.Header;

    public int MaxEntrySize => _settings.MaxEntrySize;

    /// <summary>Closes the stream, also when it fails.</summary>
    public void Pack(Stream stream, IReadOnlyDictionary<string, byte[]> entries)
    {
        using var writer = new BinaryWriter(stream);
        writer.Write(Header);
        writer.Write(entries.Count);
        foreach (var (name, data) in entries)
        {
            writer.Write(name);
            if (data.Length > MaxEntrySize)
                throw new PackException($"Pack error: Entry {name} Size ={data.Length} more then max value = {MaxEntrySize}");
            writer.Write(data.Length);
            writer.Write(data);
        }
    }

    public byte[] Pack(IReadOnlyDictionary<string, byte[]> entries)
    {
        var stream = new MemoryStream();
        Pack(stream, entries);
        return stream.ToArray();
    }

    /// <summary>Closes the stream, also when it fails.</summary>
    public Dictionary<string, byte[]> Unpack(Stream stream)
    {
        using var reader = new BinaryReader(stream);
        long length = stream.Length;
        long position = 0;
        string step = "";
        try
        {
            Begin("read header");
            string header = reader.ReadString();
            if (header != Header)
                throw new PackException($"Unknown format, header {header} does not match with {Header}");
            Begin("read count files");
            int count = reader.ReadInt32();
            var entries = new Dictionary<string, byte[]>();
            for (int i = 0; i < count; i++)
            {
                Begin($"read file name with id {i}");
                string name = reader.ReadString();
                Begin($"read size file with id {i}");
                int size = reader.ReadInt32();
                if (size > MaxEntrySize)
                    throw new PackException($"UnPack error: Entry {name} Size ={size} more then max value = {MaxEntrySize}");
                Begin($"read {size} bytes for file with id {i}");
                byte[] data = reader.ReadBytes(size);
                if (data.Length != size)
                    throw new PackException($"Loaded bytes has wrong size={data.Length} vs protocol size={size}, key {name}");
                entries.Add(name, data);
            }
            return entries;
        }
        catch (EndOfStreamException)
        {
            throw new PackException($"Failed to read past end of stream, stream Len = {length} streamPos= {position} readStep: {step}");
        }

        void Begin(string next) => (step, position) = (next, stream.Position);
    }

    public Dictionary<string, byte[]> Unpack(byte[] bytes) => Unpack(new MemoryStream(bytes));

    /// <summary>The bytes are no save, or not all of one.</summary>
    public sealed class PackException(string message) : Exception(message);
}
