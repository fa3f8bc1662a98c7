/*
 * Picks by the item how a reward leaves its view. Crystals and energy send off a row of icons,
 * lives and listed boosters let the view itself fly, and the rest swells and vanishes. The flying
 * methods bring up a panel and queue a routine on Loom, which waits for the end of the frame,
 * builds a FlyingItemConfig and hands it to FlyingItem.Create. Beside it runs Aim, which rewrites
 * the last waypoint of that same config while the flight lasts, so both must share one path array.
 */
using Match3;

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
    private const string CountTemplate = "ui/flying-count";
    private const float LivesScale = 0.5f;
    private const float BoosterScale = 0.5f;

    private static readonly Curve IconScale = new(new(0, 1.2f), new(0.05f, 1.8f), new(0.5f, 1.4f), new(1, 1));
    private static readonly Curve MovingSpeed = new(new CurveKey(0, 0), new CurveKey(1, 1, 1.5708f, -1.5708f));
    private static readonly Vector2 Bend = new(-400, -200);
    private static readonly Vector2 EnergyBend = new(200, 400);

    public static float RewardFlyTime => InterfaceNeighbours.Debug.AreAnimationsSkipped ? QuickFlyTime : REWARD_FLY_TIME;

    /// <summary>
    /// The reward counts as received, so the crystal counter starts from the player's amount less
    /// the reward.
    /// </summary>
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
                // The view can go at once, because its position was read before the routine was
                // queued.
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
            // A booster whose play button has not started its feature falls through to the default
            // and flies nowhere, as does a null item.
            case not null when IsBooster(item) && InterfaceNeighbours.PlayButton.IsFeatureStarted:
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

    /// <summary>
    /// The number of icons is fixed, whatever the amount; each one stands for a seventh of it,
    /// rounded down, and its picture is chosen by that share.
    /// </summary>
    public static void DropFlyingReals(SceneObject view, int startTotalAmount, int accrualAmount, Action? onComplete, SceneObject? trail)
    {
        UIBankPanelController.ShowPanelForDrop(PANEL_SHOW_TIME);
        var (bank, start) = (UIBankPanelController.Instance, view.Position.AsVector2());
        Loom.QueueOnMainThread(FlyOneByOne(DEFAULT_FLYING_COINS_COUNT, bank, Prepare, Land, onComplete, trail));
        FlyCount(accrualAmount, GetPath(start, Bend, bank), bank);

        FlyingItemConfig Prepare()
        {
            // FlyOneByOne calls Prepare once for the whole row, so this sound is heard once and
            // not for each icon.
            AudioManager.PlaySound(M3SoundEnum.CoinAdd);
            var flight = IconFlight(PortfolioManager.RESOURCES_CRYSTAL, RewardFlyTime, GetPath(start, Bend, bank));
            flight.ImageToken = DropIconsPacks.GetLargestPack(PortfolioManager.RESOURCES_CRYSTAL, accrualAmount / DEFAULT_FLYING_COINS_COUNT);
            return flight;
        }

        // The last icon brings the remainder of the division. For 100 crystals the share is 14:
        // the counter shows the start plus 14, 28 and so on to 84, and the seventh makes it plus
        // 100. For 5 the share is 0, and the counter moves with the last icon alone.
        void Land(int number) => bank.HighlightOnCoinsArrived(
            startTotalAmount + (number == DEFAULT_FLYING_COINS_COUNT ? accrualAmount : number * (accrualAmount / DEFAULT_FLYING_COINS_COUNT)));
    }

    public static void DropEnergy(SceneObject view, Sprite? icon, int amount, Action? onComplete, SceneObject? trail)
    {
        // A row of no icons would never reach its last landing, so the completion is called here.
        if (amount <= 0)
        {
            onComplete?.Invoke();
            return;
        }
        UIEnergyButtonController.ShowPanelForDrop(PANEL_SHOW_TIME);
        var (counter, start) = (UIEnergyButtonController.Instance, view.Position.AsVector2());
        // One icon flies for each unit: an amount of 3 makes three icons and three calls of
        // DropFinished.
        Loom.QueueOnMainThread(FlyOneByOne(amount, counter, Prepare, _ => counter.DropFinished("energy", amount), onComplete, trail));

        FlyingItemConfig Prepare()
        {
            AudioManager.PlaySound(SoundEnum.EnergyWin);
            var flight = IconFlight(PortfolioManager.RESOURCES_ENERGY, RewardFlyTime, GetPath(start, EnergyBend, counter));
            // A sprite goes before the image token that IconFlight has set; with null the item's
            // own icon is loaded.
            flight.Sprite = icon;
            return flight;
        }
    }

    public static void DropFlyingEndlessLives(SceneObject view, Action? onComplete, float scale) => DropFlyingLives(
        view,
        () =>
        {
            // The caller hears of the landing first, then the panel changes its look. Both happen
            // as well when the view was gone before it could fly.
            onComplete?.Invoke();
            UILivesPanelController.Instance.ShowAsEndlessLives();
        },
        scale);

    public static void DropFlyingLives(SceneObject view, Action? onComplete, float scale)
    {
        UIBankPanelController.ShowPanelForDrop(PANEL_SHOW_TIME);
        UILivesPanelController.ShowPanelForDrop(PANEL_SHOW_TIME);
        // The target is looked up when the routine needs it, not now. The end scale makes the view
        // land at half the usual sprite width, whatever its own: with a usual width of 100 and a
        // view 200 wide it is 100 * 0.5 / 200 = 0.25, which is 50 on the screen if its parents are
        // not scaled.
        Loom.QueueOnMainThread(FlyItself(
            view, static () => UILivesPanelController.Instance, size => Configuration.ViewStyles.DefaultSpriteSize.X * scale / size.X, onComplete));
    }

    public static void DropBoosters(SceneObject view, Action? onComplete)
    {
        UIBankPanelController.ShowPanelForDrop(PANEL_SHOW_TIME);
        // Unlike lives, a booster ends at half of the scale it has now, without regard to its
        // size.
        Loom.QueueOnMainThread(FlyItself(view, static () => InterfaceNeighbours.PlayButton, _ => view.LocalScale.X * BoosterScale, onComplete));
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
            // A copy stays inactive until AddTrail has hung it on its icon, so it draws nothing
            // before.
            made.Active = false;
            pool.Push(made);
        }
        return pool;
    }

    public static void AddTrail(Stack<SceneObject>? pool, SceneObject flying)
    {
        // An icon without a trail left for it flies without one.
        if (pool is null || !pool.TryPop(out var trail))
            return;
        // The trail becomes a child of the flying item and does not come back to this stack;
        // FlyingItem destroys it with the other children on removal.
        trail.SetParent(flying);
        trail.Active = true;
    }

    /// <summary>Keeps a bend from leaving the screen on the left.</summary>
    public static Vector2 ClampByScreenEdge(Vector2 position, float minX) => position.X < minX ? position with { X = minX + 10 } : position;

    /// <summary>The item's own icon flies.</summary>
    internal static FlyingItemConfig IconFlight(string item, float time, Vector2[] path) => new()
    {
        FlyTimeSeconds = time,
        ImageToken = JConfigResource.Find(item)?.Lib?.Icon,
        ScaleAnimationUsed = true,
        ScaleCurve = IconScale,
        MovingSpeedCurve = MovingSpeed,
        WayPoints = path,
        LandingSound = SoundEnum.RewardLanded,
        DestroyDelaySeconds = 1,
    };

    /// <summary>Flies among them and says how many they are.</summary>
    internal static void FlyCount(int amount, Vector2[] path, IDropTarget target)
    {
        // Without an amount or a template the icons fly alone, with no number among them.
        if (amount <= 0 || Assets.Get<SceneObject>(CountTemplate)?.Copy() is not { } count)
            return;
        count.GetInChildren<Text>()!.Value = "+" + PriceText.Of(amount);
        // It takes as long as the whole row of icons: at the usual speed 1 + 7 * 0.05 = 1.35
        // seconds.
        var flight = new FlyingItemConfig
        {
            FlyingObject = count,
            FlyTimeSeconds = RewardFlyTime + DEFAULT_FLYING_COINS_COUNT * Interval,
            MovingSpeedCurve = MovingSpeed,
            WayPoints = path,
        };
        FlyingItem.Create(flight);
        Loom.QueueOnMainThread(Aim(flight, target, delay: 0));
    }

    /// <summary>
    /// A target that does not show gives the origin for now; Aim puts in the real place once there
    /// is one.
    /// </summary>
    internal static Vector2 PlaceOf(IDropTarget target) => target.GetDropPosition() ?? default;

    private static bool IsBooster(string item) => item is "craft_items/m3/wand" or "craft_items/m3/bomb" or "craft_items/m3/wave" or "craft_items/m3/wind"
        or "craft_items/m3/frogs" or "craft_items/m3/rainbow" or "craft_items/m3/column_row" or "craft_items/m3/lightning" or "craft_items/m3/bomb_n_column_row";

    /// <summary>
    /// Makes three waypoints: start, bend and end. From (300, 500) to (100, 900) with Bend the
    /// middle would be (-100, 300); that lies left of the end, so its X becomes 100 + 10 and the
    /// path is (300, 500), (110, 300), (100, 900).
    /// </summary>
    private static Vector2[] GetPath(Vector2 start, Vector2 bend, IDropTarget target)
    {
        var end = PlaceOf(target);
        return [start, ClampByScreenEdge(start + bend, end.X), end];
    }

    /// <summary>Icons leave one after another.</summary>
    /// <param name="prepare">Called when the counter has its place.</param>
    /// <param name="onLanded">Gets the number of the icon, from 1.</param>
    private static IEnumerator<Wait> FlyOneByOne(
        int count, IDropTarget target, Func<FlyingItemConfig> prepare, Action<int> onLanded, Action? onComplete, SceneObject? trail)
    {
        var trails = CreateTrailsPool(trail, count);
        yield return Wait.EndOfFrame;
        // All icons share this config, so that one Aim steers the whole row.
        var flight = prepare();
        // The extra time covers icons that leave later. For 7 icons Aim runs 1.35 seconds, while
        // the last one sets off after about 0.3 and flies for 1.
        Loom.QueueOnMainThread(Aim(flight, target, count * Interval));
        for (int i = 1; i <= count; i++)
        {
            // The callback needs its own copy, since a for loop has one variable for all its
            // rounds and it would be read after the loop has moved on.
            int number = i;
            var flying = FlyingItem.Create(flight, () =>
            {
                onLanded(number);
                // All icons fly equally long, so the last to leave is the last to land. Its own
                // onLanded comes first, and the counter has its final amount when the caller is
                // told.
                if (number == count)
                    onComplete?.Invoke();
            });
            AddTrail(trails, flying.Owner);
            yield return Wait.RealSeconds(Interval);
        }
    }

    /// <summary>The main bar may come back meanwhile, and its counters move.</summary>
    private static IEnumerator<Wait> Aim(FlyingItemConfig flight, IDropTarget target, float delay)
    {
        // FlyingItem reads the waypoints anew in each frame, so writing into the array is enough
        // to turn a flight already in the air. While the target does not show, the last known
        // place stands.
        for (float left = flight.FlyTimeSeconds + delay; left > 0; left -= Time.RealDelta)
        {
            if (target.GetDropPosition() is { } place)
                flight.WayPoints![^1] = place;
            yield return Wait.NextFrame;
        }
    }

    /// <summary>The view itself flies. One that has gone with its window before counts as landed.</summary>
    private static IEnumerator<Wait> FlyItself(SceneObject view, Func<IDropTarget> target, Func<Vector2, float> getEndScale, Action? onComplete)
    {
        yield return Wait.EndOfFrame;
        // A view without an area counts as landed too, since there is no size to fly with.
        if (view.Alive()?.Area is not { } area)
        {
            onComplete?.Invoke();
            yield break;
        }
        float scale = view.LocalScale.X, endScale = getEndScale(area.Size);
        // Equal image sizes keep the area as it is, so the curve alone changes the look. From
        // scale 1 to 0.5 its keys are 1, 1.2, 0.825 and 0.5: a short swell, then a steady
        // shrinking.
        var flight = new FlyingItemConfig
        {
            FlyingObject = view,
            FlyTimeSeconds = RewardFlyTime,
            StartImageSize = area.Size,
            EndImageSize = area.Size,
            ScaleAnimationUsed = true,
            ScaleCurve = new Curve(new(0, scale), new(0.05f, 1.2f * scale), new(0.5f, (scale + endScale) / 2 * 1.1f), new(1, endScale)),
            MovingSpeedCurve = MovingSpeed,
            WayPoints = GetPath(view.Position.AsVector2(), Bend, target()),
            LandingSound = SoundEnum.RewardLanded,
        };
        AudioManager.PlaySound(M3SoundEnum.StartFlyBooster);
        FlyingItem.Create(flight, onComplete);
        Loom.QueueOnMainThread(Aim(flight, target(), delay: 0));
    }

    private static IEnumerator<Wait> ScaleOff(SceneObject view, Action? onComplete)
    {
        // The view is checked before each step because its window may take it away during a tween.
        // The completion is called either way, and the view is checked once more after it.
        if (view.IsAlive())
            yield return Tween.Scale(view, 1.5f, 0.2f).InRealTime();
        if (view.IsAlive())
            yield return Tween.Scale(view, 0, 0.4f).InRealTime();
        onComplete?.Invoke();
        if (view.IsAlive())
            view.Destroy();
    }
}
