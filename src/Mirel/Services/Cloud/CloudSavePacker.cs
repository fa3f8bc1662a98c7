namespace Kernova.CloudSave;

/// <param name="saveName">Name of the slot.</param>
/// <param name="header">First thing in it.</param>
/// <param name="compareDeltaCloudSeconds">So much later the save on the device counts.</param>
/// <param name="sendSaveToCloudTimeot">Seconds between two copies that the timer sends.</param>
public sealed class CloudSettings(string saveName, string header, int compareDeltaCloudSeconds, int sendSaveToCloudTimeot)
{
    public string SaveName { get; } = saveName;

    public string Header { get; } = header;

    public int CompareDeltaCloudSeconds { get; } = compareDeltaCloudSeconds;

    public int SendSaveToCloudTimeot { get; } = sendSaveToCloudTimeot;
}

/// <param name="Save">Null when there is none.</param>
public sealed record CloudData(ISaveMetaData MetaData, byte[]? Save);

public interface ICloudPacker
{
    /// <summary>Null when it fails.</summary>
    byte[]? Pack(CloudData data);

    /// <summary>What cannot be read is worth nothing.</summary>
    CloudData Unpack(byte[] bytes);
}

/// <summary>Header, then what the save is worth, then the save, each with its length in front.</summary>
public sealed class CloudSavePacker(ISaveMetaFactory metaFactory, CloudSettings settings, IBugTracker bugTracker) : ICloudPacker
{
    public byte[]? Pack(CloudData data)
    {
        try
        {
            var stream = new MemoryStream();
            using var writer = new BinaryWriter(stream);
            writer.Write(settings.Header);
            foreach (byte[] part in (byte[][])[data.MetaData.ToBytes(), data.Save ?? throw new InvalidDataException("There is no save")])
            {
                writer.Write(part.Length);
                writer.Write(part);
            }
            return stream.ToArray();
        }
        catch (Exception e)
        {
            bugTracker.NotifyException(e, typeof(CloudSavePacker), "PackError");
            return null;
        }
    }

    public CloudData Unpack(byte[] bytes)
    {
        try
        {
            using var reader = new BinaryReader(new MemoryStream(bytes));
            if (reader.ReadString() != settings.Header)
                throw new InvalidDataException("Unknown format, header not match!");
            var metaData = metaFactory.CreateFromBytes(ReadPart());
            if (metaData.Equals(metaFactory.Null))
                throw new InvalidDataException("MetaData can't be read!");
            return new CloudData(metaData, ReadPart());

            byte[] ReadPart()
            {
                int length = reader.ReadInt32();
                byte[] part = reader.ReadBytes(length);
                return part.Length == length ? part : throw new EndOfStreamException($"{part.Length} of {length} bytes are there");
            }
        }
        catch (Exception e)
        {
            bugTracker.NotifyException(e, typeof(CloudSavePacker), "UnpackError");
            return new CloudData(metaFactory.Null, null);
        }
    }
}
