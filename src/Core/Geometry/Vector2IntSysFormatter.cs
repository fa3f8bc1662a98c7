/*
 * Writes a Vector2IntSys to MessagePack as nil or a two-element array, and reads both forms back
 * into a new instance.
 */
using MessagePack;
using MessagePack.Formatters;

namespace Kernova.Utils.Math;

/// <summary>As an array of x and y.</summary>
public sealed class Vector2IntSysFormatter : IMessagePackFormatter<Vector2IntSys?>
{
    public void Serialize(ref MessagePackWriter writer, Vector2IntSys? value, MessagePackSerializerOptions options)
    {
        if (value is null)
        {
            writer.WriteNil();
            return;
        }
        writer.WriteArrayHeader(2);
        writer.Write(value.X);
        writer.Write(value.Y);
    }

    public Vector2IntSys? Deserialize(ref MessagePackReader reader, MessagePackSerializerOptions options)
    {
        if (reader.TryReadNil())
            return null;
        var vector = new Vector2IntSys();
        int count = reader.ReadArrayHeader();
        for (int i = 0; i < count; i++)
        {
            // The count comes from the data: a shorter array leaves the rest at 0, and further
            // elements must be skipped, or the reader would take them for the value that follows.
            if (i == 0)
                vector.X = reader.ReadInt32();
            else if (i == 1)
                vector.Y = reader.ReadInt32();
            else
                reader.Skip();
        }
        return vector;
    }
}
