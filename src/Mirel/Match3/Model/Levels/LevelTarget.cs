/*
 * Describes a goal of a level and reads it from its text setting. The text constructor splits at
 * commas, resolves the kind through ParseTargetType and leaves absent pieces at their defaults.
 * LevelConfig may later replace the amount.
 */
using Match3.Elements;

namespace Match3.Infrastructure;

/// <summary>One thing that the player must collect to win.</summary>
public sealed class LevelTarget
{
    public Target type;
    public int amount;
    /// <summary>The gem's colour; 0 counts every colour.</summary>
    public int colorId;

    public LevelTarget()
    {
    }

    public LevelTarget(Target targetType, int targetAmount, int targetColorId)
    {
        type = targetType;
        amount = targetAmount;
        colorId = targetColorId;
    }

    /// <summary>Reads "gem,25,3": what, how many, which colour.</summary>
    public LevelTarget(string? targetData)
    {
        if (targetData is null)
            throw new InvalidDataException("A level must have both 'target_1' and 'target_2'; one may be empty.");
        var pieces = targetData.Split(',');
        // An empty first piece is a target that isn't used, so it is not logged as an error.
        if (pieces[0].Length > 0)
            type = ParseTargetType(pieces[0]);
        if (pieces.Length > 1)
            amount = LevelText.Number(pieces[1], "target amount");
        if (pieces.Length > 2)
            colorId = LevelText.Number(pieces[2], "target colour");
    }

    public static Target ParseTargetType(string target)
    {
        // TryParse also accepts any number that fits the enum, so IsDefined rejects those without
        // a member. Names that fail here get a second chance in TargetKinds.
        if (Enum.TryParse<Target>(target, ignoreCase: true, out var type) && Enum.IsDefined(type))
            return type;
        if (TargetKinds.Named(target) is var named && TargetKinds.Find(named) is not null)
            return named;
        Log.Error($"Level error: can't parse level target '{target}', reset to 'none'");
        return Target.NONE;
    }
}
