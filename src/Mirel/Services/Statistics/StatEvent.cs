namespace Mirel.Services;

/// <summary>A statistic has changed: to this value, or by this amount.</summary>
public sealed class StatEvent(StatParam paramName, object data) : GameEvent(paramName.ToString(), data)
{
    public StatParam ParamName { get; } = paramName;
}
