/*
 * Turns objects into MessagePack bytes and back, wrapping longer results in an LZ4 frame that is
 * itself a MessagePack extension value. Encode serializes first and lets Pack wrap the result;
 * Decode lets Unpack recognise the frame by its type code and pass other data on as it is.
 * Failures in either direction are logged and come back as null or default.
 */
using System.Buffers;
using System.Buffers.Binary;
using K4os.Compression.LZ4;
using MessagePack;

namespace Kernova.Utils.Serialize;

/// <summary>
/// As MessagePack, packed when that pays. The frame is a file format: its headers always have their widest form, whatever
/// the numbers in them.
/// </summary>
public sealed class LZ4MessagePackSerializer(ILogger logger) : IObjectSerializer
{
    private const int ShortestPacked = 64;
    private const sbyte PackedType = 99;
    /// <summary>
    /// Ext32 code, body length, type, Int32 code and plain length: 1 + 4 + 1 + 1 + 4 = 11 bytes.
    /// </summary>
    private const int HeaderLength = 11;

    public byte[]? Encode<T>(T token)
    {
        try
        {
            byte[] plain = MessagePackSerializer.Serialize(token);
            return plain.Length < ShortestPacked ? plain : Pack(plain);
        }
        catch (Exception e)
        {
            logger.Exception(e, "LZ4MessagePackSerializer: Can't encode Object");
            return null;
        }
    }

    public T? Decode<T>(byte[]? data)
    {
        try
        {
            return MessagePackSerializer.Deserialize<T>(Unpack(data!));
        }
        catch (Exception e)
        {
            logger.Exception(e, "LZ4MessagePackSerializer: Can't decode content");
            return default;
        }
    }

    private static byte[] Pack(byte[] plain)
    {
        var frame = new byte[HeaderLength + LZ4Codec.MaximumOutputSize(plain.Length)];
        int length = LZ4Codec.Encode(plain, frame.AsSpan(HeaderLength));
        frame[0] = MessagePackCode.Ext32;
        // The body includes the five bytes that hold the plain length, so 300 packed bytes are
        // announced as 305 and the frame is 311 long.
        BinaryPrimitives.WriteInt32BigEndian(frame.AsSpan(1), length + 5);
        frame[5] = (byte)PackedType;
        frame[6] = MessagePackCode.Int32;
        BinaryPrimitives.WriteInt32BigEndian(frame.AsSpan(7), plain.Length);
        return frame[..(HeaderLength + length)];
    }

    private static ReadOnlyMemory<byte> Unpack(byte[] data)
    {
        var reader = new MessagePackReader(data);
        // The header is read only from an extension, since reading it from another type would
        // throw. On a mismatch the whole array goes back, as the reader has moved only its own
        // position.
        if (reader.NextMessagePackType != MessagePackType.Extension || reader.ReadExtensionFormatHeader().TypeCode != PackedType)
            return data;
        var plain = new byte[reader.ReadInt32()];
        var packed = reader.Sequence.Slice(reader.Position).ToArray();
        return LZ4Codec.Decode(packed, plain) == plain.Length
            ? plain
            : throw new InvalidDataException("The packed part is damaged.");
    }
}
