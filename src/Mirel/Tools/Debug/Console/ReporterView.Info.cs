using System.Globalization;
using System.Runtime.InteropServices;
using Mirel.Debuggers;

namespace ReporterConsole;

/// <summary>The second page: the console's own settings, and what runs here.</summary>
public sealed partial class ReporterView
{
    private static readonly List<string> Numbers = [];

    private string _secondsText = "";
    private int _seconds = -1;
    private string _memoryText = "";
    private double _memoryAt = double.MinValue;

    private string SecondsText
    {
        get
        {
            if ((int)Math.Round(Time.RealNow) is var now && now != _seconds)
                (_seconds, _secondsText) = (now, $"{now:000}");
            return _secondsText;
        }
    }

    /// <summary>Nobody reads faster than four times a second.</summary>
    private string MemoryText
    {
        get
        {
            if (Time.RealNow - _memoryAt > 0.25)
                (_memoryAt, _memoryText) = (Time.RealNow, $"{_reporter.GcTotalMemory:0.000}");
            return _memoryText;
        }
    }

    /// <summary>Without a new text in each frame.</summary>
    private static string Number(int number)
    {
        const int Known = 1000;
        if (number >= Known)
            return number.ToString(CultureInfo.InvariantCulture);
        while (Numbers.Count <= number)
            Numbers.Add(Numbers.Count.ToString(CultureInfo.InvariantCulture));
        return Numbers[number];
    }

    private void DrawInfo(Gui gui)
    {
        var (settings, styles) = (Settings, Styles);
        var line = new GuiSize(Height: settings.Size);
        using (gui.Area(new Rect(0, 0, Screen.Width, Screen.Height), styles.Back))
        using (gui.Scroll(ref _infoScrollPosition, styles.ScrollBar, styles.ScrollThumb))
        using (gui.Row())
        {
            gui.Space(settings.Size);
            using (gui.Column(null, new GuiSize(Stretch: true)))
            {
                using (gui.Row())
                {
                    if (Button(gui, Images.Back, styles.Bar, styles.ToolbarButton))
                        settings.CurrentView = ReportView.Logs;
                    gui.FlexibleSpace();
                }
                gui.Label("Hide or Show toolbar buttons", styles.Label, line);
                DrawToolbarSwitches(gui);
                settings.Size = Slide("Size = " + settings.Size.ToString("0.0", CultureInfo.InvariantCulture), settings.Size, ReporterSettings.LeastSize, ReporterSettings.MostSize);
                _logsListPercent = Slide("List percent = " + _logsListPercent.ToString("0.##", CultureInfo.InvariantCulture), _logsListPercent, 0.01f, 0.99f);
                settings.Alpha = DrawAlphaSlider("alpha", settings.Alpha);
                settings.NinjaModeAlpha = DrawAlphaSlider("Alpha when ninja", settings.NinjaModeAlpha);
                DrawFacts(gui);
            }
            gui.Space(settings.Size);
        }

        float DrawAlphaSlider(string title, float alpha) => Slide($"{title} = {MathF.Floor(alpha * 256)}", alpha, ReporterSettings.LeastAlpha, 1);

        float Slide(string title, float value, float least, float most)
        {
            gui.Label(title, styles.Label, line);
            return Settings.NinjaMode ? value : gui.Slider(value, least, most, styles.SliderBack, styles.SliderThumb);
        }
    }

    private void DrawToolbarSwitches(Gui gui)
    {
        var settings = Settings;
        using (gui.Row())
        {
            settings.ShowButtonNinja = Switch(gui, settings.ShowButtonNinja, Images.Ninja);
            settings.ShowButtonClearOnNewSceneLoaded = Switch(gui, settings.ShowButtonClearOnNewSceneLoaded, Images.ClearOnNewScene);
            settings.ShowButtonTime = Switch(gui, settings.ShowButtonTime, Images.ShowTime, SecondsText);
            settings.ShowButtonScene = Switch(gui, settings.ShowButtonScene, Images.ShowScene, _reporter.CurrentScene);
            settings.ShowButtonMemory = Switch(gui, settings.ShowButtonMemory, Images.ShowMemory, MemoryText);
            settings.ShowButtonFps = Switch(gui, settings.ShowButtonFps, Images.ShowFps, _reporter.FpsText);
            settings.ShowSearchText = Switch(gui, settings.ShowSearchText, Images.Search, settings.FilterText);
            gui.FlexibleSpace();
        }
    }

    private void DrawFacts(Gui gui)
    {
        Fact(Images.BuildFrom, $"{BuildInfo.GetAgent()};{BuildInfo.GetTime()}");
        Fact(Images.SystemInfo, NativeHelper.GetDeviceModel());
        Fact(Images.SystemInfo, "Desktop", Environment.MachineName);
        string graphicsMemory = Hardware.GraphicsMemory > 0 ? $"{Hardware.GraphicsMemory} mb" : "";
        Fact(Images.GraphicsInfo, Hardware.GraphicsName, graphicsMemory, $"{Game.Current.Window?.LargestTexture}", $"{Screen.Width}x{Screen.Height}");
        Fact(Images.ShowMemory, $"{NativeHelper.GetSystemMemory()} mb");
        Fact(default, $"Mem Usage Of Logs {_reporter.LogsMemUsage:0.000} mb");
        Fact(default, $"Of Samples {_reporter.SampleMemUsage:0.000} mb");
        Fact(default, $"GC Memory {MemoryText} mb");
        Fact(Images.Software, RuntimeInformation.OSDescription);
        Fact(Images.Date, DateTime.Now.ToString(CultureInfo.CurrentCulture), $" - Application Started At {_reporter.LogDate}");
        Fact(Images.ShowTime, SecondsText);
        Fact(Images.ShowFps, _reporter.FpsText);
        Fact(Images.User, SaveFacade.UserInfo.PersonId ?? "");
        Fact(Images.ShowScene, _reporter.CurrentScene);
        Fact(Images.ShowScene, $"Engine Version = {RuntimeInformation.FrameworkDescription}");

        void Fact(in GuiContent icon, params ReadOnlySpan<string> texts)
        {
            using (gui.Row(null, new GuiSize(Height: Settings.Size)))
            {
                if (icon.Icon is null)
                    gui.Space(Settings.Size);
                else
                    gui.Label(icon, Styles.Icon);
                foreach (string text in texts)
                {
                    if (text.Length == 0)
                        continue;
                    gui.Label(text, Styles.Label, new GuiSize(Height: Settings.Size));
                    gui.Space(Settings.Size / 2);
                }
            }
        }
    }
}
