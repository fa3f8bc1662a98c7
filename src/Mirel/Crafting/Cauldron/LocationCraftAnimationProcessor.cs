using GameCore.Scripting;
using Kernova.Utils.Math;
using Mirel.Location.Config;
using Mirel.Location.Drawables;
using Mirel.Location.Path;
using Scripts.Scripting;
using UI.Setup.Craft;

namespace Mirel.Crafting;

/// <summary>
/// One visit to the cauldron: the avatar goes there, the cauldron comes, the player crafts, and all is as before. Scripts of the
/// place rest meanwhile. Everything here runs on real time.
/// </summary>
public sealed class LocationCraftAnimationProcessor : MBSingleton<LocationCraftAnimationProcessor>
{
    public const string CAULDRON_FALL_CAMERA_EFFECT = "Effects/CauldronFallCameraShake";
    public const string TELEPORT_FX_OBJECT_NAME = "objects/fx/teleport";

    /// <summary>The avatar walks no farther than this.</summary>
    private const int LongestWalk = 3;

    private const float TimeForCell = 0.1f;
    private const float TimeBeforeWalk = 0.3f;
    private const float TeleportTime = 1;

    private static readonly Vector2IntSys BesideCauldron = new(1, 0);
    private static readonly Vector2 CameraOffset = new(0, 50);

    private LocationObject? _avatar;
    private LocationCraftCauldronAnimator? _cauldronAnimator;
    private Action? _completionCallback;
    private bool _isCraftActive;
    private bool _isAppearing;

    /// <summary>The player wanted to go back before the cauldron was there.</summary>
    private bool _isUnwanted;

    /// <summary>The window has closed, and the cauldron goes.</summary>
    public bool IsEnding { get; private set; }

    private static ScriptEngine<MirelsScriptCase, MirelOperationsAgregator>? Scripts => ScriptEngine<MirelsScriptCase, MirelOperationsAgregator>.Instance;

    /// <summary>While one visit lasts, another request is dropped.</summary>
    /// <param name="onComplete">The player is back.</param>
    public void ShowAnimated(Action? onComplete)
    {
        if (_isCraftActive)
            return;
        (_completionCallback, _isCraftActive) = (onComplete, true);
        Scripts?.Stop();
        StartRoutine(Show());
    }

    /// <summary>The player has closed the window.</summary>
    public void HideAnimated() => StartRoutine(Hide());

    protected override void OnFrame()
    {
        if (_isAppearing && Game.Current.Touches.WantsBack)
            _isUnwanted = true;
    }

    /// <summary>A flash that leaves nothing behind, in the save neither.</summary>
    private static void CreateTeleportEffect(LocationObject avatar)
    {
        var location = avatar.Location;
        if (location.AddObject(new TokenLocationObject { Path = TELEPORT_FX_OBJECT_NAME, Position = avatar.Position }, startState: null) is not { } flash)
            return;
        // From the next frame on it has its place among the others.
        Loom.CallInNextFrame(() =>
        {
            if (!flash.IsDestroyed)
                flash.ChangeState(ObjectState.DESTROY_CLOUD);
            SaveFacade.Locations.Get(location.Name)?.Objects.RemoveAll(record => record.Identifier == flash.Identifier);
        });
    }

    private static void MoveCameraTo(SceneObject cauldron) =>
        CameraController.Instance?.ShowPosition(cauldron.Position.AsVector2() + CameraOffset, zoom: 0, speedMultiplier: 1, seconds: 1, onShown: null);

    private static void SetAnimationsUseUnscaledTime(LocationObject avatar, bool isUnscaled) =>
        (avatar.Drawable.Alive() as DrawableGAFAvatar)?.SetAnimationsUseUnscaledTime(isUnscaled);

    private IEnumerator<Wait> Show()
    {
        InterfaceController.ToggleGameInteractions(false, this);
        (_isAppearing, _isUnwanted) = (true, false);
        yield return StartRoutine(Appear());
        _isAppearing = false;
        // The player may have begun a level before the cauldron stood.
        yield return Wait.Until(static () => !InterfaceNeighbours.Match3.IsLevelCurrent && !InterfaceNeighbours.Course.IsSceneLoading);
        if (_isUnwanted)
        {
            HideAnimated();
            yield break;
        }
        InterfaceController.ToggleGameInteractions(true, this);
        InterfaceController.Instance.ShowWindow(LocationCraft.Create(_cauldronAnimator.Alive(), HideAnimated));
        LocationNeighbours.Bubbles.ClearAllTalks();
    }

    private IEnumerator<Wait> Appear()
    {
        if (LocationController.Current is not { } location || location.Objects.GetCauldronSpawn() is not { } holder)
            yield break;
        float waitingTime = 0;
        Routine? movement = null;
        _avatar = location.Avatar.GetAvatarObject();
        if (_avatar is { } avatar)
        {
            location.Avatar.AbortMovement();
            SetAnimationsUseUnscaledTime(avatar, true);
            var target = holder.Position + BesideCauldron;
            var path = LocationPathFinder.GetPath(avatar.Position, target);
            bool walks = path.Count is > 0 and <= LongestWalk && path[^1] == target;
            waitingTime = walks ? path.Count * TimeForCell + TimeBeforeWalk : TeleportTime;
            movement = StartRoutine(walks ? Walk(avatar, target, holder.Position) : Teleport(avatar, target));
        }
        _cauldronAnimator = LocationCraftCauldronAnimator.Create(holder);
        var cauldron = StartRoutine(ShowCauldron(waitingTime));
        yield return movement ?? Wait.NextFrame;
        yield return cauldron;
    }

    private static IEnumerator<Wait> Walk(LocationObject avatar, Vector2IntSys target, Vector2IntSys cauldron)
    {
        bool isMoving = true;
        yield return Wait.RealSeconds(TimeBeforeWalk);
        avatar.MoveController.AddTargetToQueue(new MoveTarget
        {
            targetPoint = target,
            isAutopath = true,
            isInterruptible = false,
            flipTo = cauldron,
            OnComplete = () => isMoving = false,
        });
        yield return Wait.Until(() => !isMoving || avatar.IsDestroyed);
    }

    private static IEnumerator<Wait> Teleport(LocationObject avatar, Vector2IntSys target)
    {
        avatar.PlayRoleAnimation(CharacterAnimation.cast, null);
        After(0.5f, () => CreateTeleportEffect(avatar));
        After(1.33f, () => avatar.Drawable.TransitAlpha(0, 0.33f));
        After(1.7f, () =>
        {
            avatar.SetPosition(target);
            avatar.PlayRoleAnimation(CharacterAnimation.idle, Vector2IntSys.Zero - BesideCauldron);
            CreateTeleportEffect(avatar);
        });
        After(1.86f, () => avatar.Drawable.TransitAlpha(1, 0.37f));
        yield return Wait.RealSeconds(2.5f);

        void After(float seconds, Action act) => Loom.DelayCall(() =>
        {
            if (!avatar.IsDestroyed)
                act();
        }, seconds);
    }

    private IEnumerator<Wait> ShowCauldron(float waitingTime)
    {
        if (_cauldronAnimator.Alive() is not { } cauldron)
            yield break;
        cauldron.Owner.Active = false;
        yield return Wait.RealSeconds(waitingTime);
        if (!cauldron.IsAlive())
            yield break;
        cauldron.Owner.Active = true;
        cauldron.AppearAnimated();
        MoveCameraTo(cauldron.Owner);
        yield return Wait.RealSeconds(1.2f);
        if (Assets.Get<CameraEffectParams>(CAULDRON_FALL_CAMERA_EFFECT) is { } shake)
            CameraController.Instance?.Effect.Play(shake);
        yield return Wait.RealSeconds(0.6f);
    }

    private IEnumerator<Wait> Hide()
    {
        IsEnding = true;
        // The buttons have come back with the end of the window, and stay.
        InterfaceNeighbours.World.WorldInteractionDisableBy(this);
        yield return Wait.RealSeconds(0.1f);
        if (_cauldronAnimator.Alive() is { } cauldron)
        {
            cauldron.DisappearAnimated();
            yield return Wait.RealSeconds(1.5f);
            cauldron.Owner.Destroy();
        }
        _cauldronAnimator = null;
        yield return Wait.RealSeconds(0.1f);
        if (_avatar is { } avatar)
        {
            CameraController.Instance?.ReturnToAvatar();
            SetAnimationsUseUnscaledTime(avatar, false);
            _avatar = null;
        }
        yield return Wait.RealSeconds(0.5f);
        InterfaceNeighbours.World.WorldInteractionEnableBy(this);
        if (!InterfaceNeighbours.World.HasWorldInteractionOccupants)
            InterfaceController.Instance.ShowMainUI(isShow: true, force: false);
        (_isCraftActive, IsEnding) = (false, false);
        // Who was quick is on the way into a level by now: no scene of the place may begin over its board.
        if (!ObjectScene.IsPlaceOutOfSight)
            Scripts?.Start();
        Once.Tell(ref _completionCallback);
    }
}
