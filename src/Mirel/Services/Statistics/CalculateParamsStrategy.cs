namespace Mirel.Services;

/// <summary>A statistic that is calculated from others instead of being stored.</summary>
public interface ICalculateParamsStrategy
{
    int GetValue();

    bool IsDependByParam(StatParam param);
}

/// <summary>One statistic divided by another, as a whole number.</summary>
/// <param name="scale">100 for percent.</param>
/// <param name="withoutDivisor">The value while the divisor is 0.</param>
public sealed class RatioStrategy(StatParam dividend, StatParam divisor, int scale, int withoutDivisor) : ICalculateParamsStrategy
{
    public int GetValue()
    {
        int parts = Stats.GetIntParam(divisor);
        return parts == 0 ? withoutDivisor : (int)Math.Round((double)Stats.GetIntParam(dividend) / parts * scale);
    }

    public bool IsDependByParam(StatParam param) => param == dividend || param == divisor;
}
