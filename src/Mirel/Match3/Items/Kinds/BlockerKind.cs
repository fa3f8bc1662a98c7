using System.Collections.Immutable;
using Match3.ECS;
using Match3.ECS.Components;
using Match3.ECS.Components.Items;

namespace Match3.Elements;

/// <summary>The usual blocker: each blast in its cell and each match beside it costs a life, and with the last one it frees its item.</summary>
public abstract class BlockerKind(int slot) : CoverKind(slot)
{
    public override bool CoversItem => true;

    public override bool IsWornDownByHits => true;

    public override bool IsFrogTarget => true;

    public override bool IsShell => true;

    public override bool CanCover(FrontItemsEntity cover) => cover is { hasLives: true, lives.Value: > 0 };

    public override bool Explode(FrontItemsEntity cover, DestructionSource exploder, M3Settings settings)
    {
        cover.TakeHit(exploder);
        return true;
    }

    public override void ExplodeBeside(FrontItemsEntity cover, DestructionSource exploder, M3Settings settings) => cover.TakeHit(exploder);

    public override void MatchBeside(FrontItemsEntity cover, int hits, M3Settings settings) => cover.DecreaseLives(hits);
}
