/*
 * Checks the checksums, hash combiners and id generators against known values, forms and each
 * other. The plain CRC32 is first tied to the published check values and then serves as the
 * reference for the optimized version. Results are signed, hence the casts to uint beside
 * hexadecimal constants.
 */
using System.Text;
using Kernova.Utils.Cryptography;

namespace Core.Tests;

public class HashingTests
{
    private static readonly byte[] Digits = Encoding.ASCII.GetBytes("123456789");

    [Fact]
    public void Checksums_agree_with_the_standard()
    {
        Assert.Equal(0xCBF43926, (uint)new CRC32().GetCrc32(new MemoryStream(Digits)));
        Assert.Equal(0xFC891918, (uint)new CRC32(reverseBits: true).GetCrc32(new MemoryStream(Digits)));
        Assert.Equal(0, new CRC32().Crc32Result);

        // 48 bytes are just enough for the largest offset, 8, plus the largest count, 40. The
        // loops thus try each start position with short and long remainders.
        var data = new byte[48];
        new Random(1).NextBytes(data);
        for (int offset = 0; offset <= 8; offset++)
        {
            for (int count = 0; count <= 40; count++)
            {
                var slow = new CRC32();
                slow.SlurpBlock(data, offset, count);
                Assert.Equal(slow.Crc32Result, OptimizedCRC32.Compute(data, offset, count));
            }
        }
        Assert.Throws<ArgumentOutOfRangeException>(() => OptimizedCRC32.Compute(data, 40, 9));

        var large = new byte[300_001];
        new Random(2).NextBytes(large);
        Assert.Equal(OptimizedCRC32.Compute(large), new CRC32().GetCrc32(new MemoryStream(large)));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(5)]
    [InlineData(8)]
    public void Checksums_can_be_joined(int split)
    {
        var crc = new CRC32();
        crc.SlurpBlock(Digits, 0, split);
        // Joining needs the length of the second block as well as its checksum. Split 0 joins onto
        // an empty first block.
        crc.Combine(OptimizedCRC32.Compute(Digits, split, 9 - split), 9 - split);
        Assert.Equal(0xCBF43926, (uint)crc.Crc32Result);
        // A block of length 0 changes nothing, whatever checksum is passed with it.
        crc.Combine(12345, 0);
        Assert.Equal(0xCBF43926, (uint)crc.Crc32Result);
    }

    [Fact]
    public void Hashes_follow_the_values()
    {
        // Each step is hash * 397 ^ next, starting from 0, with null counting as 0: 3 * 397 =
        // 1191, and 1191 ^ 4 = 1187.
        Assert.Equal((1187, 5, 0), (HashHelper.Combine(3, 4), HashHelper.Combine(null, 5), HashHelper.Combine()));
        Assert.Equal(HashHelper.Combine(1, 2), HashHelper.GetHash(new List<int> { 1, 2 }));
        // Characters count by their codes: 97 * 397 ^ 98 = 38415.
        Assert.Equal((38415, 0), (HashHelper.GetHash("ab"), HashHelper.GetHash(Array.Empty<int>())));
    }

    [Fact]
    public void Ids_have_their_form()
    {
        Assert.Matches("^[0-9a-f]{16}$", UnicalIdProvider.GenerateTrackingId());
        Assert.Matches("^[0-9a-f]{8}$", UnicalIdProvider.GenerateShortTrackingId());
        Assert.Matches("^[0-9]{1,19}$", UnicalIdProvider.GenerateSenderId());
        Assert.Equal("d41d8cd98f00b204e9800998ecf8427e", UnicalIdProvider.GetMD5(""));
    }
}
