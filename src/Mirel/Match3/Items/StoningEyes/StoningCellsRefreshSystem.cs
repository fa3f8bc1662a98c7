namespace Match3.ECS.Systems;

/// <summary>At the end of each turn open eyes close, and closed ones open.</summary>
public sealed class StoningCellsRefreshSystem(Contexts contexts) : AfterCalmSystem(contexts, CalmWaiter.StoningEye)
{
    private readonly ReactionsContext _reactions = contexts.reactions;
    private readonly InputContext _input = contexts.input;
    private readonly Group<ItemsEntity> _eyes = contexts.items.GetGroup(ItemsMatcher.StoningEye);

    protected override void SafeExecute(List<StateEntity> entities)
    {
        _input.Unblock(InputBlocker.StoningEye);
        foreach (var eye in _eyes)
        {
            bool closes = !eye.hasStunned;
            if (closes)
                eye.AddStunned(1);
            else
                eye.RemoveStunned();
            foreach (var cell in _reactions.GetEntitiesWithStoningCell(eye.stoningEye.Id))
            {
                if (!cell.isDestroyed)
                    cell.isEyeOff = closes;
            }
        }
    }
}
