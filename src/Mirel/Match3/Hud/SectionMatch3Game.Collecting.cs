using Match3.ECS.Listeners;
using Match3.Elements;
using Match3.Windows;
using UI.Drop;

namespace Match3.Hud;

/// <summary>What happens on the board arrives at the counters: mostly it flies there.</summary>
public sealed partial class SectionMatch3Game : ITargetListener, IMovesListener, ICoinCollectedListener
{
    private const float CoinFlight = 1;
    private const float CoinDelayOfColumn = 0.1f;
    private const float CoinSpread = 128;

    /// <summary>Seconds in which coins set off together: one number tells of all of them.</summary>
    private const float CoinsTogether = 0.3f;

    /// <summary>By number of the target: what has been collected and hasn't arrived yet.</summary>
    private readonly Dictionary<int, int> _flying = [];

    private double _lastFlyingItemArriveTime;
    private (int Amount, Rect Room) _departingCoins;

    private static Sprite[] TurningCoin => Configuration.ViewPrefabs.Coin1Rotation;

    public void SubscribeListeners()
    {
        _listenersHolder?.Dispose();
        _listenersHolder = new ListenersHolder(Contexts.sharedInstance.listeners);
        _listenersHolder.Subscribe<IMovesListener>(this);
        _listenersHolder.Subscribe<ITargetListener>(this);
        _listenersHolder.Subscribe<ICoinCollectedListener>(this);
    }

    public void OnMovesChanged(int amount) => _moves.ChangeTo(amount);

    public void OnMoveMade()
    {
    }

    public void OnNoMovesLeft()
    {
    }

    public void OnTargetCollected(int targetIndex, Vector2 itemPosition, IntVector2 size, Target targetType)
    {
        if (FindItem(targetIndex) is not { } item)
            return;
        var kind = TargetKinds.Find(targetType);
        if (kind?.CollectSound is { } sound)
            AudioManager.PlaySound(sound);
        if (kind is { FliesToCounter: false }
            || (targetType == Target.COIN && LevelNeighbours.Bonuses.CollectCoinsAtGametime))
        {
            Arrive(targetIndex, item);
            return;
        }
        _flying[targetIndex] = _flying.GetValueOrDefault(targetIndex) + 1;
        var flight = MakeFlight(itemPosition, size, targetType, item);
        _lastFlyingItemArriveTime = Math.Max(_lastFlyingItemArriveTime, Time.Now + flight.FlyTimeSeconds);
        FlyingItem.Create(flight, () =>
        {
            _flying[targetIndex]--;
            if (this.IsAlive())
                Arrive(targetIndex, item);
        });
    }

    public void OnTargetMissed(int targetIndex) => FindItem(targetIndex)?.ChangeCount(GetArrived(targetIndex));

    /// <summary>Bonus time pays in coins.</summary>
    public void OnCoinCollected(int coinAmount, IntVector2 position)
    {
        if (LevelNeighbours.Bonuses.CollectCoinsAtGametime)
            return;
        var start = BoardPlaces.Of(position);
        TellCoins(coinAmount, start);
        var (sin, cos) = MathF.SinCos(Random.Shared.NextSingle() * MathF.Tau);
        FlyingItem.Create(new FlyingItemConfig
        {
            Layer = Flights,
            Sprite = TurningCoin.FirstOrDefault(),
            SpriteSequence = TurningCoin,
            FlyTimeSeconds = CoinFlight + CoinDelayOfColumn * position.x,
            StartImageSize = Configuration.ViewStyles.DefaultSpriteSize,
            WayPoints = [start, start + new Vector2(cos, sin) * (CoinSpread * MathF.Sqrt(Random.Shared.NextSingle())), _targetCoinsItem.GetDropPosition()!.Value],
        }, () =>
        {
            if (!this.IsAlive())
                return;
            _targetCoinsItem.IncreaseCurrentCount(coinAmount);
            AudioManager.PlaySound(M3SoundEnum.CoinPay);
        });
    }

    /// <summary>From now on coins count.</summary>
    public void ToggleCoinsTarget()
    {
        _objectivesAnimator.Hide();
        _objectiveItems.ForEach(static item => item.Hide());
        _targetCoinsItem.Show(M3Level.GetCoinsRewardAmount(isWin: true));
        // However few moves are left, they are no worry any more.
        _moves.Show(State.moves.Count);
    }

    public void CollectLevelRewardCoins()
    {
        ToggleFading(isOn: true, 0.5f);
        _piggyCoins.Collect(M3Level.GetCoinsRewardAmount(isWin: true), () => ToggleFading(isOn: false, 0.5f));
    }

    /// <summary>A window has come before the number: later coins begin a new one.</summary>
    protected override void OnDisabled() => _departingCoins = default;

    private void TellCoins(int amount, Vector2 place)
    {
        if (_departingCoins.Amount == 0)
        {
            _departingCoins.Room = Rect.FromCorners(place, place);
            StartRoutine(Tell());
        }
        var room = _departingCoins.Room;
        _departingCoins = (_departingCoins.Amount + amount, Rect.FromCorners(Vector2.Min(room.Min, place), Vector2.Max(room.Max, place)));

        IEnumerator<Wait> Tell()
        {
            yield return Wait.Seconds(CoinsTogether);
            var (start, end) = (_departingCoins.Room.Center, _targetCoinsItem.GetDropPosition()!.Value);
            DropHelper.FlyCount(_departingCoins.Amount, [start, start + new Vector2(0, CoinSpread), end], _targetCoinsItem);
            _departingCoins = default;
        }
    }

    private FlyingItemConfig MakeFlight(Vector2 cell, IntVector2 size, Target type, ObjectiveItem item)
    {
        var habits = Configuration.ViewHabits.targetDlyParams;
        var (start, end) = (BoardPlaces.Of(cell), item.IconPlace);
        var way = start - end;
        var imageSize = Configuration.ViewStyles.DefaultSpriteSize * new Vector2(size.x, size.y);
        float delay = habits.RowDelay * cell.X + habits.ColumnDelay * cell.Y;
        bool turns = type is Target.BOOK or Target.MASK or Target.SPIRIT;
        return new FlyingItemConfig
        {
            Layer = Flights,
            Sprite = type == Target.MASK ? Configuration.ViewPrefabs.GetMaskSprite(size) : item.TargetSprite,
            SpriteSequence = type == Target.COIN ? TurningCoin : null,
            StartImageSize = imageSize,
            ScaleAnimationUsed = true,
            ScaleCurve = habits.ScaleCurve,
            MovingSpeedCurve = habits.MovingSpeedCurve,
            RotationAnimationUsed = turns,
            TurnBy90DegreesOnStart = turns && imageSize.X > imageSize.Y,
            IsLotusFly = type == Target.LOTUS,
            FlyTimeSeconds = (type == Target.LOTUS ? habits.LotusFlyTime : habits.BaseFlyTime) + delay,
            WayPoints = [start, end + way * habits.CurveStartControlPoint, end + way * habits.CurveEndControlPoint, end],
        };
    }

    private static int GetCollected(int targetIndex)
    {
        foreach (var target in State.GetGroup(StateMatcher.Target))
        {
            if (target.target.OrderId == targetIndex)
                return target.counter.Value;
        }
        return 0;
    }

    private ObjectiveItem? FindItem(int targetIndex) => _objectiveItems.ElementAtOrDefault(targetIndex) is { Owner.Active: true } item ? item : null;

    private int GetArrived(int targetIndex) => GetCollected(targetIndex) - _flying.GetValueOrDefault(targetIndex);

    private void Arrive(int targetIndex, ObjectiveItem item)
    {
        item.ChangeCount(GetArrived(targetIndex));
        AudioManager.PlaySound(M3SoundEnum.CollectTarget);
    }

    private void ShowCounts()
    {
        for (int i = 0; i < _objectiveItems.Count; i++)
            _objectiveItems[i].SetCurrentCount(GetArrived(i));
    }
}
