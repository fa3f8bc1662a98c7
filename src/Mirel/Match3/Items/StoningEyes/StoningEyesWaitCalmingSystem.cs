namespace Match3.ECS.Systems;

/// <summary>After each move the eyes wait for the board to come to rest.</summary>
public sealed class StoningEyesWaitCalmingSystem(Contexts contexts) : WaitCalmingSystem(contexts, CalmWaiter.StoningEye, InputBlocker.StoningEye)
{
    private readonly Group<ItemsEntity> _eyes = contexts.items.GetGroup(ItemsMatcher.StoningEye);

    protected override bool IsNeeded => _eyes.Count > 0;
}
