namespace ReporterConsole;

public enum ReportView
{
    None = 0,
    Logs = 1,
    Info = 2,
}

/// <summary>How the console was left. It finds itself so at the next start.</summary>
public sealed class ReporterSettings
{
    public const float LeastSize = 16;
    public const float MostSize = 64;
    public const float LeastAlpha = 0.01f;

    private const string Keys = "Reporter_";

    public ReportView CurrentView { get; set; } = ReportView.Logs;

    public bool Show { get; set; }

    public bool NinjaMode { get; set; }

    /// <summary>Equal messages take one row.</summary>
    public bool Collapse { get; set; }

    public bool ClearOnNewSceneLoaded { get; set; }

    public bool ShowTime { get; set; }

    public bool ShowScene { get; set; }

    public bool ShowMemory { get; set; }

    public bool ShowFps { get; set; }

    public bool ShowInfos { get; set; } = true;

    public bool ShowWarnings { get; set; } = true;

    public bool ShowErrors { get; set; } = true;

    /// <summary>Null while the search is closed.</summary>
    public string? FilterText { get; set; } = "";

    /// <summary>Height of a row in pixels; everything is measured in it.</summary>
    public float Size { get; set; } = 32;

    public bool ShowButtonNinja { get; set; }

    public bool ShowButtonClearOnNewSceneLoaded { get; set; } = true;

    public bool ShowButtonTime { get; set; }

    public bool ShowButtonScene { get; set; } = true;

    public bool ShowButtonMemory { get; set; }

    public bool ShowButtonFps { get; set; }

    public bool ShowSearchText { get; set; } = true;

    public float Alpha { get; set; } = 1;

    public float NinjaModeAlpha { get; set; } = 1;

    public static ReporterSettings Load()
    {
        var none = new ReporterSettings();
        return new ReporterSettings
        {
            CurrentView = (ReportView)Preferences.GetInt(Keys + "currentView", (int)none.CurrentView),
            Show = Is("show", none.Show),
            NinjaMode = Is("ninjaMode", none.NinjaMode),
            Collapse = Is("collapse", none.Collapse),
            ClearOnNewSceneLoaded = Is("clearOnNewSceneLoaded", none.ClearOnNewSceneLoaded),
            ShowTime = Is("showTime", none.ShowTime),
            ShowScene = Is("showScene", none.ShowScene),
            ShowMemory = Is("showMemory", none.ShowMemory),
            ShowFps = Is("showFps", none.ShowFps),
            ShowInfos = Is("showLog", none.ShowInfos),
            ShowWarnings = Is("showWarning", none.ShowWarnings),
            ShowErrors = Is("showError", none.ShowErrors),
            FilterText = Preferences.GetText(Keys + "filterText"),
            Size = Math.Clamp(Preferences.GetFloat(Keys + "size", none.Size), LeastSize, MostSize),
            ShowButtonNinja = Is("showButtonNinja", none.ShowButtonNinja),
            ShowButtonClearOnNewSceneLoaded = Is("showClearOnNewSceneLoadedButton", none.ShowButtonClearOnNewSceneLoaded),
            ShowButtonTime = Is("showTimeButton", none.ShowButtonTime),
            ShowButtonScene = Is("showSceneButton", none.ShowButtonScene),
            ShowButtonMemory = Is("showMemButton", none.ShowButtonMemory),
            ShowButtonFps = Is("showFpsButton", none.ShowButtonFps),
            ShowSearchText = Is("showSearchText", none.ShowSearchText),
            Alpha = Preferences.GetFloat(Keys + "Alpha", none.Alpha),
            NinjaModeAlpha = Preferences.GetFloat(Keys + "NinjaModeAlpha", none.NinjaModeAlpha),
        };

        static bool Is(string key, bool otherwise) => Preferences.GetInt(Keys + key, otherwise ? 1 : 0) == 1;
    }

    public void Save()
    {
        Preferences.Set(Keys + "currentView", (int)CurrentView);
        Keep("show", Show);
        Keep("ninjaMode", NinjaMode);
        Keep("collapse", Collapse);
        Keep("clearOnNewSceneLoaded", ClearOnNewSceneLoaded);
        Keep("showTime", ShowTime);
        Keep("showScene", ShowScene);
        Keep("showMemory", ShowMemory);
        Keep("showFps", ShowFps);
        Keep("showLog", ShowInfos);
        Keep("showWarning", ShowWarnings);
        Keep("showError", ShowErrors);
        Preferences.Set(Keys + "filterText", FilterText ?? "");
        Preferences.Set(Keys + "size", Size);
        Keep("showButtonNinja", ShowButtonNinja);
        Keep("showClearOnNewSceneLoadedButton", ShowButtonClearOnNewSceneLoaded);
        Keep("showTimeButton", ShowButtonTime);
        Keep("showSceneButton", ShowButtonScene);
        Keep("showMemButton", ShowButtonMemory);
        Keep("showFpsButton", ShowButtonFps);
        Keep("showSearchText", ShowSearchText);
        Preferences.Set(Keys + "Alpha", Alpha);
        Preferences.Set(Keys + "NinjaModeAlpha", NinjaModeAlpha);
        Preferences.Save();

        static void Keep(string key, bool value) => Preferences.Set(Keys + key, value ? 1 : 0);
    }
}
