/*
 * Compares values of the game with those from a config by an operator that the config names.
 * Callers take an operator from Get, which keeps one object per name, and the constructor turns
 * the name into a Type once. CheckValue then picks the comparison by Type, while CheckRange takes
 * two bounds and doesn't look at Type. An operator that doesn't suit the kind of value is logged
 * and answers false.
 */
namespace Mirel.Scripting;

/// <summary>How a value of the game is compared with one from a config, which writes the member's name.</summary>
public enum OperatorEnum
{
    /// <summary>
    /// Names are matched letter by letter with what configs write, so renaming a member breaks the
    /// configs that use it.
    /// </summary>
    none = 0,
    equal = 1,
    equals = 2,
    notequal = 3,
    moreequal = 4,
    lessequal = 5,
    more = 6,
    less = 7,
    /// <summary>
    /// Needs two bounds, so CheckValue answers false without logging and CheckRange does the work.
    /// </summary>
    inrange = 8,
    /// <summary>
    /// For strings only; letter case matters. An IntOperator refuses it.
    /// </summary>
    contains = 9,
}

public interface IOperator<T>
{
    bool CheckValue(T gameValue, T checkedValue);

    bool CheckRange(T gameValue, T bottom, T top);
}

public abstract class AbstractOperator<T> : IOperator<T>
{
    /// <param name="name">Empty for <see cref="OperatorEnum.none"/>.</param>
    protected AbstractOperator(string? name)
    {
        if (!name.IsFilled())
            return;
        // TryParse also takes numbers: "5" would become lessequal. Comparing the name again
        // rejects that. An unknown name leaves Type at none, so the operator then acts as if none
        // were given.
        if (Enum.TryParse(name, out OperatorEnum type) && Enum.GetName(type) == name)
            Type = type;
        else
            Log.Error("Recieved operator type not found in OperatorEnum, type =", name);
    }

    public OperatorEnum Type { get; }

    public abstract bool CheckValue(T gameValue, T checkedValue);

    /// <summary>
    /// The answer for kinds of values without an order, such as strings; IntOperator overrides it.
    /// </summary>
    public virtual bool CheckRange(T gameValue, T bottom, T top)
    {
        Log.Error(this, "NotImplemented method CheckRange");
        return false;
    }

    protected bool RefuseOperator()
    {
        Log.Error(this, "Not implemented operator " + Type);
        return false;
    }
}

public sealed class IntOperator : AbstractOperator<int>
{
    public static readonly IntOperator None = new(null);

    private static readonly Dictionary<string, IntOperator> Cache = [];

    private IntOperator(string? name) : base(name)
    {
    }

    public static IntOperator Get(string? name)
    {
        if (!name.IsFilled())
            return None;
        // An unknown name is kept as well, so its error is logged once and not at every check.
        if (!Cache.TryGetValue(name, out var known))
            Cache[name] = known = new IntOperator(name);
        return known;
    }

    /// <summary>Without an operator: whether there is any, if the checked value asks for nothing else.</summary>
    public override bool CheckValue(int gameValue, int checkedValue) => Type switch
    {
        OperatorEnum.none => checkedValue == 0 && gameValue > 0,
        OperatorEnum.equal or OperatorEnum.equals => gameValue == checkedValue,
        OperatorEnum.notequal => gameValue != checkedValue,
        OperatorEnum.moreequal => gameValue >= checkedValue,
        OperatorEnum.lessequal => gameValue <= checkedValue,
        OperatorEnum.more => gameValue > checkedValue,
        OperatorEnum.less => gameValue < checkedValue,
        OperatorEnum.inrange => false,
        _ => RefuseOperator(),
    };

    /// <summary>
    /// Both bounds belong to the range: 3 to 5 takes 3 and 5 but not 6, and 4 to 4 takes only 4.
    /// Bounds in the wrong order are logged and match nothing.
    /// </summary>
    public override bool CheckRange(int gameValue, int bottom, int top)
    {
        if (top >= bottom)
            return gameValue >= bottom && gameValue <= top;
        Log.Error(this, $"Wrong range bottom {bottom} more then top {top}");
        return false;
    }
}

/// <summary>
/// Equality minds letter case. Operators that need an order, such as more or less, are refused with
/// an error.
/// </summary>
public sealed class StringOperator : AbstractOperator<string?>
{
    public static readonly StringOperator None = new(null);

    private static readonly Dictionary<string, StringOperator> Cache = [];

    private StringOperator(string? name) : base(name)
    {
    }

    public static StringOperator Get(string? name)
    {
        if (!name.IsFilled())
            return None;
        if (!Cache.TryGetValue(name, out var known))
            Cache[name] = known = new StringOperator(name);
        return known;
    }

    /// <inheritdoc cref="IntOperator.CheckValue"/>
    public override bool CheckValue(string? gameValue, string? checkedValue) => Type switch
    {
        OperatorEnum.none => !checkedValue.IsFilled() && gameValue.IsFilled(),
        OperatorEnum.equal or OperatorEnum.equals => gameValue == checkedValue,
        OperatorEnum.notequal => gameValue != checkedValue,
        OperatorEnum.contains => gameValue is not null && checkedValue is not null && gameValue.Contains(checkedValue),
        OperatorEnum.inrange => false,
        _ => RefuseOperator(),
    };
}
