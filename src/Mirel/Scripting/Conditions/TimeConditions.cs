using System.Globalization;
using System.Text;

namespace GameCore.Scripting.Conditions;

/// <summary>Starts, stops or asks an alarm clock of a location. It goes on while the game is closed.</summary>
public sealed class TimerCondition : Operation, ICondition
{
    public const string ACTION_START = "start";
    public const string ACTION_CHECK = "check";
    public const string ACTION_STOP = "stop";

    /// <summary>After the timer's name: the variable with its whole time.</summary>
    private const string Length = ".length";

    [JsonProperty]
    public string? Location { get; private set; }

    [JsonProperty]
    public string? Action { get; private set; }

    protected override bool Holds()
    {
        var times = LocProvider.GetVarsMapForLocaton(Location);
        string name = NameText ?? "", length = name + Length;
        int now = SynchronousDateTime.UtcNowTimeStamp;
        switch (Action)
        {
            case ACTION_START:
                times?[name] = now + Value;
                times?[length] = Value;
                return true;
            case ACTION_STOP:
                times?.Remove(name);
                times?.Remove(length);
                return true;
            case ACTION_CHECK:
                if (times?.TryGetValue(name, out int end) != true)
                    return false;
                // It lasts no longer, even after the clock was set back.
                if (times.TryGetValue(length, out int seconds) && end - now > seconds)
                    times[name] = end = now + seconds;
                return now >= end;
            default:
                throw new NotImplementedException("TimerCondition: unknown action: " + Action);
        }
    }

    protected override string ToStringWithoutParenthesis(EToString flags) => new StringBuilder(base.ToStringWithoutParenthesis(flags))
        .AppendProperty(nameof(Location), Location, flags)
        .AppendProperty(nameof(Action), Action, flags)
        .ToString();
}

/// <summary>A day of the week in UTC, or a Unix time to compare with.</summary>
public sealed class CurrentDateCondition : Operation, ICondition
{
    private static readonly string[] Days = [.. CultureInfo.InvariantCulture.DateTimeFormat.DayNames.Select(static day => day.ToLowerInvariant())];

    /// <summary>"monday" to "sunday".</summary>
    [JsonProperty]
    public string? Day { get; private set; }

    protected override bool Holds() =>
        Day is null ? CheckInt(SynchronousDateTime.UtcNowTimeStamp) : Days[(int)SynchronousDateTime.UtcNow.DayOfWeek] == Day;

    protected override string ToStringWithoutParenthesis(EToString flags) =>
        new StringBuilder(base.ToStringWithoutParenthesis(flags)).AppendProperty(nameof(Day), Day, flags).ToString();
}
