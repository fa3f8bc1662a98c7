/*
 * Counts down the stun of each stunned sludger after a move, and removes it one move after it has
 * reached zero.
 */
namespace Match3.ECS.Systems;

/// <summary>A stun wears off with the player's moves.</summary>
public sealed class MrSludgerRecoverFromStunSystem(Contexts contexts) : AfterMoveSystem(contexts)
{
    private readonly Group<FrontItemsEntity> _stunned = contexts.frontItems
        .GetGroup(FrontItemsMatcher.AllOf(FrontItemsMatcher.MrSludger, FrontItemsMatcher.Stunned));

    protected override void SafeExecute(List<StateEntity> entities)
    {
        foreach (var sludger in _stunned)
        {
            // A stun of 3 goes 2, 1, 0 and is then removed.
            if (sludger.stunned.Value < 1)
                sludger.RemoveStunned();
            else
                sludger.ReplaceStunned(sludger.stunned.Value - 1);
        }
    }
}
