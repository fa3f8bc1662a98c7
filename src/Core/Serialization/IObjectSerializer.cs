namespace Kernova.Utils.Serialize;

/// <summary>Turns values into bytes and back. A failure is logged and gives null.</summary>
public interface IObjectSerializer
{
    byte[]? Encode<T>(T token);

    T? Decode<T>(byte[]? data);
}
