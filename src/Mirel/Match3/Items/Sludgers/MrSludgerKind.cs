using Match3.ECS;
using Match3.ECS.Components.Items;

namespace Match3.Elements;

/// <summary>Leaves sludge behind on its way over the board. A blast stuns it.</summary>
public sealed class MrSludgerKind() : CoverKind(FrontItemsComponentsLookup.MrSludger)
{
    private const int StunnedMoves = 3;

    public override char Sign => 'z';

    public override string Tile => "front_sludger";

    public override bool Explode(FrontItemsEntity cover, DestructionSource exploder, M3Settings settings)
    {
        if (cover is { hasStunned: true, stunned.Value: > 0 })
            return false;
        cover.ReplaceStunned(StunnedMoves);
        return true;
    }

    /// <summary>They are spread over the board when all else lies there.</summary>
    public override void Create(FrontItemsContext covers, IntVector2 cell, ForegroundItemData tile, LevelConfig level)
    {
    }

    public override SceneObject? MakeView(FrontItemsEntity entity, IMatch3ViewFactory views) => views.GetMrSludger();
}
