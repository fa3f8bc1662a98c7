using MessagePack;
using Newtonsoft.Json;

namespace Match3.Tests;

public class LevelFileTests
{
    private const string FromEditor = """
        {
          "width": 3, "height": 1, "orientation": "orthogonal",
          "layers": [
            { "name": "walls", "data": [0, 0, 0] },
            { "name": "board", "data": [5, 5, 7] },
            { "name": "items", "data": [0, 12, 5], "opacity": 1 }
          ],
          "properties": { "moves": "abc", "coins_spawn_lives": "5", "max_books_on_board": "2", "gems": "1,1,1" },
          "tilesets": [
            { "firstgid": 1, "tiles": { "4": { "image": "../tiles/board.png" }, "5": { "image": "unused.png" }, "6": { "image": "board_spawn.v2.png" } } },
            { "firstgid": 5, "tiles": { "0": { "image": "second.png" }, "7": { "image": "gem_fire.png" } } }
          ]
        }
        """;

    [Fact]
    public void Editor_files_shrink_to_what_the_level_uses()
    {
        var level = Read(FromEditor);
        AssertCompact(level);
        Assert.Equal((0, 3, 2), (level.Properties!.MovesCount, level.Properties.CoinsSpawnLives, level.Properties.MaxCollectibles));

        AssertCompact(Read(JsonConvert.SerializeObject(level)));
        AssertCompact(MessagePackSerializer.Deserialize<JConfigTiledLevel>(MessagePackSerializer.Serialize(level)));

        static void AssertCompact(JConfigTiledLevel level)
        {
            Assert.Null(level.Tilesets);
            Assert.Equal(["board: 1 1 2", "items: 0 3 1"], level.Layers.Select(layer => $"{layer.Name}: {string.Join(' ', layer.Data)}"));
            Assert.Equal(new() { [0] = "", [1] = "board", [2] = "board_spawn", [3] = "gem_fire" }, level.Tiles!);
            Assert.Equal("1,1,1", level.Properties!.Gems);
        }
    }

    [Fact]
    public void Packed_properties_may_be_shorter_than_today()
    {
        var five = MessagePackSerializer.Serialize(new[] { 20, 1, 2, 3, 1 });
        var properties = MessagePackSerializer.Deserialize<LevelPropertiesToken>(five);
        Assert.Equal((20, 1, null, null), (properties.MovesCount, properties.CoinsSpawnLives, properties.Gems, properties.GatesLocks));
        Assert.Equal(19, MessagePackSerializer.Deserialize<object[]>(MessagePackSerializer.Serialize(properties)).Length);
    }

    [Theory]
    [InlineData("../tiles/board.png", "board")]
    [InlineData("../tiles/board", null)]
    public void Tiles_are_named_after_their_pictures(string path, string? name)
    {
        if (name is null)
            Assert.Throws<InvalidDataException>(() => JConfigTiledLevel.GetImageName(path));
        else
            Assert.Equal(name, JConfigTiledLevel.GetImageName(path));
    }

    private static JConfigTiledLevel Read(string json) => JsonConvert.DeserializeObject<JConfigTiledLevel>(json)!;
}
