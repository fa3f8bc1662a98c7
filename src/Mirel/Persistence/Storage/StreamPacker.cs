using System.Buffers.Binary;
using System.Text;

namespace Kernova.Saves;

/// <summary>
/// The save as one stream: header, number of entries, then name, length and bytes of each. Numbers are little-endian,
/// texts have their length in front.
/// </summary>
public sealed class StreamPacker(SaveSettings settings)
{
    public string Header => settings.Header;

    public int MaxEntrySize => settings.MaxEntrySize;

    /// <summary>Bytes from the beginning of an entry to its data.</summary>
    public static int GetLengthBeforeData(string name)
    {
        int length = Encoding.UTF8.GetByteCount(name);
        return (length < 128 ? 1 : 2) + length + sizeof(int);
    }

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
            if (count < 1 && stream.Position < length)
                throw new PackException($"Wrong count of entries = {count}");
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

    /// <summary>Finds the entries of a damaged save wherever they begin. Names have up to 127 bytes.</summary>
    /// <param name="isReadable">Tells whether the bytes of an entry are whole.</param>
    public Dictionary<string, byte[]> Salvage(byte[] bytes, Predicate<byte[]> isReadable)
    {
        var entries = new Dictionary<string, byte[]>();
        for (int start = 0; start < bytes.Length; start++)
        {
            int nameEnd = start + 1 + bytes[start];
            int dataStart = nameEnd + sizeof(int);
            if (nameEnd == start + 1 || bytes[start] > 127 || dataStart > bytes.Length)
                continue;
            int size = BinaryPrimitives.ReadInt32LittleEndian(bytes.AsSpan(nameEnd));
            if (size < 0 || size > MaxEntrySize || size > bytes.Length - dataStart)
                continue;
            byte[] data = bytes[dataStart..(dataStart + size)];
            if (!isReadable(data))
                continue;
            entries.TryAdd(Encoding.UTF8.GetString(bytes, start + 1, bytes[start]), data);
            start = dataStart + size - 1;
        }
        return entries;
    }

    /// <summary>The bytes are no save, or not all of one.</summary>
    public sealed class PackException(string message) : Exception(message);
}
