using Kernova.Logger;
using Kernova.Utils.Serialize;

namespace Config.Tests;

public sealed class SerializerTests : IDisposable
{
    private readonly Store _store = new();

    public void Dispose() => _store.Dispose();

    [Fact]
    public void Long_values_are_packed_under_the_widest_headers()
    {
        var serializer = new LZ4MessagePackSerializer(_store.Get<ILogger>());
        string just = new('a', 61), more = new('a', 62);
        Assert.Equal(63, serializer.Encode(just)!.Length);
        byte[] packed = serializer.Encode(more)!;
        Assert.Equal([0xC9, 0, 0, 0, (byte)(packed.Length - 6), 99, 0xD2, 0, 0, 0, 64], packed[..11]);
        Assert.Equal((just, more), (serializer.Decode<string>(serializer.Encode(just)), serializer.Decode<string>(packed)));
        Assert.Equal("C0", Convert.ToHexString(serializer.Encode<string?>(null)!));

        packed[12] ^= 0xFF;
        foreach (byte[]? damaged in (byte[]?[])[null, [], packed, packed[..20]])
            Assert.Null(serializer.Decode<string>(damaged));
        Assert.Null(serializer.Encode(this));
        Assert.Equal(4, _store.Logged.Count(line => line.Contains("LZ4MessagePackSerializer: Can't decode content")));
    }

    [Fact]
    public void Json_leaves_out_nulls_and_survives_nonsense()
    {
        var serializer = new JsonSerializer(_store.Get<ILogger>());
        Assert.Equal("""{"A":1}"""u8, serializer.Encode(new { A = 1, B = (string?)null })!);
        Assert.Equal("""{"A":1}""", JsonCoder.Encode(new { A = 1, B = (string?)null }, isIndented: false));
        Assert.Equal(["x"], serializer.Decode<string[]>("[\"x\"]"u8.ToArray())!);
        Assert.Null(serializer.Decode<string[]>("[x"u8.ToArray()));
        Assert.Null(JsonCoder.Decode<string[]>(""));
        Assert.Equal(2, _store.Logged.Count(line => line.Contains("GameJson: Can't decode content")));
    }

    [Fact]
    public void Json_is_laid_out_for_people() => Assert.Equal(
        """
        {
            "a": [
                1,
                2
            ],
            "b": "x,\"y\\"
        }
        """.ReplaceLineEndings(), JsonCoder.PrettifyJson("""{"a":[1,2],"b":"x,\"y\\"}"""));
}
