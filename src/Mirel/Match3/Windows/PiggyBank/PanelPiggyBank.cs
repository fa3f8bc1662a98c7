using Match3.Hud;
using UI;
using UI.Drop;

namespace Match3.Windows;

/// <summary>
/// A pig that holds coins. During a level they fly into it; after the win it bursts, and they fly on to the player's crystals.
/// What it shows has been credited elsewhere.
/// </summary>
public sealed class PanelPiggyBank : Component, IWonResourcePanel
{
    private const string ANIM_RECEIVE_COIN = "collect_coin";
    private const string ANIM_IDLE = "idle";
    private const string ANIM_LEVEL_START = "level_start";
    private const string ANIM_EXPLODE = "final_explode";
    private const int COIN_DECREMENT = 6;
    private const int FLYING_COINS_COUNT = 7;

    private const int BurstParticles = 40;
    private const float ExplosionTime = 0.4f;
    private const float CountStep = 0.01f;
    private const int FadeFrom = 11;
    private const float CoinInterval = 0.05f;
    private const float CoinsRest = 0.3f;
    private const float ReceiveRest = 0.3f;
    private const float CounterShowTime = 2.5f;
    private const int FirstCoinPicture = 4;

    private static readonly Curve FallingIn = new(new(0, 1), new(0.5f, 1), new(1, 0.5f));
    private static readonly Curve LeapingOut = new(new(0, 0.5f), new(0.5f, 1), new(1, 1));
    private static readonly Curve LeapAndRest = new(new(0, 0, -1.5708f, 1.5708f), new(0.3f, 1, 3.1416f, 0), new(1, 1));
    private static readonly Curve Departure = new(new(0, 0, 0, 1.5f), new(1, 1));

    [Authored] private Skeleton _pigSkeleton;
    [Authored] private Text _collectedCoinsText;

    /// <summary>Where coins go in; the pig itself without one.</summary>
    [Authored] private SceneObject? _dropTarget;

    /// <summary>Hears "FadeOut" when the last coins leave, and starts anew for each level.</summary>
    [Authored] private StateAnimator _hideAnimator;

    [Authored] private Particles? _explosion;
    [Authored] private string _collectedCoinsPrefix = "";

    private bool _isPanelVisible;
    private bool _isCoinReceivingAnimating;

    /// <summary>Coins still in the air when the pig is emptied don't count for what it gathers next.</summary>
    private int _gathering;

    private int _landedCoins;

    /// <summary>With those that are on their way.</summary>
    public int CoinsAmount { get; private set; }

    private static Sprite[] CoinPictures => Configuration.ViewPrefabs.Coin1Rotation;

    private Vector2 PigPlace => _pigSkeleton.Owner.Position.AsVector2();

    public void SetActive(bool active) => Owner.Active = active;

    /// <param name="initialCoinsAmount">Below 0 for a pig that waits for its first coin.</param>
    public void Initialize(int initialCoinsAmount)
    {
        _hideAnimator.Reset();
        _isPanelVisible = _isCoinReceivingAnimating = false;
        _pigSkeleton.Alpha = 0;
        SetCoins(Math.Max(0, initialCoinsAmount));
    }

    public void ResetCoins()
    {
        _gathering++;
        SetCoins(0);
    }

    /// <summary>The number on the pig counts them when they have landed. Under a window over the level they wait.</summary>
    public void AddCoins(int amount, Vector3 flyStartPosition)
    {
        CoinsAmount += amount;
        SetPanelVisibleAnimated(true);
        AudioManager.PlaySound(SoundEnum.Buy);
        var (start, end) = (flyStartPosition.AsVector2(), GetDropPosition().AsVector2());
        int gathering = _gathering;
        FlyingItem.Create(
            new FlyingItemConfig
            {
                Layer = SectionMatch3Game.Instance?.Flights,
                SpriteSequence = CoinPictures,
                Sprite = CoinPictures.FirstOrDefault(),
                ScaleAnimationUsed = true,
                ScaleCurve = FallingIn,
                WayPoints = [start, start + RandomInCircle() * 128, end + Vector2.UnitY * Random.Shared.Next(300, 600), end],
            },
            () =>
            {
                if (gathering == _gathering)
                    Receive(amount);
            });
    }

    public void SetPanelVisibleAnimated(bool isVisible)
    {
        if (isVisible == _isPanelVisible)
            return;
        _isPanelVisible = isVisible;
        _pigSkeleton.Completed -= OnPigCompleted;
        if (!isVisible)
            return;
        _pigSkeleton.Completed += OnPigCompleted;
        Loom.CallInNextFrame(() => _pigSkeleton.Alive()?.Alpha = 1);
        _pigSkeleton.Play(ANIM_LEVEL_START, loop: false);
    }

    public Vector3 GetDropPosition() => (_dropTarget.Alive() ?? _pigSkeleton.Owner).Position;

    public IEnumerator<Wait> SubtractResource()
    {
        _pigSkeleton.Completed -= OnPigCompleted;
        _pigSkeleton.Play(ANIM_EXPLODE, loop: false);
        yield return Wait.RealSeconds(ExplosionTime);
        _explosion.Alive()?.Emit(BurstParticles);
        Game.Current.Routines.Start(CountDown());
        yield return new WaitForCallback(whenLanded => Game.Current.Routines.Start(GiveCoins(whenLanded)));
    }

    private static Vector2 RandomInCircle()
    {
        var (sin, cos) = MathF.SinCos(Random.Shared.NextSingle() * MathF.Tau);
        return new Vector2(cos, sin) * MathF.Sqrt(Random.Shared.NextSingle());
    }

    private static FlyingItem LetOut(Vector2 pig) => FlyingItem.Create(new FlyingItemConfig
    {
        SpriteSequence = CoinPictures,
        Sprite = CoinPictures.ElementAtOrDefault(FirstCoinPicture),
        FlyTimeSeconds = 1.5f,
        KeepAlive = true,
        ScaleAnimationUsed = true,
        ScaleCurve = LeapingOut,
        MovingSpeedCurve = LeapAndRest,
        WayPoints = [pig, pig + Vector2.UnitY * 150, pig + Vector2.UnitY * 200 + RandomInCircle() * 30],
    });

    private static void SendToCounter(FlyingItem coin, Action onLanded)
    {
        var counter = UIBankPanelController.Instance.GetDropPosition() ?? default;
        FlyingItem.Create(
            new FlyingItemConfig
            {
                FlyingObject = coin.Owner,
                SpriteSequence = CoinPictures,
                StartImageSize = Configuration.ViewStyles.DefaultSpriteSize,
                FlyTimeSeconds = 0.8f,
                MovingSpeedCurve = Departure,
                WayPoints = [coin.Owner.Position.AsVector2(), counter + new Vector2(400, -30), counter + Vector2.UnitX * 200, counter],
            },
            onLanded);
    }

    private void Receive(int amount)
    {
        if (IsDestroyed)
            return;
        _landedCoins += amount;
        ShowCount(_landedCoins);
        AudioManager.PlaySound(M3SoundEnum.CoinPay);
        if (_isCoinReceivingAnimating)
            return;
        _isCoinReceivingAnimating = true;
        _pigSkeleton.Play(ANIM_RECEIVE_COIN, loop: false);
    }

    private void OnPigCompleted(Skeleton pig, Playback playback)
    {
        if (playback.Clip.Name == ANIM_IDLE)
            return;
        Loom.DelayCall(() => _isCoinReceivingAnimating = false, ReceiveRest);
        pig.Play(ANIM_IDLE, loop: true);
    }

    private IEnumerator<Wait> CountDown()
    {
        for (int shown = CoinsAmount; shown > 0 && !IsDestroyed;)
        {
            yield return Wait.RealSeconds(CountStep);
            shown = Math.Max(0, shown - COIN_DECREMENT);
            ShowCount(shown);
            if (shown <= FadeFrom)
                _hideAnimator.SetTrigger("FadeOut");
        }
    }

    private IEnumerator<Wait> GiveCoins(Action onLanded)
    {
        UIBankPanelController.ShowPanelForDrop(CounterShowTime);
        yield return Wait.EndOfFrame;
        int target = PortfolioManager.Instance.CrystalsCount, start = target - CoinsAmount, each = CoinsAmount / FLYING_COINS_COUNT;
        AudioManager.PlaySound(M3SoundEnum.CoinAdd);
        var coins = new List<FlyingItem>();
        var pig = PigPlace;
        for (int i = 0; i < FLYING_COINS_COUNT; i++)
        {
            coins.Add(LetOut(pig));
            yield return Wait.RealSeconds(CoinInterval);
        }
        yield return Wait.RealSeconds(CoinsRest);
        coins.Sort(static (one, other) => other.Owner.Position.X.CompareTo(one.Owner.Position.X));
        for (int i = 1; i <= coins.Count; i++)
        {
            bool isLast = i == coins.Count;
            int shown = isLast ? target : start + i * each;
            SendToCounter(coins[i - 1], () =>
            {
                UIBankPanelController.Instance.ChargeCrystalsCountTo(shown);
                if (isLast)
                    onLanded();
            });
            yield return Wait.RealSeconds(CoinInterval);
        }
    }

    private void SetCoins(int count)
    {
        CoinsAmount = _landedCoins = count;
        ShowCount(count);
    }

    private void ShowCount(int count) => _collectedCoinsText.Value = _collectedCoinsPrefix + PriceText.Of(count);
}
