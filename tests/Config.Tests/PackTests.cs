using Kernova.Configs.Packed;

namespace Config.Tests;

public sealed class PackTests : IDisposable
{
    private readonly Store _store = new();
    private readonly string _folder = Path.Combine(Storage.DataFolder, "pack");

    public void Dispose() => _store.Dispose();

    [Fact]
    public void Records_are_cut_out_of_their_pack()
    {
        PackFolder.Write(_folder, ("configs/rules/bank", "{}"), ("configs/rules/empty", ""), ("top", "[\"ü\"]"));
        var pack = new FilePackedConfigs("pack");
        Assert.Equal("{}", Text(pack, "configs/rules/bank"));
        Assert.Equal("", Text(pack, "configs/rules/empty"));
        Assert.Equal("[\"ü\"]", Text(pack, "top"));
        Assert.Null(Text(pack, "configs/bank"));
        Assert.Null(pack.Error);
        Assert.Equal("""{"configs/rules":{"bank":"0_2_0","empty":"2_0_0"},"":{"top":"2_6_0"}}""", File.ReadAllText(Path.Combine(_folder, "Index.bytes")));

        File.WriteAllBytes(Path.Combine(_folder, "IndexBinary.bytes"), []);
        Assert.Equal("{}", Text(new FilePackedConfigs("pack"), "configs/rules/bank"));
        var index = new PackedConfigsIndex(null);
        index.Add("other", new PackedConfigMetaData(0, 1, 0));
        File.WriteAllBytes(Path.Combine(_folder, "IndexBinary.bytes"), index.SerializeBinary());
        Assert.Equal("{", Text(new FilePackedConfigs("pack"), "other"));
    }

    [Theory]
    [InlineData(null, null, "Can't deserialize packed configs index: ")]
    [InlineData("{ \"\":", null, "text index == null while length = 5")]
    [InlineData("{ \"\": { \"a\": \"0_2\" } }", null, "'0_2' is no place in a pack")]
    [InlineData("{ \"\": { \"a\": \"0_2_1\" } }", "{}", "no pack in ")]
    [InlineData("{ \"\": { \"a\": \"1_2_0\" } }", "{}", "reaches past the end of its pack of 2 bytes")]
    [InlineData("{ \"\": { \"a\": \"-1_2_0\" } }", "{}", "reaches past")]
    public void Damage_is_told_and_never_thrown(string? index, string? pack, string error)
    {
        foreach (string folder in (string[])[_folder, Path.Combine(_store.BuiltIn, "Damaged")])
        {
            Directory.CreateDirectory(folder);
            if (index is not null)
                File.WriteAllText(Path.Combine(folder, "Index.bytes"), index);
            if (pack is not null)
                File.WriteAllText(Path.Combine(folder, "Pack_0.bytes"), pack);
        }
        Assets.UseFolder(_store.BuiltIn);

        var file = new FilePackedConfigs("pack");
        Assert.Null(Text(file, "a"));
        Assert.Contains(error, file.Error);
        var resource = new ResourcesPackedConfigs("Damaged");
        Assert.Null(Text(resource, "a"));
        Assert.Contains(error.Replace("no pack in ", "no pack_1 in resources "), resource.Error);
    }

    [Fact]
    public void A_text_index_serves_for_a_damaged_binary_one()
    {
        PackFolder.Write(_folder, ("a", "1"));
        File.WriteAllBytes(Path.Combine(_folder, "IndexBinary.bytes"), [0x91, 0x81]);
        Assert.Equal("1", Text(new FilePackedConfigs("pack"), "a"));
        Assert.Contains(_store.Logged, line => line.Contains("IndexBinary.bytes is damaged"));
    }

    private static string? Text(IPackedConfigs pack, string name) => pack.TryLoadConfig(name, out string? text) ? text : null;
}
