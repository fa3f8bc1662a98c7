using System.Numerics;
using Kernova.Configs;
using Kernova.Localizations;
using Kernova.Services;
using MessagePackSys.Resolvers;
using Microsoft.Extensions.DependencyInjection;

namespace Gallery;

/// <summary>Texts with parameters, counted words and durations. A click on a language, or its number, changes all of them at once.</summary>
internal static class TextsPage
{
    private static readonly Dictionary<string, string> Tables = new()
    {
        [LocaleSysConsts.EN_LANG] = "\"Welcome back, %username%!\",page.welcome\nYou were away for %time%.,page.away\nThe bean tree has grown %crystals% and %coins%.,page.tree\nThe next gift comes in %time%.,page.gift\n",
        [LocaleSysConsts.GE_LANG] = "\"Willkommen zurück, %username%!\",page.welcome\nDu warst %time% fort.,page.away\nAm Bohnenbaum wuchsen %crystals% und %coins%.,page.tree\nDas nächste Geschenk kommt in %time%.,page.gift\n",
        [LocaleSysConsts.FR_LANG] = "\"Bon retour, %username% !\",page.welcome\nTu es resté absent %time%.,page.away\nLe haricot magique a donné %crystals% et %coins%.,page.tree\nProchain cadeau dans %time%.,page.gift\n",
        [LocaleSysConsts.RU_LANG] = "\"С возвращением, %username%!\",page.welcome\nВас не было %time%.,page.away\nНа бобовом дереве выросло: %crystals% и %coins%.,page.tree\nСледующий подарок через %time%.,page.gift\n",
    };

    public static void Fill(Game game)
    {
        PageFolder.Use("texts");
        string updates = Directory.CreateDirectory(Path.Combine(Storage.DataFolder, ConfigsSysConsts.LOCALIZATION_UPDATE_GAME_FOLDER)).FullName;
        foreach (var (language, table) in Tables)
            File.WriteAllText(Path.Combine(updates, language + ".bytes"), table);
        var services = new ServiceCollection();
        services.AddSingleton<IConfigsUpdateNameProvider, OwnTexts>();
        MessagePackInstaller.InstallBindings(services);
        KernovaBindInstaller.InstallBindings(services);
        services.BuildServiceProvider().StartServices();
        Localization.Instance.Init(LocaleSysConsts.Languages, LocaleSysConsts.EN_LANG);
        Localization.RegisterAutoReplace("username", "Ilvie");

        new SceneObject("Camera") { Tag = Camera.MainTag }.Add<Camera>().Owner.Add<FitToWindow>().Size = new Vector2(1280, 720);
        Picture("sky/sky", Vector2.Zero, new Vector2(1280, 720), 0);
        Picture("ui/panel", new Vector2(0, 40), new Vector2(1000, 500), 1);
        string[] keys = ["page.welcome", "page.away", "page.tree", "page.gift"];
        for (int i = 0; i < keys.Length; i++)
        {
            var line = Label(new Vector2(0, 190 - i * 100), i == 0 ? 44 : 29, "fonts/" + (i == 0 ? "bold" : "regular"), Color.Parse("#5a3420"));
            line.Owner.Add<Line>().Key = keys[i];
        }
        string[] names = ["English", "Русский", "Deutsch", "Français"];
        for (int i = 0; i < names.Length; i++)
        {
            var place = new Vector2(-360 + i * 240, -285);
            var button = Picture("ui/button-amber", place, new Vector2(220, 90), 1).Owner.Add<LanguageButton>();
            (button.Language, button.Key) = (LocaleSysConsts.Languages[i], Key.Digit1 + i);
            var label = Label(place + new Vector2(0, 4), 30, "fonts/bold", Color.White);
            (label.Value, label.Outline, label.OutlineColor) = (names[i], 0.12f, Color.Parse("#5a3420"));
        }
        if (CommandLine.Value("--language") is { } wanted)
            Localization.Instance.SetLanguage(wanted);
    }

    private static SpriteRenderer Picture(string name, Vector2 place, Vector2 size, int order)
    {
        var picture = new SceneObject(name) { LocalPosition = new Vector3(place, 0) }.Add<SpriteRenderer>();
        (picture.Sprite, picture.Size, picture.Order) = (Assets.Get<Sprite>(name), size, order);
        return picture;
    }

    private static Text Label(Vector2 place, float size, string font, Color color)
    {
        var label = new SceneObject("Text") { LocalPosition = new Vector3(place, 0) }.Add<Text>();
        (label.Font, label.Size, label.Color, label.Order) = (Assets.Get<Font>(font), size, color, 2);
        return label;
    }

    /// <summary>Asks for its text anew each second, and whenever the texts have changed.</summary>
    private sealed class Line : Component
    {
        private int _seconds = -1;

        public string Key { get; set; } = "";

        protected override void OnEnabled() => Localization.Instance.OnLocalizationUpdate += Show;

        protected override void OnDisabled() => Localization.Instance.OnLocalizationUpdate -= Show;

        protected override void OnFrame()
        {
            Localization.Instance.LoadLocalizationIfNeed();
            if (_seconds == (int)Time.Now)
                return;
            _seconds = (int)Time.Now;
            Show();
        }

        private void Show()
        {
            int crystals = 1 + _seconds % 30, coins = 21 + _seconds;
            int time = Key == "page.away" ? 2 * 86400 + _seconds * 86400 : 3725 - _seconds;
            Get<Text>()!.Value = Localization.String(Key,
                "crystals", $"{crystals} {StringFormatter.GetCrystals(crystals)}",
                "coins", $"{coins} {StringFormatter.GetCoins(coins)}",
                "time", StringFormatter.GetFormattedTime(
                    time, Key == "page.away"
                        ? StringFormatter.TimeFormat.VeryCompactLocalizedTimeTwoDays
                        : StringFormatter.TimeFormat.VeryCompactLocalizedTime));
        }
    }

    private sealed class LanguageButton : Component
    {
        public string Language { get; set; } = "";

        public Key Key { get; set; }

        protected override void OnFrame()
        {
            bool isPressed = Input.Steps.Any(step => step.Phase == TouchPhase.Began && IsHit(Camera.Main!.ScreenToWorld(step.Position)));
            if (isPressed || Input.WasPressed(Key))
                Localization.Instance.SetLanguage(Language);
            bool isHeld = Localization.Instance.Language == Language;
            Get<SpriteRenderer>()!.Sprite = Assets.Get<Sprite>(isHeld ? "ui/button-green" : "ui/button-amber");
        }

        private bool IsHit(Vector3 point)
        {
            var away = Vector3.Abs(point - Owner.Position);
            return away is { X: < 110, Y: < 40 };
        }
    }

    /// <summary>The page's texts arrive as an update of the game's own.</summary>
    private sealed class OwnTexts : IConfigsUpdateNameProvider
    {
        public string? GetCurrentConfigsUpdateName() => "page";
    }
}
