using System.Text;

namespace GameCore.Scripting;

internal static class Descriptions
{
    /// <summary>What an error report tells of a node or case. Its values may be what is wrong with it.</summary>
    public static string Describe(ToStringWithFlags operation)
    {
        try
        {
            return operation.ToString(EToString.AllIn.Exclude(EToString.IncludeNullValues));
        }
        catch (Exception e)
        {
            return $"{operation.GetType().Name}, {e.Message}";
        }
    }

    /// <summary>Only what is set.</summary>
    public static StringBuilder AppendFlag(this StringBuilder text, string name, bool value, EToString flags) =>
        value ? text.AppendProperty(name, value, flags) : text;

    /// <inheritdoc cref="AppendFlag"/>
    public static StringBuilder AppendIfAny(this StringBuilder text, string name, object? value, EToString flags) =>
        value is null ? text : text.AppendProperty(name, value, flags);
}
