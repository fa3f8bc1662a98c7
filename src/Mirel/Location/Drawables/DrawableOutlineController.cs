namespace Mirel.Location.Drawables;

/// <summary>When rims and glows of objects show, and how they move.</summary>
public sealed class DrawableOutlineParams : DataAsset
{
    /// <summary>How much a rim's alpha changes in a second.</summary>
    [Authored] public float alphaRate = 3.6f;

    /// <summary>Seconds before new glows pulse.</summary>
    [Authored] public float glowWaitingHotShow = 2;

    /// <summary>Seconds between the pulses of single objects.</summary>
    [Authored] public float glowWaitingPassiveList = 20;

    [Authored] public float glowDuration = 1.3f;

    /// <summary>Seconds in which the player does nothing before the rims blink.</summary>
    [Authored] public float blinkTimeout = 10;

    [Authored] public float blinkTime = 1;

    [Authored] public int blinkTimes = 2;
}

/// <summary>
/// Hints for the player, all over the location. What quests ask for has a rim while it can be used, and its glow pulses: new ones first, later
/// one at a time. When nothing happens for a while, these rims blink, and in between all else shows that it can be used, too.
/// </summary>
public static class DrawableOutlineController
{
    private const string OUTLINE_CONFIG = "Location/Outline";

    private static readonly List<DrawableBase> Drawables = [];
    private static readonly List<DrawableBase> HotGlowDrawables = [];

    /// <summary>New glows that have begun to pulse. Later ones wait until all of these have ended.</summary>
    private static readonly List<DrawableBase> Pulsing = [];
    private static readonly LockController BlinkLock = new();

    /// <summary>Those that no quest asks for.</summary>
    private static readonly HashSet<DrawableBase> Others = [];

    private static DrawableOutlineParams _params = new();
    private static Game? _game;
    private static bool _haveWishesChanged;
    private static DrawableBase? _glowingObject;
    private static float _glowWaitTimer;
    private static float _glowTimer;
    private static float _outlineAlpha;
    private static float _blinkWaitTimer;
    private static float? _blinkTimer;
    private static float _blinkingAlpha = 1;
    private static float _shownAlpha;

    /// <summary>After a location has been loaded.</summary>
    public static void CollectFromLocation(LocationController location)
    {
        if (_game != Game.Current)
        {
            _game = Game.Current;
            BlinkLock.FullyUnlock();
            _params = Assets.Get<DrawableOutlineParams>(OUTLINE_CONFIG) ?? new DrawableOutlineParams();
            Loom.QueueOnMainThread(UpdateAlways());
            foreach (var change in new[] { EventEnum.QuestStart, EventEnum.TaskComplete, EventEnum.QuestComplete })
                SignalsContext.GetEventSignalByEvent(change.ToString()).AddListener(static (_, _, _, _) => _haveWishesChanged = true);
        }
        Clean();
        Drawables.AddRange(location.Objects.Where(static obj => obj.Layer == LayerEnum.OBJECTS).Select(static obj => obj.Drawable));
        FindOthers(location);
        HotGlowDrawables.AddRange(Drawables.Where(CanGlow));
        _outlineAlpha = 0;
        // Who talked when the last place was left may never have come to an end.
        BlinkLock.FullyUnlock();
        ResetBlinking();
        StartGlowWaitTimer();
        ShowOutlines();
    }

    /// <summary>What the player shall do has changed.</summary>
    public static void NoteWishes() => _haveWishesChanged = true;

    public static void AddDrawable(DrawableBase drawable)
    {
        Drawables.Add(drawable);
        if (drawable.HaveGlowHighlight())
            AddHotGlowingDrawable(drawable);
        _haveWishesChanged = true;
        drawable.SetOutlineHighlight(_outlineAlpha);
    }

    /// <summary>Its glow has just appeared.</summary>
    public static void AddHotGlowingDrawable(DrawableBase drawable)
    {
        HotGlowDrawables.Add(drawable);
        StartGlowWaitTimer();
    }

    /// <summary>The player uses something: no pulse for a while.</summary>
    public static void BreakGlowWaiting()
    {
        if (HotGlowDrawables.Count == 0)
            StartGlowWaitTimer();
    }

    public static void ResetBlinking() => (_blinkWaitTimer, _blinkTimer, _blinkingAlpha) = (_params.blinkTimeout, null, 1);

    public static void LockBlink(object holder)
    {
        BlinkLock.Lock(holder);
        ResetBlinking();
    }

    public static void UnlockBlink(object holder) => BlinkLock.Unlock(holder);

    public static void Clean()
    {
        Drawables.Clear();
        Others.Clear();
        HotGlowDrawables.Clear();
        Pulsing.Clear();
        _glowingObject = null;
    }

    /// <summary>One mistake must not end the hints for good.</summary>
    private static IEnumerator<Wait> UpdateAlways()
    {
        while (true)
        {
            yield return Wait.NextFrame;
            if (InterfaceNeighbours.Course.IsSceneLoading)
                continue;
            EngineLog.Guard(UpdateOutline);
            EngineLog.Guard(UpdateGlow);
        }
    }

    private static void UpdateOutline()
    {
        if (!BlinkLock.IsLocked)
            _blinkWaitTimer -= Time.RealDelta;
        if (_blinkWaitTimer <= 0)
        {
            Blink();
        }
        else
        {
            bool isOpen = PanelsVisiblityManager.Instance.IsActive && !InterfaceNeighbours.World.HasWorldInteractionOccupants;
            _outlineAlpha = Math.Clamp(_outlineAlpha + (isOpen ? 1 : -1) * Time.RealDelta * _params.alphaRate, 0, 1);
        }
        if (_haveWishesChanged && LocationController.Current is { } location)
            ShowNewWishes(location);
        else if (_shownAlpha != _outlineAlpha * _blinkingAlpha)
            ShowOutlines();
    }

    private static void ShowOutlines()
    {
        _shownAlpha = _outlineAlpha * _blinkingAlpha;
        Drawables.RemoveAll(static drawable => !drawable.IsAlive());
        foreach (var drawable in Drawables)
            drawable.SetOutlineHighlight(Others.Contains(drawable) ? _outlineAlpha - _shownAlpha : _shownAlpha);
    }

    private static void ShowNewWishes(LocationController location)
    {
        _haveWishesChanged = false;
        var before = Others.ToHashSet();
        FindOthers(location);
        before.ExceptWith(Others);
        foreach (var wanted in before.Where(CanGlow))
            AddHotGlowingDrawable(wanted);
        ShowOutlines();
    }

    private static void FindOthers(LocationController location)
    {
        Others.Clear();
        if (LocationNeighbours.Quests.WantedThings is { } wanted)
            Others.UnionWith(location.Objects
                .Where(obj => obj != location.Interactor.Guided && !wanted.Contains(obj.Name) && !obj.Tags.Exists(wanted.Contains))
                .Select(static obj => obj.Drawable));
    }

    private static bool CanGlow(DrawableBase drawable) => drawable.IsAlive() && drawable.HaveGlowHighlight() && !Others.Contains(drawable);

    /// <summary>Out and in again, several times.</summary>
    private static void Blink()
    {
        _blinkTimer = _blinkTimer is { } time ? time + Time.RealDelta : 0;
        float half = _params.blinkTime / 2, inBlink = _blinkTimer.Value % _params.blinkTime;
        _blinkingAlpha = inBlink < half ? 1 - inBlink / half : inBlink / half - 1;
        if (_blinkTimer >= _params.blinkTime * _params.blinkTimes)
            ResetBlinking();
    }

    private static void StartGlowWaitTimer()
    {
        if (_glowingObject.IsAlive() || Pulsing.Count > 0)
            return;
        _glowTimer = 0;
        _glowWaitTimer = HotGlowDrawables.Count > 0 ? _params.glowWaitingHotShow : _params.glowWaitingPassiveList;
    }

    private static void UpdateGlow()
    {
        _glowWaitTimer -= Time.Delta;
        if (_glowWaitTimer > 0)
            return;
        _glowTimer += Time.Delta;
        if (_glowingObject.Alive() is { } glowing)
            GlowSingleDrawable(glowing);
        else if (Pulsing.Count + HotGlowDrawables.Count > 0)
            GlowHotDrawables();
        else
            TryFindSingleDrawableToGlow();
    }

    /// <summary>One after the other, each half a pulse later.</summary>
    private static void GlowHotDrawables()
    {
        if (Pulsing.Count == 0)
        {
            Pulsing.AddRange(HotGlowDrawables.Where(static drawable => drawable.IsAlive() && !Others.Contains(drawable)));
            HotGlowDrawables.Clear();
            _glowTimer = 0;
        }
        float phase = _glowTimer / _params.glowDuration;
        foreach (var drawable in Pulsing)
        {
            if (drawable.IsAlive())
                SetDrawableGlowing(drawable, phase);
            phase -= 0.5f;
        }
        if (phase <= 1)
            return;
        Pulsing.Clear();
        StartGlowWaitTimer();
    }

    private static void GlowSingleDrawable(DrawableBase drawable)
    {
        SetDrawableGlowing(drawable, _glowTimer / _params.glowDuration);
        if (_glowTimer < _params.glowDuration)
            return;
        _glowingObject = null;
        StartGlowWaitTimer();
    }

    private static void TryFindSingleDrawableToGlow()
    {
        _glowTimer = 0;
        _glowingObject = Drawables.FindAll(CanGlow).GetRandom();
        StartGlowWaitTimer();
    }

    /// <param name="phase">From 0 to 1 the glow comes and goes.</param>
    private static void SetDrawableGlowing(DrawableBase drawable, float phase) =>
        drawable.SetGlowHighlight(MathF.Sin((Math.Clamp(phase, 0, 1) - 0.25f) * 2 * MathF.PI) * 0.5f + 0.5f);
}
