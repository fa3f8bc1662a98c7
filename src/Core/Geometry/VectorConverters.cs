/*
 * Converts vectors, and lists of them, between JSON and any type with the IVector2 or IVector4
 * interface. Each ReadJson ends in VectorReading: Elements turns one JSON value into an array,
 * from which ReadVector fills a new vector, and List calls ReadVector once per entry. They share
 * one reader, so each step must leave it on the last token of the value it has read; otherwise the
 * next step starts in the wrong place.
 */
using Kernova.Utils.Math;
using Newtonsoft.Json;

namespace Kernova.Utils.Math
{
    /// <summary>Vectors as JSON arrays, [x, y]; {"X": x, "Y": y} is understood as well. Anything else reads as a vector without values.</summary>
    public class Vector2Converter<TVec, TElem> : JsonConverter where TVec : IVector2<TElem>, new()
    {
        public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer)
        {
            var vector = (TVec)value!;
            writer.WriteStartArray();
            // Goes through the object overload, which chooses by the run-time type and throws for
            // types that are no JSON primitive.
            writer.WriteValue((object?)vector.X);
            writer.WriteValue((object?)vector.Y);
            writer.WriteEndArray();
        }

        public override object? ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer) =>
            ReadVector(reader, serializer);

        public override bool CanConvert(Type objectType) => objectType == typeof(TVec) || objectType == typeof(TElem[]);

        protected static TVec ReadVector(JsonReader reader, JsonSerializer serializer)
        {
            var elements = VectorReading.Elements<TElem>(reader, serializer);
            var vector = new TVec();
            // Only values that are present get set: [5] sets X and leaves Y as the constructor of
            // TVec made it.
            if (elements.Length > 0)
                vector.X = elements[0];
            if (elements.Length > 1)
                vector.Y = elements[1];
            return vector;
        }
    }

    /// <summary>Reads lists of vectors; they are never written.</summary>
    public class Vector2ListConverter<TVec, TElem> : Vector2Converter<TVec, TElem> where TVec : IVector2<TElem>, new()
    {
        public override object? ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer) =>
            VectorReading.List(reader, serializer, ReadVector);

        public override bool CanConvert(Type objectType) => objectType == typeof(List<TVec>);
    }

    /// <summary>Reads [x, y, w, h]; such vectors are never written.</summary>
    public class Vector4Converter<TVec, TElem> : JsonConverter where TVec : IVector4<TElem>, new()
    {
        public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) =>
            throw new NotImplementedException();

        public override object? ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer) =>
            ReadVector(reader, serializer);

        /// <summary>
        /// Accepts whatever type it is asked about, so whoever registers it decides where it
        /// applies; in the converter list of a serializer it would claim other types too.
        /// </summary>
        public override bool CanConvert(Type objectType) => true;

        protected static TVec ReadVector(JsonReader reader, JsonSerializer serializer)
        {
            var elements = VectorReading.Elements<TElem>(reader, serializer);
            var vector = new TVec();
            if (elements.Length > 0)
                vector.X = elements[0];
            if (elements.Length > 1)
                vector.Y = elements[1];
            if (elements.Length > 2)
                vector.W = elements[2];
            if (elements.Length > 3)
                vector.H = elements[3];
            return vector;
        }
    }

    internal static class VectorReading
    {
        /// <summary>
        /// The order fixes the place of each member in the result of Elements, and ReadVector
        /// relies on it.
        /// </summary>
        private static readonly string[] Names = ["X", "Y", "W", "H"];

        /// <summary>The values of the array that starts here. Elements of a wrong kind are logged and make it count as empty.</summary>
        public static TElem[] Elements<TElem>(JsonReader reader, JsonSerializer serializer)
        {
            if (reader.TokenType == JsonToken.StartObject)
            {
                // Copied into a dictionary that ignores case, so "x" and "X" both match; an object
                // with both makes the copy throw.
                var members = new Dictionary<string, TElem>(serializer.Deserialize<Dictionary<string, TElem>>(reader)!, StringComparer.OrdinalIgnoreCase);
                // Yields four values whatever the object holds, with defaults for absent names:
                // {"y": 2} puts 2 in second place and defaults in the others.
                return [.. Names.Select(name => members.GetValueOrDefault(name)!)];
            }
            // Null or a single value is one token and already read, so the reader can stay where
            // it is.
            if (reader.TokenType != JsonToken.StartArray)
                return [];
            // An opening bracket and its closing one report the same depth, which lets the
            // recovery below find the right end.
            int depth = reader.Depth;
            try
            {
                return serializer.Deserialize<TElem[]>(reader) ?? [];
            }
            catch (JsonSerializationException e)
            {
                Log.Exception(e);
                // The failure leaves the reader somewhere inside the array. Reading on to the
                // closing bracket of this depth, not that of a nested array, lets the rest of the
                // document be read normally. The loop also stops when the text ends.
                while (!(reader.TokenType == JsonToken.EndArray && reader.Depth == depth) && reader.Read())
                {
                }
                return [];
            }
        }

        public static List<TVec> List<TVec>(JsonReader reader, JsonSerializer serializer, Func<JsonReader, JsonSerializer, TVec> readVector)
        {
            var list = new List<TVec>();
            if (reader.TokenType != JsonToken.StartArray)
                return list;
            int depth = reader.Depth;
            while (true)
            {
                if (!reader.Read())
                    throw new JsonSerializationException($"The text ends inside a list of {typeof(TVec).Name}, at {reader.Path}");
                // Entries lie deeper than the list, so only its own closing bracket has this
                // depth. In [[1,2],[3,4]] the inner brackets are at one level more than the outer
                // ones.
                if (reader.Depth == depth)
                    return list;
                list.Add(readVector(reader, serializer));
            }
        }
    }
}

namespace GameCore.Scripting
{
    /// <summary>Reads lists of [x, y, w, h].</summary>
    public class Vector4ListConverter<TVec, TElem> : Vector4Converter<TVec, TElem> where TVec : IVector4<TElem>, new()
    {
        public override object? ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer) =>
            VectorReading.List(reader, serializer, ReadVector);

        public override bool CanConvert(Type objectType) => objectType == typeof(List<TVec>);
    }
}
