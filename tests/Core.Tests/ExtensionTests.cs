/*
 * Checks the extension methods for collections, types, texts and paths, as well as the text that
 * debug output makes of a property. The tests share no state and each can run alone. Many cases
 * pass null or empty input, because callers may use these methods without checking first.
 */
using System.Text;

namespace Core.Tests;

public sealed class ExtensionTests
{
    [Fact]
    public void Lists()
    {
        // Fifty numbers make it practically impossible for a shuffle to return the old order by
        // chance.
        int[] numbers = [.. Enumerable.Range(0, 50)];
        var shuffled = numbers.ToList();
        Assert.Same(shuffled, shuffled.Shuffle());
        Assert.NotEqual(numbers, shuffled);
        Assert.Equal(numbers, shuffled.Order());

        List<int> list = [2];
        // Of 1, 1, 2 only the first 1 is added: the second is a duplicate by then, and 2 was in
        // the list from the start.
        list.AddRangeNewNotNull([1, 1, 2]);
        Assert.Equal([2, 1], list);
        ((List<int>?)null).AddIfNewAndNotNull(1);
        // An empty list yields the type's default, 0 for int, and doesn't throw.
        Assert.Equal(0, new List<int>().GetRandom());
        Assert.True(((List<int>?)null).EqualTo(null));
        Assert.False(new List<int>().EqualTo(null));
        // Empty and null entries don't count as data, even though the list has two elements.
        Assert.False(new List<string?> { "", null }.HasData());
        Assert.True(list.IndexOutOfBounds(2) && list.IndexOutOfBounds(-1) && !list.IndexOutOfBounds(1));
        Assert.Equal(2, list.GetAndRemove(0));
        Assert.Equal("{1, 2, 3}", new[] { 1, 2, 3 }.ToDebugString());
        // A null element leaves an empty place between the commas, whereas a null list is written
        // as "null".
        Assert.Equal("{a, , b}", new List<string?> { "a", null, "b" }.ToDebugString());
        Assert.Equal("null", ((List<int>?)null).ToDebugString());
    }

    [Fact]
    public void Dictionaries()
    {
        Dictionary<string, int> map = new() { ["a"] = 1, ["b"] = 2 };
        Assert.Equal("{a=1,\nb=2}", map.ToDebugString());
        // The order of insertion plays no part in the comparison.
        Assert.True(map.ContentEquals(new() { ["b"] = 2, ["a"] = 1 }));
        Assert.False(map.ContentEquals(null));
        Assert.Equal(0, map.GetValueOrDefault("c"));

        Dictionary<string, List<int>> lists = [];
        Assert.True(lists.AddIfNewAndNotNull("a", 1));
        Assert.False(lists.AddIfNewAndNotNull("a", 1));
        Assert.Equal("{a={1}}", lists.ToDebugString());
        // Removing the last value of a key removes the key as well, so no empty list stays behind.
        Assert.True(lists.RemoveIfExistAndNotNull("a", 1));
        Assert.Empty(lists);

        Dictionary<string, Dictionary<string, string>> inner = [];
        inner.SetInnerValue("x", "y", null);
        // A null value is ignored before the inner dictionary is created, so "x" doesn't appear
        // with nothing in it.
        Assert.Empty(inner);
        inner.SetInnerValue("x", "y", "z");
        Assert.Equal("z", inner["x"]["y"]);
    }

    [Fact]
    public void Types()
    {
        // The names are those of the runtime types, hence Int32 rather than int.
        Assert.Equal("KeyValuePair<String, List<Int32>>", typeof(KeyValuePair<string, List<int>>).GetReadableName());
        // An open generic type such as IList<> matches whatever its argument is, for interfaces
        // and for the class itself.
        Assert.True(typeof(List<int>).IsA(typeof(IList<>)) && typeof(List<int>).IsA(typeof(List<>)));
        Assert.False(typeof(List<int>).IsA(typeof(Dictionary<,>)));
        Assert.True(typeof(Threaded).IsA(typeof(ICommand)));
        Assert.True(typeof(SignalBusFacade).IsChildOfGeneric(typeof(Inst<>)));
        Assert.Equal([typeof(SignalBusFacade)], typeof(SignalBusFacade).GetAllGenericAttributes());
    }

    /// <summary>
    /// A star fits any run of characters, even none, and a question mark needs exactly one. The dot
    /// is an ordinary character, case is ignored, and the whole input has to fit.
    /// </summary>
    [Theory]
    [InlineData("a*c", "ABC", true)]
    [InlineData("a*c", "ac", true)]
    [InlineData("a*c", "xabc", false)]
    [InlineData("a?c", "ac", false)]
    [InlineData("a.c", "abc", false)]
    public void Wildcards(string pattern, string input, bool fits) => Assert.Equal(fits, pattern.Matches(input));

    /// <summary>
    /// Swapping two neighbours counts as one step, so "ab" to "ba" is 1. The limit is 4: "a" to
    /// "abcdef" would need 5 steps and therefore gives int.MaxValue.
    /// </summary>
    [Theory]
    [InlineData("ab", "ba", 1)]
    [InlineData("book", "back", 2)]
    [InlineData("", "ab", 2)]
    [InlineData("a", "abcdef", int.MaxValue)]
    [InlineData("abcdef", "ghijkl", int.MaxValue)]
    public void Edit_distance(string source, string target, int distance)
    {
        Assert.Equal(distance, source.DamerauLevenshteinDistance(target, 4));
        // The distance must be the same in both directions, also when the shorter text comes
        // second.
        Assert.Equal(distance, target.DamerauLevenshteinDistance(source, 4));
    }

    /// <summary>
    /// Runs of digits are compared as numbers, so 2 comes before 10 and "01" equals "1". Where one
    /// text begins with the other, the shorter comes first.
    /// </summary>
    [Theory]
    [InlineData("item2", "item10", -1)]
    [InlineData("item10", "item11", -1)]
    [InlineData("item01", "item1", 0)]
    [InlineData("abd", "abc", 1)]
    [InlineData("ab", "abc", -1)]
    public void Natural_order(string first, string second, int order) =>
        Assert.Equal(order, int.Sign(StringExtension.AlphaNumericComparer(first, second)));

    [Fact]
    public void Texts()
    {
        Assert.Equal("900150983cd24fb0d6963f7d28e17f72", "abc".getMD5());
        Assert.Null("".getMD5());
        Assert.Equal("Hello", "  hello  ".Capitalize());
        Assert.Equal("", "  ".Capitalize());
        // The letters need not be adjacent but must occur in the given order, ignoring case. "dw"
        // fails because no w follows the only d.
        Assert.True("Hello World".ContainsPartial("hwd"));
        Assert.False("Hello World".ContainsPartial("dw"));
        Assert.Equal("Жук ✓", "Жук ✓".EncodeToBase64().DecodeFromBase64());
        Assert.Equal("Length", StringExtension.GetPropertyName(() => "abc".Length));
    }

    [Fact]
    public void Paths()
    {
        Assert.Equal("a/b/c", PathExtension.Combine("a/", "b", "c"));
        // A later part that starts at the root discards the parts before it, unlike
        // CombineForEngine below, which strips the extra slashes.
        Assert.Equal("/b", PathExtension.Combine("a", "/b"));
        Assert.Equal("a/b/c", PathExtension.CombineForEngine("a/", "/b", @"\/c"));
        Assert.Equal("a/b/c", PathExtension.CombineForEngine(@"a\b\", "c"));
        Assert.Null(PathExtension.CombineForEngine());
    }

    /// <summary>
    /// With no flags a collection shows only its count, false shows as "!Name" and null gives
    /// nothing. Empty collections stay hidden until IncludeEmptyCollections is set.
    /// </summary>
    public static TheoryData<object?, EToString, string> Properties => new()
    {
        { null, 0, "" },
        { null, EToString.IncludeNullValues | EToString.IncludePropertyName | EToString.TextBold, "Name:<b>null</b>" },
        { false, 0, "!Name" },
        { false, EToString.IncludePropertyName, "Name:False" },
        { "text", EToString.ExpandCollections, "text" },
        { new[] { "a", "b", "c" }, 0, "3" },
        { new object?[] { new[] { 1, 2 }, null }, EToString.ExpandCollections, "[[1, 2], null]" },
        { Array.Empty<int>(), EToString.ExpandCollections, "" },
        { Array.Empty<int>(), EToString.ExpandCollections | EToString.IncludeEmptyCollections, "[]" },
    };

    [Theory]
    [MemberData(nameof(Properties))]
    public void Debug_text(object? value, EToString flags, string text)
    {
        Assert.Equal(text, ConfigsStringExtension.Property("Name", value, flags));
        // The space belongs to the appended text, so an empty property must leave the builder
        // untouched.
        Assert.Equal(text.Length == 0 ? "x" : "x " + text, new StringBuilder("x").AppendProperty("Name", value, flags).ToString());
    }
}
