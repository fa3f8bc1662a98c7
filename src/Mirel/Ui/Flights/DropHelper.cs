using System.Numerics;
using Engine;
using Kernova.UI;
using Match3;
using Match3.Infrastructure;
using Mirel.App;
using Mirel.Config;
using Mirel.Economy;

namespace UI.Drop;

/// <summary>
/// Shows a reward on its way from a window to its counter. Nothing is credited here: the player has it already. All places
/// are those of the interface's world, and everything runs on real time.
/// </summary>
public static class DropHelper
{
    /// <summary>Seconds for which a counter shows, whatever else does, when something sets off for it.</summary>
    public const float PANEL_SHOW_TIME = 2.3f;

    public const int DEFAULT_FLYING_COINS_COUNT = 7;

    private const float REWARD_FLY_TIME = 1;
    private const float QuickFlyTime = 0.1f;
    private const float Interval = 0.05f;
    private const float LivesScale = 0.5f;
    private const float BoosterScale = 0.5f;

    private static readonly Vector2 Bend = new(-400, -200);
    private static readonly Vector2 EnergyBend = new(200, 400);

    public static float RewardFlyTime => Neighbours.Debug.AreAnimationsSkipped ? QuickFlyTime : REWARD_FLY_TIME;

    internal static Curve IconScale { get; } = new(new(0, 1.2f), new(0.05f, 1.8f), new(0.5f, 1.4f), new(1, 1));

    internal static Curve MovingSpeed { get; } = new(new CurveKey(0, 0), new CurveKey(1, 1, 1.5708f, -1.5708f));

    public static void DropReward(IDropToken reward, SceneObject view, Action? onComplete = null, SceneObject? trail = null) =>
        DropReward(reward.Item, reward.Value, isAlreadyReceived: true, view, icon: null, onComplete, trail);

    /// <param name="view">Shows the reward. It is gone afterwards.</param>
    /// <param name="icon">Of the view; without one that of the item flies.</param>
    /// <param name="onComplete">Called once, when everything has landed.</param>
    /// <param name="trail">Template of what each icon draws behind it.</param>
    public static void DropReward(
        string? item, int value, bool isAlreadyReceived, SceneObject view, Sprite? icon, Action? onComplete, SceneObject? trail)
    {
        switch (item)
        {
            case PortfolioManager.RESOURCES_CRYSTAL:
                DropFlyingReals(view, GetRealsStartAmount(isAlreadyReceived, value), value, onComplete, trail);
                view.Destroy();
                break;
            case PortfolioManager.RESOURCES_ENERGY:
                DropEnergy(view, icon, value, onComplete, trail);
                view.Destroy();
                break;
            case PortfolioManager.RESOURCES_ENDLESS_LIVES:
                DropFlyingEndlessLives(view, onComplete, LivesScale);
                break;
            case PortfolioManager.RESOURCES_ONE_LIFE:
                DropFlyingLives(view, onComplete, LivesScale);
                break;
            case not null when IsBooster(item) && Neighbours.PlayButton.IsFeatureStarted:
                DropBoosters(view, onComplete);
                break;
            default:
                AnimateDropScaleOff(view, onComplete);
                break;
        }
    }

    /// <summary>What the counter shows before the first crystal lands.</summary>
    public static int GetRealsStartAmount(bool isRewardAlreadyReceived, int accrualAmount) =>
        PortfolioManager.Instance.CrystalsCount - (isRewardAlreadyReceived ? accrualAmount : 0);

    public static void DropFlyingReals(SceneObject view, int startTotalAmount, int accrualAmount, Action? onComplete, SceneObject? trail)
    {
        UIBankPanelController.ShowPanelForDrop(PANEL_SHOW_TIME);
        Loom.QueueOnMainThread(AnimateReals(view.Position.AsVector2(), startTotalAmount, accrualAmount, onComplete, trail));
    }

    public static void DropEnergy(SceneObject view, Sprite? icon, int amount, Action? onComplete, SceneObject? trail)
    {
        if (amount <= 0)
        {
            onComplete?.Invoke();
            return;
        }
        UIEnergyButtonController.ShowPanelForDrop(PANEL_SHOW_TIME);
        Loom.QueueOnMainThread(AnimateEnergy(view.Position.AsVector2(), icon, amount, onComplete, trail));
    }

    public static void DropFlyingEndlessLives(SceneObject view, Action? onComplete, float scale) => DropFlyingLives(
        view,
        () =>
        {
            onComplete?.Invoke();
            UILivesPanelController.Instance.ShowAsEndlessLives();
        },
        scale);

    public static void DropFlyingLives(SceneObject view, Action? onComplete, float scale)
    {
        UIBankPanelController.ShowPanelForDrop(PANEL_SHOW_TIME);
        UILivesPanelController.ShowPanelForDrop(PANEL_SHOW_TIME);
        Loom.QueueOnMainThread(FlyItself(
            view, static () => UILivesPanelController.Instance, size => Configuration.ViewStyles.DefaultSpriteSize.X * scale / size.X, onComplete));
    }

    public static void DropBoosters(SceneObject view, Action? onComplete)
    {
        UIBankPanelController.ShowPanelForDrop(PANEL_SHOW_TIME);
        Loom.QueueOnMainThread(FlyItself(view, static () => Neighbours.PlayButton, _ => view.LocalScale.X * BoosterScale, onComplete));
    }

    /// <summary>For what has no counter: the view swells and is gone.</summary>
    public static void AnimateDropScaleOff(SceneObject view, Action? onComplete) => Loom.QueueOnMainThread(ScaleOff(view, onComplete));

    /// <summary>Inactive ones, ready to be taken; null without a template.</summary>
    public static Stack<SceneObject>? CreateTrailsPool(SceneObject? trail, int count)
    {
        if (trail.Alive() is not { } template)
            return null;
        var pool = new Stack<SceneObject>(count);
        for (int i = 0; i < count; i++)
        {
            var made = template.Copy();
            made.Active = false;
            pool.Push(made);
        }
        return pool;
    }

    public static void AddTrail(Stack<SceneObject>? pool, SceneObject flying)
    {
        if (pool is null || !pool.TryPop(out var trail))
            return;
        trail.SetParent(flying);
        trail.Active = true;
    }

    /// <summary>Keeps a bend from leaving the screen on the left.</summary>
    public static Vector2 ClampByScreenEdge(Vector2 position, float minX) => position.X < minX ? position with { X = minX + 10 } : position;

    internal static TokenLibObject? IconOf(string item) => JConfigResource.Find(item)?.Lib?.Icon;

    internal static Vector2 PlaceOf(IDropTarget target) => target.GetDropPosition() ?? default;

    private static bool IsBooster(string item) => item is "craft_items/m3/wand" or "craft_items/m3/bomb" or "craft_items/m3/wave" or "craft_items/m3/wind"
        or "craft_items/m3/frogs" or "craft_items/m3/rainbow" or "craft_items/m3/column_row" or "craft_items/m3/lightning" or "craft_items/m3/bomb_n_column_row";

    private static Vector2[] GetPath(Vector2 start, Vector2 bend, IDropTarget target)
    {
        var end = PlaceOf(target);
        return [start, ClampByScreenEdge(start + bend, end.X), end];
    }

    private static IEnumerator<Wait> AnimateReals(Vector2 start, int startAmount, int accrual, Action? onComplete, SceneObject? trail)
    {
        var trails = CreateTrailsPool(trail, DEFAULT_FLYING_COINS_COUNT);
        yield return Wait.EndOfFrame;
        var bank = UIBankPanelController.Instance;
        var flight = new FlyingItemConfig
        {
            FlyTimeSeconds = RewardFlyTime,
            ImageToken = IconOf(PortfolioManager.RESOURCES_CRYSTAL),
            ScaleAnimationUsed = true,
            ScaleCurve = IconScale,
            MovingSpeedCurve = MovingSpeed,
            WayPoints = GetPath(start, Bend, bank),
            DestroyDelaySeconds = 1,
        };
        AudioManager.PlaySound(M3SoundEnum.CoinAdd);
        for (int i = 1; i <= DEFAULT_FLYING_COINS_COUNT; i++)
        {
            bool isLast = i == DEFAULT_FLYING_COINS_COUNT;
            int shown = startAmount + (isLast ? accrual : i * (accrual / DEFAULT_FLYING_COINS_COUNT));
            var flying = FlyingItem.Create(flight, () =>
            {
                bank.HighlightOnCoinsArrived(shown);
                if (isLast)
                    onComplete?.Invoke();
            });
            AddTrail(trails, flying.Owner);
            yield return Wait.RealSeconds(Interval);
        }
    }

    private static IEnumerator<Wait> AnimateEnergy(Vector2 start, Sprite? icon, int amount, Action? onComplete, SceneObject? trail)
    {
        var trails = CreateTrailsPool(trail, amount);
        var counter = UIEnergyButtonController.Instance;
        var flight = new FlyingItemConfig
        {
            FlyTimeSeconds = RewardFlyTime,
            Sprite = icon,
            ImageToken = IconOf(PortfolioManager.RESOURCES_ENERGY),
            ScaleAnimationUsed = true,
            ScaleCurve = IconScale,
            MovingSpeedCurve = MovingSpeed,
            WayPoints = GetPath(start, EnergyBend, counter),
            DestroyDelaySeconds = 1,
        };
        AudioManager.PlaySound(SoundEnum.EnergyWin);
        for (int i = 1; i <= amount; i++)
        {
            bool isLast = i == amount;
            var flying = FlyingItem.Create(flight, () =>
            {
                counter.DropFinished("energy", amount);
                if (isLast)
                    onComplete?.Invoke();
            });
            AddTrail(trails, flying.Owner);
            yield return Wait.RealSeconds(Interval);
        }
    }

    /// <summary>The view itself flies. One that has gone with its window before counts as landed.</summary>
    private static IEnumerator<Wait> FlyItself(SceneObject view, Func<IDropTarget> target, Func<Vector2, float> getEndScale, Action? onComplete)
    {
        yield return Wait.EndOfFrame;
        if (view.Alive()?.Area is not { } area)
        {
            onComplete?.Invoke();
            yield break;
        }
        float scale = view.LocalScale.X, endScale = getEndScale(area.Size);
        FlyingItem.Create(
            new FlyingItemConfig
            {
                FlyingObject = view,
                FlyTimeSeconds = RewardFlyTime,
                StartImageSize = area.Size,
                EndImageSize = area.Size,
                ScaleAnimationUsed = true,
                ScaleCurve = new Curve(new(0, scale), new(0.05f, 1.2f * scale), new(0.5f, (scale + endScale) / 2 * 1.1f), new(1, endScale)),
                MovingSpeedCurve = MovingSpeed,
                WayPoints = GetPath(view.Position.AsVector2(), Bend, target()),
            },
            onComplete);
    }

    private static IEnumerator<Wait> ScaleOff(SceneObject view, Action? onComplete)
    {
        if (view.IsAlive())
            yield return Tween.Scale(view, 1.5f, 0.2f).InRealTime();
        if (view.IsAlive())
            yield return Tween.Scale(view, 0, 0.4f).InRealTime();
        onComplete?.Invoke();
        if (view.IsAlive())
            view.Destroy();
    }
}
