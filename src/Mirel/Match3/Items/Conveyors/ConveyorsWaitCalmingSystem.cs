namespace Match3.ECS.Systems;

/// <summary>After each move the conveyors wait for the board to come to rest.</summary>
public sealed class ConveyorsWaitCalmingSystem(Contexts contexts) : WaitCalmingSystem(contexts, CalmWaiter.Conveyor, InputBlocker.Conveyor)
{
    private readonly Group<BackItemsEntity> _conveyors = contexts.backItems.GetGroup(BackItemsMatcher.Conveyor);

    protected override bool IsNeeded => _conveyors.Count > 0;
}
