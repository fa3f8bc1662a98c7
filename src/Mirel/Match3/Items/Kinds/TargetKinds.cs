using System.Collections.Frozen;
using Kernova.Utils.Cryptography;
using Match3.ECS.Components;

namespace Match3.Elements;

/// <summary>What levels and their display ask a kind that the player can have to collect.</summary>
public interface ITargetKind
{
    Target Target { get; }

    /// <summary>The component that marks those which count.</summary>
    int TargetSlot { get; }

    ItemLayer Layer { get; }

    /// <summary>Each one that is collected flies to its counter; the others are counted at once.</summary>
    bool FliesToCounter { get; }

    M3SoundEnum? CollectSound { get; }

    Sprite? TargetPicture { get; }
}

/// <summary>Finds the kinds that levels can ask for.</summary>
public static class TargetKinds
{
    private const int FirstNamed = 1000;
    private const int NamesMask = 0xFFFFFF;

    private static readonly FrozenDictionary<Target, ITargetKind> Kinds =
        ItemKind.All.Cast<ITargetKind>().Concat(CoverKind.All).Concat(GroundKind.All)
            .Where(static kind => kind.Target != Target.NONE)
            .DistinctBy(static kind => kind.Target)
            .ToFrozenDictionary(static kind => kind.Target);

    /// <summary>A target with a name of its own, as new kinds have it. It is the same in every run.</summary>
    public static Target Named(string name) =>
        (Target)(FirstNamed + (OptimizedCRC32.Compute(System.Text.Encoding.UTF8.GetBytes(name.ToLowerInvariant())) & NamesMask));

    /// <summary>For those who build the game: GEM, or CRATE for CrateKind.</summary>
    public static string NameOf(Target target) =>
        Enum.IsDefined(target) || Find(target) is not { } kind ? $"{target}" : kind.GetType().Name[..^"Kind".Length].ToUpperInvariant();

    public static ITargetKind? Find(Target target) => Kinds.GetValueOrDefault(target);
}
