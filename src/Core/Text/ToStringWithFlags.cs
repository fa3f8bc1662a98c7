/*
 * Lets objects print themselves under flags: the plain ToString passes DefaultToStringFlags to the
 * flagged overload, which takes the body from ToStringWithoutParenthesis and adds braces when
 * InParenthesis is set.
 */
namespace Kernova.Utils;

public interface IToStringWithFlags
{
    string ToString(EToString flags);
}

/// <summary>An object that prints itself into logs: type name, then what subclasses append to <see cref="ToStringWithoutParenthesis"/>.</summary>
public abstract class ToStringWithFlags : IToStringWithFlags
{
    protected virtual EToString DefaultToStringFlags => EToString.InParenthesis;

    public override string ToString() => ToString(DefaultToStringFlags);

    public virtual string ToString(EToString flags) =>
        WithOptionalParenthesis(ToStringWithoutParenthesis(flags), flags.Has(EToString.InParenthesis));

    public static string WithOptionalParenthesis(string str, bool inParenthesis) => inParenthesis ? "{" + str + "}" : str;

    /// <summary>
    /// The default flags lack IncludeType, so without overrides an object prints as "{}".
    /// </summary>
    protected virtual string ToStringWithoutParenthesis(EToString flags) =>
        flags.Has(EToString.IncludeType) ? GetType().Name : "";
}
