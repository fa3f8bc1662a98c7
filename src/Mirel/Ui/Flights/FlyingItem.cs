/*
 * Carries one object along a path of waypoints and tells its caller when it lands. Create picks
 * the object, stores config and end action, and TryStartFly prepares the looks and starts the
 * flight after its delay. OnFrame then calls Step, which sets size, place, picture and angle from
 * the share of time covered. The step after that share reaches 1 calls Arrive, which runs the end
 * action and, unless the item is kept or sent off again, starts its removal. The config is held by
 * reference and read in each frame, so changes to it act on a running flight.
 */
using Kernova.Utils.Math;

namespace UI.Drop;

/// <summary>
/// Flies something over the interface: mostly an icon, from where the player has won it to the counter that receives it.
/// It goes on while the game's time stands still.
/// </summary>
public sealed partial class FlyingItem : Component
{
    private const float SequenceRate = 30;

    private static readonly Curve UsualScale = new(new(0, 1), new(0.3f, 1.4f), new(0.6f, 1.5f), new(1, 1));
    private static readonly Curve UsualRotation = new(new(0, 0), new(0.3f, 30), new(0.6f, -30), new(0.8f, 15), new(1, 0));
    private static readonly Curve UsualHorizontalRotation = new(new(0, -90), new(0.6f, 30), new(0.8f, -15), new(1, 0));

    private Vector2 _startImageSize;
    private Vector2 _endImageSize;
    private float _flyTime;
    /// <summary>
    /// From 0 at the start; the last step may carry it a little past 1.
    /// </summary>
    private float _coveredTimePart;
    private bool _isAnimating;
    private bool _isVisualSequenceStopped;
    /// <summary>
    /// Take clears it for a caller's own object, which Remove then destroys instead of pooling.
    /// </summary>
    private bool _needReturnToPool = true;

    /// <summary>Of a flying object on the canvas.</summary>
    private Area? _rectTransform;
    private Image? _visual;
    private bool _useVisual = true;
    private Tween _start;
    /// <summary>
    /// Counts the starts, which lets Arrive see whether the end action began a new one.
    /// </summary>
    private int _flights;

    /// <summary>Where the window of flying rewards lets its coins start; set by those who open it.</summary>
    public static Vector2 RewardCoinsStartUIPos { get; set; }

    public FlyingItemConfig? Config { get; private set; }

    /// <summary>Called once, when the flight ends or cannot begin.</summary>
    public Action? EndAction { get; private set; }

    public static FlyingItem Create(FlyingItemConfig config, Action? endAction = null)
    {
        var item = config.FlyingObject.Alive() is { } flying ? Take(config, flying) : PopOrCreate(config.Layer);
        // An object sent off again in mid-flight still owes its earlier caller an answer, which
        // must be given before the new action takes its place.
        item.CallEndAction();
        (item.Config, item.EndAction) = (config, endAction);
        item.TryStartFly(config);
        return item;
    }

    private static FlyingItem Take(FlyingItemConfig config, SceneObject flying)
    {
        // The template itself must not fly or be destroyed. The copy is written back, since later
        // steps ask the config for the flying object.
        if (flying.IsPrefab())
            config.FlyingObject = flying = flying.Copy();
        if (!config.DoNotPutOnCanvas)
            InterfaceController.Instance.AddFlyingObject(flying);
        var item = flying.GetOrAdd<FlyingItem>();
        item._needReturnToPool = false;
        return item;
    }

    protected override void OnFrame() => Step();

    private void TryStartFly(FlyingItemConfig config)
    {
        _flights++;
        // An object used again may still have a removal waiting or a delayed start, and either
        // would break into the new flight.
        StopRoutines();
        _start.Cancel();
        _isAnimating = false;
        if (config.WayPoints is not { Length: >= 2 } points)
        {
            // A path needs two points at least. Remove calls the end action, so whoever waits for
            // the landing is not left waiting.
            Remove();
            return;
        }
        (_flyTime, _coveredTimePart, _isVisualSequenceStopped) = (0, 0, false);
        SetupDefaultCurves(config);
        SetupVisual(config, new Vector3(points[0], 0));
        _start = Tween.Delay(config.FlyStartDelay, Owner).InRealTime().Then(StartFly);
    }

    /// <summary>
    /// Fills the gaps in the caller's own config, and just for the animations in use; Step relies
    /// on these curves not being null.
    /// </summary>
    private static void SetupDefaultCurves(FlyingItemConfig config)
    {
        config.MovingSpeedCurve ??= Curve.EaseInOut;
        if (config.ScaleAnimationUsed)
            config.ScaleCurve ??= UsualScale;
        if (!config.RotationAnimationUsed)
            return;
        config.RotationCurve ??= UsualRotation;
        if (config.TurnBy90DegreesOnStart)
            config.RotationForHorizontalItemCurve ??= UsualHorizontalRotation;
    }

    private void SetupVisual(FlyingItemConfig config, Vector3 start)
    {
        var usualSize = Configuration.ViewStyles.DefaultSpriteSize;
        _startImageSize = config.StartImageSize == Vector2.Zero ? usualSize : config.StartImageSize;
        _endImageSize = config.EndImageSize == Vector2.Zero ? usualSize : config.EndImageSize;
        if (config.IsLotusFly)
        {
            Configuration.ViewPrefabs.LotusDiscovery.Alive()?.Copy(Owner).ResetTransformParams(Owner);
            Owner.Position = start;
        }
        else if (!config.FlyingObject.IsAlive())
        {
            // An icon gets no place here. Its image stays disabled until the first step, which
            // also puts it on the path.
            SetupIcon(config);
        }
        else if (config.DoNotPutOnCanvas)
        {
            Owner.Position = start;
        }
        else if (!_rectTransform.IsAlive())
        {
            SetupFlyingObject(config);
            Owner.Position = start;
        }
        if (config.TurnBy90DegreesOnStart)
            Owner.LocalAngle = -90;
    }

    private void SetupFlyingObject(FlyingItemConfig config)
    {
        var area = _rectTransform = Owner.GetOrAdd<Area>();
        _visual = Owner.GetInChildren<Image>(inactive: true);
        // Without a given size it becomes a square of the longer side: 120 by 80 turns into 120 by
        // 120.
        if (config.StartImageSize == Vector2.Zero)
            _startImageSize = new Vector2(Math.Max(area.Size.X, area.Size.Y));
        area.Anchors = Anchors.At(0, 0);
        area.Size = _startImageSize;
    }

    private void SetupIcon(FlyingItemConfig config)
    {
        var visual = _visual.Alive() ?? Owner.GetOrAdd<Image>();
        _visual = visual;
        visual.KeepsAspect = true;
        visual.CatchesTouches = false;
        // An icon from the pool may still carry the override and color of its last flight.
        visual.OverrideSprite = null;
        visual.Color = Color.White;
        visual.Owner.Area!.Size = _startImageSize;
        visual.Enabled = false;
        _useVisual = true;
        if (config.Sprite is not null || config.ImageToken is null)
            visual.Sprite = config.Sprite;
        else
            ImageLoader.Instance.SetSpriteToImage(visual, config.ImageToken, overrideRotation: true);
    }

    private void StartFly()
    {
        _isAnimating = true;
        // The first picture shows the very start.
        _flyTime -= Time.RealDelta;
        Step();
    }

    private void Step()
    {
        if (!_isAnimating || Config is not { } config)
            return;
        if (_useVisual && _visual.Alive() is { } visual)
            visual.Enabled = true;
        // Checked before moving, so the final position stays on show for a frame before the
        // landing.
        if (_coveredTimePart >= 1)
        {
            Arrive(config);
            return;
        }
        _flyTime += Time.RealDelta;
        // A flight time of 0 or less goes straight to the end.
        _coveredTimePart = config.FlyTimeSeconds > 0 ? _flyTime / config.FlyTimeSeconds : 1;
        Resize(config);
        float covered = config.MovingSpeedCurve!.At(_coveredTimePart);
        Owner.Position = new Vector3(Bezier.CalculatePoint(config.WayPoints!, covered), 0);
        ShowSequence(config);
        if (config.RotationAnimationUsed)
            Owner.LocalAngle = (config.TurnBy90DegreesOnStart ? config.RotationForHorizontalItemCurve : config.RotationCurve)!.At(_coveredTimePart);
    }

    private void Resize(FlyingItemConfig config)
    {
        if (config.ScaleAnimationUsed)
            Owner.LocalScale = new Vector3(config.ScaleCurve!.At(_coveredTimePart));
        // A flying object is resized by its own area, an icon by that of its image; without a
        // living one the size stays.
        if (_startImageSize == _endImageSize || (config.FlyingObject.IsAlive() ? _rectTransform.Alive() : _visual.Alive()?.Owner.Area) is not { } area)
            return;
        var size = Vector2.Lerp(_startImageSize, _endImageSize, Math.Clamp(_coveredTimePart, 0, 1));
        // The area stays square, with its side taken from the height, or from the width when
        // turned. Halfway from 100 by 100 to 60 by 40 the size is (80, 70), which gives 70, or 80
        // when turned.
        area.Size = new Vector2(config.TurnBy90DegreesOnStart ? size.X : size.Y);
    }

    private void ShowSequence(FlyingItemConfig config)
    {
        if (_flyTime < 0 || _isVisualSequenceStopped || config.SpriteSequence is not { Length: > 0 } sprites)
            return;
        var (round, index) = Math.DivRem((int)(_flyTime * SequenceRate), sprites.Length);
        // With 10 pictures, 0.5 seconds give 15, which is round 1 and index 5. If one repeat is
        // set and the stop index is 3, picture 3 is shown and stays. A repeat count of -1 goes
        // round without end.
        if (config.SequenceRepeatsCount != -1 && round >= config.SequenceRepeatsCount && index > config.SequenceStopIndex)
        {
            index = config.SequenceStopIndex >= 0 ? config.SequenceStopIndex : index;
            _isVisualSequenceStopped = true;
        }
        // A failure here, such as a missing image, is reported and does not stop the flight.
        try
        {
            _visual!.Sprite = sprites[index];
        }
        catch (Exception e)
        {
            BugTrack.NotifyError(BugData.Get(this).Add(
                $"{e.Message}\nIndex: {index}\nArray:{string.Join(",", sprites.Select(static sprite => sprite?.Name))}"));
        }
    }

    private void Arrive(FlyingItemConfig config)
    {
        // Cleared first, so that later frames don't land the item again.
        _isAnimating = false;
        AudioManager.PlaySound(config.LandingSound);
        int flight = _flights;
        CallEndAction();
        // The callback may have sent the same object off again.
        if (!config.KeepAlive && flight == _flights)
            StartRoutine(RemoveAfterArrival(config.HideVisualDelaySeconds, config.DestroyDelaySeconds));
    }

    private IEnumerator<Wait> RemoveAfterArrival(float hideDelay, float destroyDelay)
    {
        // The delays add up: 0.5 and 1 remove it 1.5 seconds after landing. Without a destroy
        // delay the hide delay is not waited for either.
        if (destroyDelay > 0)
            yield return Wait.RealSeconds(hideDelay);
        HideVisual();
        if (destroyDelay > 0)
            yield return Wait.RealSeconds(destroyDelay);
        Remove();
    }

    private void Remove()
    {
        // After a normal landing the action is already cleared and nothing happens here; it
        // matters for a flight that could not begin.
        CallEndAction();
        StopRoutines();
        // Trails and other things hung on the item must not come back with it from the pool.
        Owner.DestroyChildren();
        if (_needReturnToPool)
            Push(this);
        else
            Owner.Destroy();
    }

    private void HideVisual()
    {
        _visual.Alive()?.Enabled = false;
    }

    private void CallEndAction()
    {
        var action = EndAction;
        // Cleared before the call, because the action may send the same item off again, and Create
        // would otherwise call it a second time.
        EndAction = null;
        action?.Invoke();
    }
}

/// <summary>Sends something off and lets a routine wait until it lands: <c>yield return new WaitForFlyingItemArrive(config)</c>.</summary>
public sealed class WaitForFlyingItemArrive : IAwaited
{
    /// <summary>
    /// The flight sets off here, not at the yield. With too short a path IsDone is already true
    /// when the constructor returns.
    /// </summary>
    public WaitForFlyingItemArrive(FlyingItemConfig config) => FlyingItem.Create(config, () => IsDone = true);

    public bool IsDone { get; private set; }

    public static implicit operator Wait(WaitForFlyingItemArrive flight) => Wait.Until(flight);
}
