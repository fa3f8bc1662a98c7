namespace Kernova.Localizations;

/// <summary>Durations and counted things in the words of the current language.</summary>
public static class StringFormatter
{
    private static string _daysShort = "";
    private static string _hoursShort = "";
    private static string _minutesShort = "";
    private static string _secondsShort = "";
    private static string _timeDelimiter = "";
    private static bool _timerLocLoaded;

    /// <summary>Examples for 1 day, 2 hours and 5 seconds in English.</summary>
    public enum TimeFormat
    {
        /// <summary>26:00:05</summary>
        Default = 0,

        /// <summary>01 02:00:05</summary>
        FullTime = 1,

        /// <summary>1d 02h</summary>
        VeryCompactLocalizedTime = 2,

        /// <summary>26:00, and from two days on "2 days".</summary>
        VeryCompactLocalizedTimeTwoDays = 3,

        /// <summary>26h</summary>
        CompactLocalizedNoDaysTime = 4,

        /// <summary>01 d 02 : 00 : 05</summary>
        LocalizedTime = 5,
    }

    public static string GetFormattedTime(int seconds, TimeFormat format)
    {
        LoadTimeLocalizationCache();
        var time = TimeSpan.FromSeconds(seconds);
        var (d, h, m, s) = (time.Days, time.Hours, time.Minutes, time.Seconds);
        int hours = (int)time.TotalHours;
        return format switch
        {
            TimeFormat.FullTime => $"{d:00} {h:00}{_timeDelimiter}{m:00}{_timeDelimiter}{s:00}",
            TimeFormat.VeryCompactLocalizedTime => (d >= 1 ? $"{d}{_daysShort} {h:00}{_hoursShort}"
                : hours >= 1 ? $"{hours}{_hoursShort} {m:00}{_minutesShort}"
                : m >= 1 ? $"{m}{_minutesShort} {s:00}{_secondsShort}"
                : $"{s}{_secondsShort}").Replace(".", ""),
            TimeFormat.VeryCompactLocalizedTimeTwoDays => d >= 2 ? $"{d} {GetDays(d)}"
                : hours >= 1 ? $"{hours:00}:{m:00}"
                : $"{m:00}:{s:00}",
            TimeFormat.CompactLocalizedNoDaysTime => hours >= 1 && m > 0 ? $"{hours}{_hoursShort} {m:00}{_minutesShort}"
                : hours >= 1 ? $"{hours}{_hoursShort}"
                : m >= 1 && s > 0 ? $"{m}{_minutesShort} {s:00}{_secondsShort}"
                : m >= 1 ? $"{m} {_minutesShort}"
                : $"{s} {_secondsShort}",
            TimeFormat.LocalizedTime => d >= 1 ? $"{d:00} {_daysShort} {h:00} {_timeDelimiter} {m:00} {_timeDelimiter} {s:00}"
                : h >= 1 ? $"{h:00} {_timeDelimiter} {m:00} {_timeDelimiter} {s:00}"
                : m >= 1 ? $"{m:00} {_timeDelimiter} {s:00}"
                : $"{s:00}",
            _ => hours >= 1 ? $"{hours:00}{_timeDelimiter}{m:00}{_timeDelimiter}{s:00}" : $"{m:00}{_timeDelimiter}{s:00}",
        };
    }

    public static void LoadTimeLocalizationCache()
    {
        Localization.Instance.LoadLocalizationIfNeed();
        if (_timerLocLoaded)
            return;
        _timerLocLoaded = true;
        _daysShort = Localization.String("custom.189");
        _hoursShort = Localization.String("mobile.format.for.timer.text");
        _minutesShort = Localization.String("custom.79");
        _secondsShort = Localization.String("time.seconds.short");
        _timeDelimiter = Localization.String("time.delimiter");
    }

    /// <summary>The texts have changed: the next duration looks its words up again.</summary>
    public static void UpdateTimeLocalizationCache() => _timerLocLoaded = false;

    /// <summary>The form of a word that goes with a count. Languages with two forms never use the one for few.</summary>
    public static string GetNum(int count, string oneKey, string fewKey, string manyKey)
    {
        long number = long.Abs(count);
        return Localization.String(Localization.Instance.Language switch
        {
            LocaleSysConsts.RU_LANG => (number % 10, number % 100) switch
            {
                (1, not 11) => oneKey,
                (2 or 3 or 4, not (12 or 13 or 14)) => fewKey,
                _ => manyKey,
            },
            LocaleSysConsts.FR_LANG => number <= 1 ? oneKey : manyKey,
            _ => number == 1 ? oneKey : manyKey,
        });
    }

    public static string GetDays(int days) => GetNum(days, "custom.12", "custom.11", "custom.10");

    public static string GetCrystals(int count) => GetNum(count, "custom.1.11", "custom.1.12", "custom.1.13");

    public static string GetCoins(int count) => GetNum(count, "custom.coins.1.11", "custom.coins.1.12", "custom.coins.1.13");

    /// <summary>"Target.Method // type", for logs.</summary>
    public static string GetActionInfo(Delegate? action) => action is null
        ? "(null)"
        : $"{action.Target?.GetType().Name ?? "(null)"}.{action.Method.Name} // {action.GetType().FullName}";
}
