using Newtonsoft.Json.Linq;

namespace Kernova.Configs;

/// <summary>A list that files may write as one bare value.</summary>
public class SingleOrListConverter<T> : JsonConverter
{
    public override bool CanWrite => true;

    public override bool CanConvert(Type objectType) => objectType == typeof(List<T>);

    public override object ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer)
    {
        var token = JToken.Load(reader);
        List<T?> list = token is JArray ? token.ToObject<List<T?>>(serializer)! : [token.ToObject<T>(serializer)];
        list.RemoveAll(static element => element is null);
        return list;
    }

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer)
    {
        var list = (List<T>)value!;
        if (list.Count == 1)
        {
            serializer.Serialize(writer, list[0]);
            return;
        }
        writer.WriteStartArray();
        foreach (var element in list)
            serializer.Serialize(writer, element);
        writer.WriteEndArray();
    }
}
