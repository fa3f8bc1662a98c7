using System.Text;

namespace Kernova.Utils.Serialize;

/// <summary>As JSON text in UTF-8.</summary>
public sealed class JsonSerializer(ILogger logger) : IObjectSerializer
{
    private const int SlowMilliseconds = 501;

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
            return JsonCoder.Read<T>(Encoding.UTF8.GetString(data!));
        }
        catch (Exception e)
        {
            logger.Exception(e, "GameJson: Can't decode content");
            return default;
        }
    }
}
