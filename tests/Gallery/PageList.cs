/*
 * Finds the gallery's pages in two ways: as types in the assembly, to call them, and as source
 * files, to describe them. Find turns a public static method of each page class into a delegate,
 * keyed by the class name in lower case without "Page". Explain and Print read the sources instead
 * and take the text from the summary above the class, so they need the source tree at hand.
 */
using System.Reflection;
using System.Text.RegularExpressions;

namespace Gallery;

/// <summary>All pages, each with the first sentence that it says about itself.</summary>
internal static partial class PageList
{
    /// <summary>Those with a method of this name, each by its own.</summary>
    public static Dictionary<string, T> Find<T>(string entry) where T : Delegate =>
        (from type in typeof(PageList).Assembly.GetTypes()
         where type.Name.EndsWith("Page")
         let method = type.GetMethod(entry, BindingFlags.Static | BindingFlags.Public)
         where method is not null
         select (Name: type.Name[..^"Page".Length].ToLowerInvariant(), method.CreateDelegate<T>())).ToDictionary();

    /// <summary>All that a page says about itself, with its options.</summary>
    public static void Explain(string page)
    {
        // Case does not matter, so "craft" finds CraftPage.cs. First throws when no file fits.
        string file = Directory.EnumerateFiles(SourceTree.Path("tests/Gallery"), "*Page.cs", SearchOption.AllDirectories)
            .First(file => Path.GetFileName(file).Equals($"{page}Page.cs", StringComparison.OrdinalIgnoreCase));
        Console.WriteLine(SummaryOf(File.ReadAllText(file)));
    }

    public static void Print()
    {
        string root = SourceTree.Path("tests/Gallery");
        // Goes one folder deep: pages directly in tests/Gallery are not listed, and neither are
        // the build folders.
        var pages = from folder in Directory.GetDirectories(root).Order()
                    where Path.GetFileName(folder) is not ("bin" or "obj")
                    from file in Directory.GetFiles(folder, "*Page.cs").Order()
                    group file by Path.GetFileName(folder);
        foreach (var folder in pages)
        {
            Console.WriteLine($"\n{folder.Key}");
            foreach (string file in folder)
                Console.WriteLine($"  {Path.GetFileName(file)[..^"Page.cs".Length].ToLowerInvariant(),-12} {FirstSentence(File.ReadAllText(file))}");
        }
        Console.WriteLine("\nMore about one of them: NAME --help");
        Console.WriteLine("Options of pages in a window: --shot FILE.png --frames N --size WIDTHxHEIGHT");
        Console.WriteLine("Option of all pages: --data FOLDER, for saves and settings. Pages without it share one folder, so only one of them runs at a time");
    }

    private static string FirstSentence(string source)
    {
        string words = SummaryOf(source);
        // A stop counts only before a space or the end, so the one in "0.5" does not. A colon or
        // semicolon ends the sentence too, and a full stop replaces it: "Pages: all of them."
        // gives "Pages."
        return Sentence().Match(words) is { Success: true } sentence ? sentence.Groups[1].Value + "." : words;
    }

    /// <summary>
    /// Markup turns into spaces before runs of space are joined, so words on both sides of a tag or
    /// line break stay apart by one space. Without a summary the result is empty.
    /// </summary>
    private static string SummaryOf(string source) => Spaces().Replace(Markup().Replace(Summary().Match(source).Groups[1].Value, " "), " ").Trim();

    // The last summary before the page's class.
    [GeneratedRegex(@"<summary>((?:(?!<summary>)[\s\S])*?)</summary>(?:(?!<summary>)[\s\S])*?class \w+Page\b")]
    private static partial Regex Summary();

    [GeneratedRegex(@"///|</?\w[^>]*>")]
    private static partial Regex Markup();

    [GeneratedRegex(@"\s+")]
    private static partial Regex Spaces();

    [GeneratedRegex(@"^(.+?)(?:[.:;](?= |$))")]
    private static partial Regex Sentence();
}
