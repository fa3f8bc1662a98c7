/*
 * Pins down wildcard matching of whole file names, including the DOS wildcards, with one row for
 * each rule or edge case.
 */
namespace Core.Tests;

public class PatternMatcherTests
{
    /// <summary>
    /// The quote matches a dot or the end of the name, and &gt; may run across earlier dots. The
    /// row of many stars would take very long with a matcher that tries every split.
    /// </summary>
    [Theory]
    [InlineData(".*", ".hidden", true)]
    [InlineData(".*", "a.txt", false)]
    [InlineData("*.TXT", "a.txt", true)] // one leading star: the ending may differ in case
    [InlineData("a*.TXT", "a.txt", false)]
    [InlineData("*", "a", true)]
    [InlineData("*", "", false)]
    [InlineData("", "a", false)]
    [InlineData("***", "a", true)]
    [InlineData("*.*", "none", true)]
    [InlineData("a?c*e", "abcde", true)]
    [InlineData("a?c*e", "ace", false)]
    [InlineData("*ab*ab", "aabab", true)]
    [InlineData("*a*a*a*a*a*a*a*a*a*b", "aaaaaaaaaaaaaaaaaaaa", false)]
    [InlineData(">.txt", "a.b.txt", true)]
    [InlineData("<<<.txt", "a.txt", true)] // up to three characters
    [InlineData("<<<.txt", "abcd.txt", false)]
    [InlineData("a\"", "a", true)]
    [InlineData("a\"", "a.", true)]
    [InlineData("a\"", "ab", false)]
    public void Matches_names(string expression, string name, bool matches) =>
        Assert.Equal(matches, PatternMatcher.StrictMatchPattern(expression, name));
}
