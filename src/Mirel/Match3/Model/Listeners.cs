using Match3.ECS.Components.Reactions;

namespace Match3.ECS.Components.Listeners
{
    /// <summary>Something outside the board that hears of its events.</summary>
    public interface IListener;

    /// <summary>Registers a listener: one entity with one such component for each.</summary>
    public interface IListenerComponent<TTarget> : IComponent
    {
        TTarget Target { get; set; }
    }
}

namespace Match3.ECS.Listeners
{
    using Match3.ECS.Components.Listeners;

    public interface IBonusTimeListener : IListener
    {
        void OnBonusTimeStarted();
    }

    public interface IBonusTimeSpendingMovesListener : IListener
    {
        void OnBonusTimeSpendingMovesStarted();
    }

    public interface ICheckMovesListener : IListener
    {
        void MovesCheckStateChanged(MoveCheckState state);
    }

    public interface ICoinCollectedListener : IListener
    {
        void OnCoinCollected(int coinAmount, IntVector2 position);
    }

    public interface IDevToolUsedListener : IListener
    {
        void OnDevToolUsed(IntVector2 position, DevBoardAction act);
    }

    public interface IGameCompleteListener : IListener
    {
        void OnGameComplete(bool isWin);
    }

    public interface IInGameBoosterPreparedListener : IListener
    {
        /// <param name="delay">How many seconds the booster flies to its cell.</param>
        void OnInGameBoosterPrepared(BoosterType booster, IntVector2 destination, float delay);

        void OnInGameBoosterPrepareFailed(BoosterType booster, float delay);
    }

    public interface IMovesListener : IListener
    {
        void OnMovesChanged(int amount);

        void OnMoveMade();

        void OnNoMovesLeft();
    }

    public interface ITargetListener : IListener
    {
        /// <param name="size">The size of the item's picture, in cells.</param>
        void OnTargetCollected(int targetIndex, Vector2 itemPosition, IntVector2 size, Target targetType);

        void OnTargetMissed(int targetIndex);
    }

    public interface IWandUsedListener : IListener
    {
        void OnWandUsed(IntVector2 position);
    }
}
