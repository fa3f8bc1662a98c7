using Match3.ECS.Components.State;

namespace Match3.ECS.Systems.BonusTime;

/// <summary>Ends the level a moment after the last explosion.</summary>
public sealed class WaitForBoostersExplodedSystem(Contexts contexts, int gameFinalDelay) : IExecuteSystem
{
    private readonly StateContext _state = contexts.state;
    private readonly ReactionsContext _reactions = contexts.reactions;
    private int _finalDelay = gameFinalDelay;

    public void Execute()
    {
        if (!_state.IsBonusTimePhase(BonusTimePhase.WaitExplosions) || _reactions.IsActive() || _finalDelay-- > 0)
            return;
        _state.ReplaceBonusTime(BonusTimePhase.Complete);
        _state.isGameComplete = true;
    }
}
