namespace Mirel.Location.Drawables;

/// <summary>Which of a figure's animations serves, and how it is turned.</summary>
public sealed record AnimSpicifics(string Name, bool FlipX, bool FlipY)
{
    public override string ToString() => $"{{{Name} ({FlipX}, {FlipY})}}";
}

/// <summary>
/// Finds animations by names such as "walk_right_up". A name without "right" looks to the left, one without "up" down; a
/// direction that has no animation of its own shows another one mirrored.
/// </summary>
public sealed class AnimationsNamesCollection(IEnumerable<string> names)
{
    private readonly string[] _names = [.. names];
    private readonly Dictionary<(CharacterAnimation, DirectionEnum), AnimSpicifics?> _found = [];

    /// <summary>Null when the figure has no such animation.</summary>
    public AnimSpicifics? GetStateNameForAnimation(CharacterAnimation animation, DirectionEnum direction)
    {
        if (!_found.TryGetValue((animation, direction), out var found))
            _found[(animation, direction)] = found = Find(animation, direction);
        return found;
    }

    private AnimSpicifics? Find(CharacterAnimation animation, DirectionEnum direction)
    {
        string role = animation.ToString();
        string[] fitting = [.. _names.Where(name => name.StartsWith(role, StringComparison.Ordinal))];
        if (fitting.Length == 0)
            return null;
        bool isRight = direction is DirectionEnum.UpperRight or DirectionEnum.LowerRight;
        bool isUp = direction is DirectionEnum.UpperLeft or DirectionEnum.UpperRight;
        (fitting, bool flipX) = Prefer(fitting, "left", "right", isRight);
        (fitting, bool flipY) = Prefer(fitting, "down", "up", isUp);
        return new AnimSpicifics(fitting[0], flipX, flipY);
    }

    /// <summary>Names of the wanted side, or those of the other one, mirrored. Names that tell no side belong to the usual one.</summary>
    private static (string[] Names, bool IsMirrored) Prefer(string[] names, string usual, string special, bool wantsSpecial)
    {
        string[] specials = [.. names.Where(name => name.Contains(special))];
        string[] usuals = [.. names.Where(name => name.Contains(usual)), .. names.Where(name => !name.Contains(special))];
        var (preferred, other) = wantsSpecial ? (specials, usuals) : (usuals, specials);
        return preferred.Length > 0 ? (preferred, false) : (other, true);
    }
}
