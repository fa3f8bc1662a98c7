using System.Collections;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;

namespace Kernova.Utils.Serialize;

/// <summary>Records of the save. A value that can't be read is left out; it costs nothing beside it.</summary>
public sealed class JsonSerializer(ILogger logger) : IObjectSerializer
{
    private const int SlowMilliseconds = 501;

    private static readonly ListsWithoutGaps Contracts = new();

    public byte[]? Encode<T>(T token)
    {
        try
        {
            var meter = new TimeMeter("encoding");
            string text = JsonCoder.Write(token, isIndented: false);
            long time = meter.getTime();
            if (time >= SlowMilliseconds)
                logger.Warning($"Serializing took {time} ms for string {text}");
            return Encoding.UTF8.GetBytes(text);
        }
        catch (Exception e)
        {
            logger.Exception(e, "GameJson: Can't encode Object");
            return null;
        }
    }

    public T? Decode<T>(byte[]? data)
    {
        try
        {
            // Damaged text costs the whole record: a copy of the save may have it.
            var record = JsonCoder.Read<JToken>(Encoding.UTF8.GetString(data!))!;
            var unreadable = new HashSet<JToken>(ReferenceEqualityComparer.Instance);
            while (true)
            {
                var read = Read<T>(record, unreadable);
                if (unreadable.Count == 0)
                    return read;
                // Whoever reads its values through a constructor has lost all of them.
                foreach (var value in unreadable)
                    (value.Parent as JProperty ?? value).Remove();
                unreadable.Clear();
            }
        }
        catch (Exception e)
        {
            logger.Exception(e, "GameJson: Can't decode content");
            return default;
        }
    }

    private T? Read<T>(JToken record, HashSet<JToken> unreadable)
    {
        var settings = new JsonSerializerSettings { DateParseHandling = DateParseHandling.None, NullValueHandling = NullValueHandling.Ignore, ContractResolver = Contracts };
        settings.Error += (_, args) =>
        {
            var error = args.ErrorContext;
            logger.Error($"GameJson: {error.Path} is left out:", error.Error.Message);
            error.Handled = true;
            // What a converter reads by itself has a path of its own, and is left out already.
            if (record.SelectToken(error.Path) is { Parent: not null } value)
                unreadable.Add(value);
        };
        return record.ToObject<T>(Newtonsoft.Json.JsonSerializer.Create(settings));
    }

    /// <summary>An empty text in place of a record is read as null.</summary>
    private sealed class ListsWithoutGaps : DefaultContractResolver
    {
        protected override JsonArrayContract CreateArrayContract(Type objectType)
        {
            var contract = base.CreateArrayContract(objectType);
            contract.OnDeserializedCallbacks.Add(static (list, _) =>
            {
                if (list is not IList { IsFixedSize: false } items)
                    return;
                while (items.Contains(null))
                    items.Remove(null);
            });
            return contract;
        }

        protected override JsonDictionaryContract CreateDictionaryContract(Type objectType)
        {
            var contract = base.CreateDictionaryContract(objectType);
            contract.OnDeserializedCallbacks.Add(static (map, _) =>
            {
                if (map is not IDictionary items)
                    return;
                foreach (object key in items.Keys.Cast<object>().Where(key => items[key] is null).ToList())
                    items.Remove(key);
            });
            return contract;
        }
    }
}
