using Newtonsoft.Json.Linq;

public class PlaceTests
{
    private const string Picture = """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 40 30" data-pivot="10 20"><rect width="40" height="30"/></svg>""";

    [Fact]
    public void Things_stand_by_their_pivots_on_the_middle_of_their_cells()
    {
        using var sources = new Sources();
        sources.Write("art/wall.svg", Picture);
        sources.Write("objects/house.json", """
            { "size": [3, 1], "look": { "start": "wall", "done": ["wall", { "tile": "wall", "fx": true, "at": [5, -2] }] }, "state": { "start": {}, "done": { "frame": 7 }, "other": {} } }
            """);
        Assert.Empty(sources.Build());

        var looks = Record(sources, "visuals", "house")["states"]!;
        // The middle of 3 × 1 cells lies 50 to the left of the nearest cell's far corner, on its height.
        Assert.Equal("[[-60.0,-20.0]]", Places(looks[0]!));
        Assert.Equal("[[-60.0,-20.0],[-75.0,-22.0]]", Places(looks[1]!));

        var kind = Record(sources, "configs/objects", "house");
        Assert.Equal(("house", "start", 7, 1), ((string)kind["lib"]!["object"]!, (string)kind["state"]!["start"]!["frame"]!, (int)kind["state"]!["done"]!["frame"]!, (int)kind["state"]!["other"]!["frame"]!));
    }

    [Fact]
    public void The_plan_and_the_list_become_cells()
    {
        using var sources = new Sources();
        sources.Write("art/wall.svg", Picture);
        sources.Write("objects/shared/grass.json", """{ "type": "floor", "look": "wall" }""");
        sources.Write("objects/shared/path.json", """{ "type": "topfloor", "look": "wall" }""");
        sources.Write("objects/shared/fence.json", """{ "size": [2, 1], "look": "wall" }""");
        sources.Write("objects/yard/grass.json", """{ "type": "floor", "look": "wall" }""");
        const string Plan = "zoom 300\nplan\n#   012\n  1 g p\n  0 .gg\nsigns\n  .  shared/grass\n  g  grass\n  p  grass + path flip\nobjects\n  fence 0 2";
        sources.Write("places/yard.place", Plan + ", 1 1 flip\n");
        Assert.Empty(sources.Build());

        var place = Record(sources, "configs/location", "yard");
        Assert.Equal("[2,3]", place["size"]!.ToString(Newtonsoft.Json.Formatting.None));
        Assert.Equal("yard/grass 1 0; yard/grass 1 2; shared/grass 0 0; yard/grass 0 1; yard/grass 0 2", Objects(place["floors"]!));
        Assert.Equal("shared/path 1 2 flip", Objects(place["topfloors"]!));
        Assert.Equal("shared/fence 0 2; shared/fence 1 1 flip", Objects(place["objects"]!));

        sources.Write("places/yard.place", Plan + ", 1 1\n");
        var error = Assert.Single(sources.Build());
        Assert.Equal(11, error.Line);
        Assert.Contains("reaches past the plan", error.Message);

        sources.Write("places/yard.place", Plan + ", 0 2\n");
        Assert.Contains("stands at 0 2 already", Assert.Single(sources.Build()).Message);
    }

    private static string Places(JToken look) =>
        new JArray(look["frames"]![0]!.Select(tile => new JArray(tile["x"]!, tile["y"]!))).ToString(Newtonsoft.Json.Formatting.None);

    private static string Objects(JToken list) => string.Join("; ", list.Select(placed =>
        $"{((string)placed["object"]!)["objects/".Length..]} {placed["position"]![0]} {placed["position"]![1]}{((bool?)placed["flip"] == true ? " flip" : "")}"));

    private static JObject Record(Sources sources, string folder, string name)
    {
        var index = JObject.Parse(File.ReadAllText(Path.Combine(sources.Output, "Packs/Index.bytes")));
        var place = ((string)index[folder]![name]!).Split('_').Select(int.Parse).ToArray();
        return JObject.Parse(System.Text.Encoding.UTF8.GetString(File.ReadAllBytes(Path.Combine(sources.Output, "Packs/Pack_0.bytes")), place[0], place[1]));
    }
}
