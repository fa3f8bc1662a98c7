using Mirel.Scripting;

namespace Events;

/// <summary>Compares one of the player's statistics, named by the item.</summary>
public class GameParamChangeEventStrategy : IChangeActivationEventStrategy
{
    public virtual bool ChangeEvent(TokenActivationEvent evt, GameSignalEvent? signalEvt)
    {
        var comparison = IntOperator.Get(evt.Operator);
        return comparison.Type switch
        {
            OperatorEnum.none => false,
            OperatorEnum.inrange => comparison.CheckRange(GetGameValue(evt), GetCheckedValue(evt), GetCheckedEndValue(evt)),
            _ => comparison.CheckValue(GetGameValue(evt), GetCheckedValue(evt)),
        };
    }

    protected virtual int GetGameValue(TokenActivationEvent evt) => EventNeighbours.Statistics.GetIntParam(evt.Item);

    protected virtual int GetCheckedValue(TokenActivationEvent evt) => evt.Value;

    protected virtual int GetCheckedEndValue(TokenActivationEvent evt) => evt.EndValue;
}

/// <summary>Compares a moment from the statistics, or the present one, with a moment in Unix seconds.</summary>
public sealed class GameTimeParamChangeEventStrategy : GameParamChangeEventStrategy
{
    private const string Now = "unix_time";

    public override bool ChangeEvent(TokenActivationEvent evt, GameSignalEvent? signalEvt) => HasMoment(evt) && base.ChangeEvent(evt, signalEvt);

    /// <summary>The present moment is always there, though no statistic keeps it.</summary>
    public static bool HasMoment(TokenActivationEvent evt) => evt.Item == Now || EventNeighbours.Statistics.IsExistDataForParam(evt.Item);

    protected override int GetGameValue(TokenActivationEvent evt) => evt.Item == Now ? SynchronousDateTime.UtcNowTimeStamp : base.GetGameValue(evt);
}

/// <summary>Compares the time that has passed since a moment from the statistics, in seconds.</summary>
public sealed class GameTimeSinceParamChangeEventStrategy : GameParamChangeEventStrategy
{
    public override bool ChangeEvent(TokenActivationEvent evt, GameSignalEvent? signalEvt) =>
        EventNeighbours.Statistics.IsExistDataForParam(evt.Item) && base.ChangeEvent(evt, signalEvt);

    /// <summary>The moment so many seconds after the one that the leaf is about.</summary>
    public static int GetMomentAfter(TokenActivationEvent evt, int seconds) =>
        (int)long.Clamp((long)EventNeighbours.Statistics.GetIntParam(evt.Item) + seconds, int.MinValue, int.MaxValue);

    protected override int GetGameValue(TokenActivationEvent evt) => SynchronousDateTime.UtcNowTimeStamp;

    protected override int GetCheckedValue(TokenActivationEvent evt) => GetMomentAfter(evt, evt.Value);

    protected override int GetCheckedEndValue(TokenActivationEvent evt) => GetMomentAfter(evt, evt.EndValue);
}
