using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using Initialization;
using Mirel.Scripting;

namespace Mirel.Services;

/// <summary>
/// The player's statistics: payments, balances, times and counters that conditions, offers and reports ask for.
/// <code>Stats.Increment(StatParam.buy_all, 1);</code>
/// Every change is told on <see cref="SignalsContext"/>. They can be read at any time, and changed once
/// <see cref="InitStatsCommand"/> has run.
/// </summary>
public static class Stats
{
    private static bool _isReady;

    /// <summary>Times whose changes are told as <see cref="EventEnum.GameTimeSinceParam"/>.</summary>
    public static readonly HashSet<StatParam> TimeSinceParams =
    [
        StatParam.reg_time,
        StatParam.last_act_time,
        StatParam.last_buy_time,
        StatParam.offer_bank_start_time,
        StatParam.offer_bank_finish_time,
        StatParam.offer_sale_start_time,
        StatParam.offer_sale_finish_time,
        StatParam.offer_buff_start_time,
        StatParam.offer_buff_finish_time,
    ];

    public static readonly OrderedDictionary<StatParam, ICalculateParamsStrategy> CalcParams = new()
    {
        [StatParam.s_finishes_per_start_percent] = new RatioStrategy(StatParam.s_finishes, StatParam.s_starts, scale: 100, withoutDivisor: int.MaxValue),
        [StatParam.s_timeouts_per_start_percent] = new RatioStrategy(StatParam.s_timeouts, StatParam.s_starts, scale: 100, withoutDivisor: int.MaxValue),
        [StatParam.ad_views_per_day_percent] = new RatioStrategy(StatParam.ad_views, StatParam.unique_active_days, scale: 100, withoutDivisor: 0),
        [StatParam.avg_payment] = new RatioStrategy(StatParam.payments, StatParam.payment_count, scale: 1, withoutDivisor: 0),
    };

    /// <summary>The statistics are complete and may be saved.</summary>
    public static bool IsInited { get; private set; }

    public static StatDebugTextData StatDebugData { get; } = new();

    public static object? GetParam(StatParam param) =>
        CalcParams.TryGetValue(param, out var strategy) ? strategy.GetValue() : SaveFacade.Stats.GetParam(param.ToString());

    public static object? GetParam(string? name)
    {
        if (!name.IsFilled())
            Log.Error(typeof(Stats), "Get param name is null");
        else if (Find(name) is { } param)
            return GetParam(param);
        else
            Log.Error(typeof(Stats), "Param not found in StatParam enum, param =", name);
        return null;
    }

    public static bool IsExistDataForParam(string? name) => GetParam(name) is not null;

    public static int GetIntParam(StatParam param) => ToInt(GetParam(param));

    public static int GetIntParam(string? name) => ToInt(GetParam(name));

    /// <exception cref="InitializationException">The start hasn't come to the statistics yet.</exception>
    public static void SetParam(StatParam param, object value)
    {
        if (!IsCanChange())
            return;
        SaveFacade.Stats.SetParam(param.ToString(), value);
        Tell(new StatEvent(param, value));
    }

    /// <inheritdoc cref="SetParam"/>
    public static void SetParamToCurrentTime(StatParam param) => SetParam(param, SynchronousDateTime.UtcNowTimeStamp);

    /// <inheritdoc cref="SetParam"/>
    public static void Increment(StatParam param, int amount)
    {
        if (IsCanChange())
            Add(param, amount);
    }

    /// <summary>Counts today, unless that was done already or the game was last left today.</summary>
    /// <inheritdoc cref="SetParam"/>
    public static void TryIncrementUniqueActiveDays()
    {
        if (IsCanChange())
            CountDay();
    }

    /// <summary>What the player still lacks to the level that a condition asks for; empty when nothing.</summary>
    public static string ConvertStatsEventToHumanReadableLocalizedText(TokenActivationEvent? evt)
    {
        if (evt is null || string.IsNullOrEmpty(evt.Item))
        {
            Log.Error(typeof(Stats), evt is null ? "evt == null" : "string.IsNullOrEmpty(evt.Item)");
            return "";
        }
        if (evt.Item != nameof(StatParam.experience_level))
            return "";
        int missing = evt.Value - GetIntParam(StatParam.experience_level);
        int? shown = IntOperator.Get(evt.Operator).Type switch
        {
            OperatorEnum.more when missing > 0 => missing + 1,
            OperatorEnum.moreequal when missing >= 0 => missing,
            _ => null,
        };
        return shown is { } levels
            ? Localization.String("mobile.decor.events.level.moreequal", "v", levels.ToString(CultureInfo.InvariantCulture))
            : "";
    }

    internal static StatParam? Find(string name) => Enum.TryParse(name, out StatParam param) && param.ToString() == name ? param : null;

    /// <summary>From here on they are saved.</summary>
    internal static void Start()
    {
        IsInited = true;
        if (GetParam(StatParam.reg_time) is null)
            SaveFacade.Stats.SetParam(nameof(StatParam.reg_time), GetStartOfFirstQuestLine() ?? SynchronousDateTime.UtcNowTimeStamp);
        CountDay();
        ForgetFuture();
    }

    /// <summary>From here on anybody may change them.</summary>
    internal static void SetReady() => _isReady = true;

    /// <summary>The next save begins: its statistics are not there yet.</summary>
    public static void Reset() => (IsInited, _isReady) = (false, false);

    /// <summary>Nothing that waits for a while after a time waits longer because the clock was set back since the last game.</summary>
    private static void ForgetFuture()
    {
        int now = SynchronousDateTime.UtcNowTimeStamp;
        foreach (var time in TimeSinceParams.Where(time => GetIntParam(time) > now))
            SaveFacade.Stats.SetParam(time.ToString(), now);
    }

    private static int? GetStartOfFirstQuestLine() =>
        StartSettingsConfig.Instance.InitQuestLine is { } first ? SaveFacade.Quests.GetQuestLine(first)?.TimeStarted : null;

    private static bool IsCanChange() =>
        _isReady ? IsInited : throw new InitializationException("Try change Stat but it not Ready. Need call InitStatsCommand before!");

    /// <summary>Whoever quits during a scene may not have the time of it in the save, but has the day.</summary>
    private static void CountDay()
    {
        if (IsToday(GetIntParam(StatParam.last_act_time)) || IsToday(SaveFacade.MiscInfo.CountedDay))
            return;
        SaveFacade.MiscInfo.CountedDay = SynchronousDateTime.UtcNowTimeStamp;
        Add(StatParam.unique_active_days, 1);
    }

    private static bool IsToday(int time) => time.UnixTimeStampToDateTime().Date == SynchronousDateTime.UtcNow.Date;

    private static void Add(StatParam param, int amount)
    {
        SaveFacade.Stats.Increment(param.ToString(), amount);
        Tell(new StatEvent(param, amount));
    }

    private static void Tell(StatEvent change)
    {
        if (!TryConvert(change.Data, out int value, out var error))
        {
            Log.Exception(error, "Can't convert object to int for key =", change.ParamName);
            return;
        }
        var param = change.ParamName;
        SignalsContext.Dispatch(TimeSinceParams.Contains(param) ? EventEnum.GameTimeSinceParam : EventEnum.GameParam, change.Type, value);
        if (CalcParams.ContainsKey(param))
        {
            Log.Error("Stats:: Try change calc game params!");
            return;
        }
        foreach (var (calculated, strategy) in CalcParams)
        {
            if (strategy.IsDependByParam(param))
                SignalsContext.Dispatch(EventEnum.GameParam, calculated.ToString());
        }
        if (StatDebugData.IsInited())
            StatDebugData.UpdateData();
    }

    private static int ToInt(object? value)
    {
        if (!TryConvert(value, out int number, out var error))
        {
            string problem = error switch
            {
                OverflowException => "The {0} value {1} is outside the range of the Int32 type.",
                FormatException => "The {0} value {1} is not in a recognizable format.",
                _ => "No conversion to an Int32 exists for the {0} value {1}.",
            };
            Log.Exception(error, string.Format(CultureInfo.InvariantCulture, problem, value?.GetType().Name, value));
        }
        return number;
    }

    private static bool TryConvert(object? value, out int number, [NotNullWhen(false)] out Exception? error)
    {
        try
        {
            (number, error) = (Convert.ToInt32(value, CultureInfo.InvariantCulture), null);
            return true;
        }
        catch (Exception e) when (e is OverflowException or FormatException or InvalidCastException)
        {
            (number, error) = (0, e);
            return false;
        }
    }
}
