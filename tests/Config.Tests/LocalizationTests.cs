using System.Globalization;
using System.Text.RegularExpressions;
using Kernova.Utils.Cryptography;

namespace Config.Tests;

public sealed class LocalizationTests : IDisposable
{
    private readonly Store _store = new();

    public LocalizationTests()
    {
        Write("English", """"
            # a comment
            "Hello, ""friend""",greeting
            Two\nlines of C:\Path and \u0041,lines
            %count% of %count% %what% % what% 100%,params
            ,empty
            broken line
            say "hi",stray
            "open,lost
            first,twice
            second,twice
            only here,english
            """");
        Write("German", "Hallo,greeting\n");
        Localization.Instance.Init(LocaleSysConsts.Languages, "English");
    }

    public void Dispose() => _store.Dispose();

    [Fact]
    public void Texts_are_found_by_key_and_filled_in()
    {
        Assert.Equal("Hello, \"friend\"", Localization.String(" greeting "));
        Assert.Equal("Two\nlines of C:\\Path and A", Localization.String("lines"));
        Assert.Equal("5 of 5 %what% % what% 100%", Localization.String("params", "count", "5", "odd"));
        Assert.Equal("second", Localization.String("twice"));
        Assert.Equal(("", ""), (Localization.String("empty"), Localization.String(null)));
        Assert.False(Localization.HasKey("nothing"));

        Localization.RegisterAutoReplace("%what%", "apples");
        Assert.Equal("apples of apples apples % what% 100%", Localization.String("params", "count", "%what%"));
        Localization.RegisterAutoReplace("what", "%what%");
    }

    [Fact]
    public void A_broken_line_costs_only_itself()
    {
        Assert.Equal("only here", Localization.String("english"));
        _store.Settle();
        string[] lines = [.. _store.Logged.Where(line => line.Contains("is left out")).Select(line => line[line.IndexOf("localization/", StringComparison.Ordinal)..].Split('\n')[0])];
        Assert.Equal(["localization/English line 6", "localization/English line 7", "localization/English line 8"], lines.Select(line => line.Split(" is ")[0]));
    }

    [Fact]
    public void A_missing_key_is_shown_and_reported_once()
    {
        Assert.Equal(["no.key", "no.key", "12:30"], [Localization.String("no.key"), Localization.String("no.key"), Localization.String("12:30")]);
        Assert.Equal("Localization key not found, key = no.key", Assert.Single(_store.Reports));
    }

    [Fact]
    public void Languages_change_at_once_and_updates_lie_on_top()
    {
        int updates = 0;
        Localization.Instance.OnLocalizationUpdate += Count;
        Directory.CreateDirectory(Path.Combine(Storage.DataFolder, "content"));
        File.WriteAllText(Path.Combine(Storage.DataFolder, "content", "German.bytes"), "Neu,news\n");
        _store.UpdateName = "update 1";
        Assert.False(Localization.HasKey("news"));

        Localization.Instance.SetLanguage("German");
        Assert.Equal(["Hallo", "Neu", "only here"], [Localization.String("greeting"), Localization.String("news"), Localization.String("english")]);
        Assert.Equal(("de", "German", 2), (Localization.GetShortLanguage(), Preferences.GetText(Localization.PRELOAD_LANGUAGE_KEY), updates));
        Assert.Equal("x", Localization.GetDictValueByLanguage(new Dictionary<string, string> { ["English"] = "x" }));

        Localization.Instance.SetLanguage("French");
        Assert.Equal("Hallo", Localization.String("greeting"));
        Localization.Instance.SetLanguage("Spanish");
        Assert.Equal("en", Localization.GetShortLanguage());

        // The files of an update can outlive it.
        _store.UpdateName = null;
        Localization.Instance.Init(LocaleSysConsts.Languages, "German");
        Assert.False(Localization.HasKey("news"));
        Localization.Instance.OnLocalizationUpdate -= Count;

        void Count() => updates++;
    }

    [Theory]
    [InlineData("fr-CA", "French")]
    [InlineData("de-DE-EURO", "German")]
    [InlineData("ru", "Russian")]
    [InlineData("pt-BR", "English")]
    [InlineData("", "English")]
    public void A_new_player_reads_the_language_of_the_system(string system, string language)
    {
        var before = CultureInfo.CurrentUICulture;
        CultureInfo.CurrentUICulture = CultureInfo.GetCultureInfo(system);
        Localization.Instance.SetLanguage(null);
        CultureInfo.CurrentUICulture = before;
        Assert.Equal(language, Localization.Instance.Language);
    }

    [Fact]
    public void Keys_are_shown_when_the_first_language_cannot_be_read()
    {
        Localization.Instance.SetLanguage("Russian");
        Assert.Equal("greeting", Localization.String("greeting"));
        Assert.Single(_store.Logged, line => line.Contains("TextAsset not found in resources at localization/Russian"));
    }

    [Fact]
    public void A_binary_table_is_read_first_and_replaced_when_damaged()
    {
        string file = Path.Combine(_store.BuiltIn, "localization", "English_binary.bytes");
        byte[] table = MessagePack.MessagePackSerializer.Serialize(new Dictionary<int, string> { [LocalizationKeyHash.Compute("greeting")] = "binary" });
        foreach (var (bytes, text) in (ReadOnlySpan<(byte[], string)>)[(table, "binary"), (table[..^3], "Hello, \"friend\"")])
        {
            File.WriteAllBytes(file, bytes);
            Assets.UseFolder(_store.BuiltIn);
            Localization.Instance.Init(LocaleSysConsts.Languages, "English");
            Assert.Equal(text, Localization.String("greeting"));
        }
    }

    /// <summary>With a plain space before it, a line may begin with one.</summary>
    [Fact]
    public void Marks_of_French_texts_stay_with_their_words() => Assert.DoesNotContain(
        Directory.EnumerateFiles(SourceTree.Path("content/localization"), "French.csv", SearchOption.AllDirectories).SelectMany(File.ReadLines),
        static line => Regex.IsMatch(line, " [?!:;»]|« "));

    [Fact]
    public void Counts_choose_the_word_form_of_their_language()
    {
        string hour = "";
        Localization.Instance.OnLocalizationUpdate += Listen;
        Assets.UseFolder(Storage.ContentFolder);
        Assert.Equal("day days days days days", Days("English"));
        Assert.Equal("jour jour jours jours jours", Days("French", 0));
        Assert.Equal("день дня дней дней день", Days("Russian"));
        Assert.Equal("1ч", hour);
        Localization.Instance.OnLocalizationUpdate -= Listen;

        void Listen() => hour = StringFormatter.GetFormattedTime(3600, StringFormatter.TimeFormat.CompactLocalizedNoDaysTime);

        static string Days(string language, int second = 2)
        {
            Localization.Instance.SetLanguage(language);
            return string.Join(' ', ((int[])[1, second, 11, 112, 21]).Select(StringFormatter.GetDays));
        }
    }

    [Theory]
    [InlineData(59, "00:59", "59s", "00:59", "59 s", "59")]
    [InlineData(120, "02:00", "2m 00s", "02:00", "2 m", "02 : 00")]
    [InlineData(3605, "01:00:05", "1h 00m", "01:00", "1h", "01 : 00 : 05")]
    [InlineData(99960, "27:46:00", "1d 03h", "27:46", "27h 46m", "01 d 03 : 46 : 00")]
    [InlineData(172800, "48:00:00", "2d 00h", "2 days", "48h", "02 d 00 : 00 : 00")]
    public void Durations_are_written_in_many_ways(int seconds, string plain, string compact, string twoDays, string noDays, string localized)
    {
        Assets.UseFolder(Storage.ContentFolder);
        StringFormatter.TimeFormat[] formats =
        [
            StringFormatter.TimeFormat.Default, StringFormatter.TimeFormat.VeryCompactLocalizedTime, StringFormatter.TimeFormat.VeryCompactLocalizedTimeTwoDays,
            StringFormatter.TimeFormat.CompactLocalizedNoDaysTime, StringFormatter.TimeFormat.LocalizedTime,
        ];
        Assert.Equal([plain, compact, twoDays, noDays, localized], formats.Select(format => StringFormatter.GetFormattedTime(seconds, format)));
    }

    private void Write(string language, string table)
    {
        Directory.CreateDirectory(Path.Combine(_store.BuiltIn, "localization"));
        File.WriteAllText(Path.Combine(_store.BuiltIn, "localization", language + ".csv"), table);
        Assets.UseFolder(_store.BuiltIn);
    }
}
