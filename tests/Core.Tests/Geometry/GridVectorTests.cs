/*
 * Checks how grid vectors are read from and written to JSON, and how they compare, convert and
 * turn. Record has a field for each converter, and the theories feed it one small JSON text per
 * case. Most of the vector converters forgive odd input by falling back to zeros, while broken
 * JSON, bad dictionary keys and a misshapen Area have to throw.
 */
using System.Numerics;
using GameCore.Scripting;
using Kernova.Utils.Math;
using Newtonsoft.Json;

namespace Core.Tests.Geometry;

public class GridVectorTests
{
    private sealed class Record
    {
        [JsonConverter(typeof(Vector2IntConverter))]
        public Vector2IntSys? Cell;

        [JsonConverter(typeof(Vector2IntListConverter))]
        public List<Vector2IntSys>? Cells;

        [JsonConverter(typeof(Vector2Converter<Vector2<double>, double>))]
        public Vector2<double>? Point;

        [JsonConverter(typeof(Vector2ListConverter<Vector2<int>, int>))]
        public List<Vector2<int>>? Pairs;

        [JsonConverter(typeof(Vector4ListConverter<Vector4<int>, int>))]
        public List<Vector4<int>>? Boxes;

        [JsonConverter(typeof(Vec2IntConverter))]
        public Vec2Int? Pair;

        [JsonConverter(typeof(DictionaryVec2IntConverter<string>))]
        public Dictionary<Vec2Int, string>? Names;

        [JsonConverter(typeof(Vector4IntConverter))]
        public Vector4Int Area;

        /// <summary>
        /// Carries no converter, so it's read and written as an object with X and Y.
        /// </summary>
        public Vector2IntSys? Plain;

        /// <summary>
        /// Follows the tested field in the JSON; reading 1 here proves that the converter stopped
        /// at the right place, even after bad input.
        /// </summary>
        public int After;
    }

    /// <summary>
    /// Missing numbers become 0 and surplus ones are dropped. A text is read in pairs up to the
    /// first piece that isn't a number, so "1,2,3,4,5" gives two cells and "1,2,a,5" gives one.
    /// </summary>
    [Theory]
    [InlineData("""{"Cell":[4,7]}""", "(4, 7)")]
    [InlineData("""{"Cell":[4]}""", "(4, 0)")]
    [InlineData("""{"Cell":[4,7,9]}""", "(4, 7)")]
    [InlineData("""{"Cell":null}""", "(0, 0)")]
    [InlineData("""{"Cell":"4,7"}""", "(0, 0)")]
    [InlineData("""{"Cell":[4,null,9]}""", "(0, 0)")] // logged, and the rest of the record is read
    [InlineData("""{"Pair":[4]}""", "{4,0}")]
    [InlineData("""{"Pair":null}""", "")]
    [InlineData("""{"Cells":[[1,2],[3,4]]}""", "(1, 2) (3, 4)")]
    [InlineData("""{"Cells":[1,2]}""", "(0, 0) (0, 0)")]
    [InlineData("""{"Cells":" 1, 2,3,4,5"}""", "(1, 2) (3, 4)")]
    [InlineData("""{"Cells":"1,2,a,5"}""", "(1, 2)")]
    [InlineData("""{"Cells":7}""", "")]
    [InlineData("""{"Point":[1.5,2.5]}""", "Vector2<>(1.5,2.5)")]
    [InlineData("""{"Pairs":[[1,2],5,[3]]}""", "Vector2<>(1,2) Vector2<>(0,0) Vector2<>(3,0)")]
    [InlineData("""{"Plain":{"X":3,"Y":4}}""", "(3, 4)")]
    [InlineData("""{"Cell":{"X":4,"Y":7}}""", "(4, 7)")]
    [InlineData("""{"Cell":{"Y":7}}""", "(0, 7)")]
    [InlineData("""{"Cells":[{"x":4,"y":7},[1,2]]}""", "(4, 7) (1, 2)")]
    [InlineData("""{"Area":[1,2,3]}""", "X1=1, Y1=2, X2=3, Y2=0")]
    public void Reads_vectors(string json, string expected)
    {
        // Puts After behind the tested field. TrimEnd removes all closing braces, so one is given
        // back where the value was an object: {"Cell":{"Y":7}} becomes {"Cell":{"Y":7},"After":1}.
        var record = JsonConvert.DeserializeObject<Record>($$"""{{json.TrimEnd('}')}}{{(json.EndsWith("}}") ? "}" : "")}},"After":1}""")!;
        // Fields that weren't set are null and get dropped by OfType, so only the vectors named in
        // the JSON end up in the text.
        object?[] read = [record.Cell, record.Point, record.Plain, record.Pair, .. record.Cells ?? [], .. record.Pairs ?? []];
        string text = string.Join(' ', read.OfType<object>());
        Assert.Equal(expected, json.Contains("Area") ? record.Area.ToString() : text);
        Assert.Equal(1, record.After);
    }

    /// <summary>
    /// The first three texts break off inside a list. Area takes neither five numbers nor an
    /// object, "{1,2}" and "1,2" are the same key given twice, and "one" is no key at all.
    /// </summary>
    [Theory]
    [InlineData("""{"Cells":[[1,2],[3""")]
    [InlineData("""{"Pairs":[[1,2]""")]
    [InlineData("""{"Boxes":[[1,2,3,4],""")]
    [InlineData("""{"Area":[1,2,3,4,5]}""")]
    [InlineData("""{"Area":{"X1":1}}""")]
    [InlineData("""{"Names":{"{1,2}":"a","1,2":"b"}}""")]
    [InlineData("""{"Names":{"one":"a"}}""")]
    public void Refuses_broken_json(string json) =>
        Assert.ThrowsAny<JsonException>(() => JsonConvert.DeserializeObject<Record>(json));

    [Fact]
    public void Writes_what_it_reads()
    {
        // Leaves out fields with default values, so the expected text shows only what was set and
        // no After of 0.
        var settings = new JsonSerializerSettings { DefaultValueHandling = DefaultValueHandling.Ignore };
        var record = new Record
        {
            Cell = new Vector2IntSys(1, -2),
            Cells = [new(1, 2), new(3, 4)],
            Names = new() { [new Vec2Int(3, -2)] = "a" },
            Area = new Vector4Int(1, 2, 3, 4),
            Plain = new Vector2IntSys(3, 4),
        };
        string json = JsonConvert.SerializeObject(record, settings);
        Assert.Equal("""{"Cell":[1,-2],"Cells":[[1,2],[3,4]],"Names":{"{3,-2}":"a"},"Area":[1,2,3,4],"Plain":{"X":3,"Y":4}}""", json);
        // Reading the text and writing it again must give the same text, which covers both
        // directions of the converters.
        Assert.Equal(json, JsonConvert.SerializeObject(JsonConvert.DeserializeObject<Record>(json), settings));
    }

    [Fact]
    public void Reads_boxes_of_four()
    {
        var record = JsonConvert.DeserializeObject<Record>("""{"Boxes":[[1,2,3,4,5],[1,2]]}""")!;
        Assert.Equal([(1, 2, 3, 4), (1, 2, 0, 0)], record.Boxes!.Select(b => (b.X, b.Y, b.W, b.H)));
        Assert.Equal(record.Boxes![0], record.Boxes[1]); // width and height don't count
        Assert.False(record.Boxes[0].Equals((object)new Vector2<int>(1, 2)));
    }

    [Fact]
    public void Compares_by_value_and_turns()
    {
        Vector2IntSys? none = null;
        Vector2IntSys cell = new(1, 2), same = new(1, 2), even = new(2, 2);
        Assert.True(cell == same && none == null && cell != none && cell != even);
        Assert.Equal(cell.GetHashCode(), same.GetHashCode());
        Assert.False(cell.Equals((object)new Vec2Int(1, 2)));
        // With equal coordinates there is nothing to swap, so the static Flip returns the very
        // same object. Otherwise it returns a new one, while the instance method below changes the
        // cell itself.
        Assert.Same(even, Vector2IntSys.Flip(even));
        Assert.Equal(new Vector2IntSys(2, 1), Vector2IntSys.Flip(cell));
        cell.Flip();
        Assert.Equal("(2, 1)", cell.ToString());
        Assert.Equal((5f, 25f), (new Vector2IntSys(3, 4).magnitude, new Vector2IntSys(3, 4).sqrMagnitude));

        // The conversion cuts toward zero: -1.7 becomes -1 and 2.9 becomes 2, where rounding would
        // give -2 and 3.
        Vector2IntSys cut = new Vector2(-1.7f, 2.9f);
        Assert.Equal(new Vector2IntSys(-1, 2), cut);
        Assert.Equal("trying to convert null Vector2Int to Vector2", Assert.Throws<NullReferenceException>(() => (Vector2)none).Message);

        // Braces, blanks and empty pieces between commas are ignored, but exactly two numbers must
        // remain. Anything else gives null and doesn't throw.
        string?[] texts = ["{7,8}", "7,,8", "{ 7 , 8 }", "{7}", "1,2,3", "a,b", "", null];
        Assert.Equal(["{7,8}", "{7,8}", "{7,8}", null, null, null, null, null], texts.Select(t => Vec2Int.Parse(t)?.ToString()));
    }
}
