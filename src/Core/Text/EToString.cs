/*
 * Bit flags that choose the content of debug text, with helpers that return a new value and leave
 * the given one as it was.
 */
namespace Kernova.Utils;

/// <summary>What the debug text of an object carries.</summary>
[Flags]
public enum EToString
{
    IncludeType = 1,
    IncludeMembers = 2,
    InParenthesis = 4,
    IncludePropertyName = 8,
    IncludeNullValues = 16,
    IncludeEmptyCollections = 32,
    ExpandCollections = 64,
    TextBold = 128,
    /// <summary>
    /// The sum of 1 to 64, so it leaves out TextBold.
    /// </summary>
    AllIn = 127,
}

public static class EToStringExtensions
{
    public static bool Has(this EToString flags, EToString flag) => (flags & flag) == flag;

    /// <summary>
    /// Not the negation of Has for combined flags: when only some of the bits are set, both return
    /// false.
    /// </summary>
    public static bool HasNot(this EToString flags, EToString flag) => (flags & flag) == 0;

    public static EToString Set(this EToString flags, EToString flag) => flags | flag;

    public static EToString Exclude(this EToString flags, EToString flag) => flags & ~flag;
}
