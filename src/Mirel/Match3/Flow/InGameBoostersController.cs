using Match3.ECS;
using Match3.Hud;
using UI.Drop;

namespace Match3.Infrastructure;

/// <summary>What the player owns, and the boosters that come during a level: they fly from where they were shown to their cells.</summary>
public sealed class InGameBoostersController : ILevelBoosters
{
    private const int MovesOfBonus = 3;
    private const float ArcHeight = 100;

    /// <summary>It swells in its place before it sets off.</summary>
    private static readonly Curve Scale = new(new(0, 1), new(0.2f, 1.8f), new(0.35f, 1.8f), new(0.85f, 1), new(0.9f, 1.4f), new(1, 1));
    private static readonly Curve MovingSpeed = new(new(0, 0), new(0.2f, 0), new(0.35f, 0), new(0.9f, 1), new(1, 1));

    /// <summary>Rockets of a row turn to their side on the way.</summary>
    private static readonly Curve Turn = new(new(0, 0), new(0.7f, -110), new(1, -90));

    private readonly List<WonBooster> _prepared = [];

    /// <summary>The board looks for their cells.</summary>
    private readonly List<WonBooster> _waiting = [];

    public bool AllM3BoostersAreLocked => Boosters.AllM3BoostersAreLocked;

    public void UpdateUnlock(bool isDebug)
    {
        _prepared.Clear();
        _waiting.Clear();
        Boosters.UpdateUnlock(isDebug);
    }

    public void SpendBooster(BOOSTER_TYPE booster) => Boosters.SpendBooster(booster);

    public void Prepare(TokenReward reward, Area place, bool allowBoosterSpawnPoints) => _prepared.Add(new WonBooster(
        Boosters.GetBoosterFromConfig(reward.Item), TokenLibObject.GetFromConfig(reward.Item ?? ""),
        place.Owner.Position.AsVector2(), allowBoosterSpawnPoints));

    public void Clear() => _prepared.Clear();

    public void AddOnBoard()
    {
        var boosters = _prepared.ToArray();
        _prepared.Clear();
        foreach (var booster in boosters)
        {
            if (booster.Type == BOOSTER_TYPE.ADD_3_MOVES)
                AddMoves(booster);
            else if (Boosters.ToBoard(booster.Type) is not BoosterType.Undefined and var type)
                RequestPlace(booster, type);
            else
                Log.Error("Undefined booster type: " + booster.Type);
        }
    }

    public void OnInGameBoosterPrepared(BoosterType booster, IntVector2 cell, float delay)
    {
        if (Take(booster) is not { } won)
            return;
        var end = BoardPlaces.Of(cell);
        var board = ViewFacade.Elements;
        Fly(won, delay, [won.Start, end + new Vector2(0, ArcHeight), end], () =>
        {
            // The player may have left the level meanwhile.
            if (board.IsAlive())
                ViewFacade.GetEffect(cell, EffectType.StarParticles);
        }, isTurned: booster == BoosterType.RocketRow);
    }

    /// <summary>It goes back to where it came from, and vanishes.</summary>
    public void OnInGameBoosterPrepareFailed(BoosterType booster, float delay)
    {
        if (Take(booster) is { } won)
            Fly(won, delay, [won.Start, won.Start + new Vector2(0, ArcHeight), won.Start], null, isVanishing: true);
    }

    private static void AddMoves(WonBooster booster)
    {
        if (SectionMatch3Game.Instance is not { } display)
        {
            UIBorder.Instance?.AddMoves(MovesOfBonus);
            return;
        }
        var border = UIBorder.Instance;
        var end = display.MovesPosition;
        Fly(booster, 1, [booster.Start, end + new Vector2(0, ArcHeight), end], () =>
        {
            if (border.IsAlive())
                border.AddMoves(MovesOfBonus);
        });
    }

    private static void Fly(WonBooster booster, float time, Vector2[] way, Action? onArrival, bool isTurned = false, bool isVanishing = false) => FlyingItem.Create(
        new FlyingItemConfig
        {
            Layer = SectionMatch3Game.Instance?.Flights,
            ImageToken = booster.Icon,
            FlyTimeSeconds = time,
            EndImageSize = isVanishing ? Vector2.One : Configuration.ViewStyles.DefaultSpriteSize,
            ScaleAnimationUsed = true,
            ScaleCurve = Scale,
            MovingSpeedCurve = MovingSpeed,
            RotationAnimationUsed = isTurned,
            RotationCurve = Turn,
            WayPoints = way,
        },
        onArrival);

    private void RequestPlace(WonBooster booster, BoosterType type)
    {
        _waiting.Add(booster);
        Contexts.sharedInstance.state.PrepareInGameBooster(type, booster.AllowBoosterSpawnPoints);
    }

    /// <summary>Those of one kind are alike: the first comes first.</summary>
    private WonBooster? Take(BoosterType booster)
    {
        int index = _waiting.FindIndex(waiting => waiting.Type == Boosters.FromBoard(booster));
        if (index < 0)
            return null;
        var won = _waiting[index];
        _waiting.RemoveAt(index);
        return won;
    }

    /// <param name="Start">Its window may have closed by the time it flies.</param>
    private sealed record WonBooster(BOOSTER_TYPE Type, TokenLibObject? Icon, Vector2 Start, bool AllowBoosterSpawnPoints);
}
