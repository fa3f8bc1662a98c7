using Match3.ECS.Listeners;

namespace Match3.ECS.Components.Listeners;

[Listeners]
public sealed class BonusTimeListenerComponent : IListenerComponent<IBonusTimeListener>
{
    public IBonusTimeListener Target { get; set; }
}

[Listeners]
public sealed class BonusTimeSpendingMovesListenerComponent : IListenerComponent<IBonusTimeSpendingMovesListener>
{
    public IBonusTimeSpendingMovesListener Target { get; set; }
}

[Listeners]
public sealed class CheckMovesListenerComponent : IListenerComponent<ICheckMovesListener>
{
    public ICheckMovesListener Target { get; set; }
}

[Listeners]
public sealed class CoinCollectedListenerComponent : IListenerComponent<ICoinCollectedListener>
{
    public ICoinCollectedListener Target { get; set; }
}

[Listeners]
public sealed class DevToolUsedListenerComponent : IListenerComponent<IDevToolUsedListener>
{
    public IDevToolUsedListener Target { get; set; }
}

[Listeners]
public sealed class GameCompleteListenerComponent : IListenerComponent<IGameCompleteListener>
{
    public IGameCompleteListener Target { get; set; }
}

[Listeners]
public sealed class InGameBoosterPreparedListenerComponent : IListenerComponent<IInGameBoosterPreparedListener>
{
    public IInGameBoosterPreparedListener Target { get; set; }
}

[Listeners]
public sealed class MovesListenerComponent : IListenerComponent<IMovesListener>
{
    public IMovesListener Target { get; set; }
}

[Listeners]
public sealed class TargetListenerComponent : IListenerComponent<ITargetListener>
{
    public ITargetListener Target { get; set; }
}

[Listeners]
public sealed class WandUsedListenerComponent : IListenerComponent<IWandUsedListener>
{
    public IWandUsedListener Target { get; set; }
}
