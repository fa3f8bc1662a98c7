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
            while (true)
            {
                if (TryRead<T>(record, out var read) is not { } unreadable)
                    return read;
                (unreadable.Parent as JProperty ?? unreadable).Remove();
            }
        }
        catch (Exception e)
        {
            logger.Exception(e, "GameJson: Can't decode content");
            return default;
        }
    }

    /// <returns>The first value that can't be read.</returns>
    private JToken? TryRead<T>(JToken record, out T? read)
    {
        JToken? unreadable = null;
        var settings = new JsonSerializerSettings { DateParseHandling = DateParseHandling.None, NullValueHandling = NullValueHandling.Ignore, ContractResolver = Contracts };
        settings.Error += (_, args) => unreadable ??= record.SelectToken(args.ErrorContext.Path);
        read = default;
        try
        {
            read = record.ToObject<T>(Newtonsoft.Json.JsonSerializer.Create(settings));
            return null;
        }
        catch (Exception e) when (unreadable?.Parent is not null)
        {
            logger.Error($"GameJson: {unreadable.Path} is left out:", e.Message);
            return unreadable;
        }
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
