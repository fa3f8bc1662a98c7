using Kernova.Isometry;
using Kernova.Utils.Math;
using Mirel.Location.Drawables;
using Mirel.Location.Path;

namespace Mirel.Location;

public enum InteractionResult
{
    Fail = 0,

    /// <summary>The tapped object keeps its bubble open.</summary>
    Accepted = 1,
}

/// <summary>Decides what a tap on the location means: the avatar walks to an object, or uses it from where it stands, or its price opens.</summary>
public sealed class LocationInteractor(LocationController location)
{
    private const string NoWayText = "custom.1.22";
    private const string LockedText = "mobile.map.locked_object";

    /// <summary>Before all that stands on the location.</summary>
    private const float MessageZ = -5;

    /// <summary>Somebody points at it: its first tap uses it.</summary>
    public LocationObject? Guided
    {
        get;
        set
        {
            field = value;
            DrawableOutlineController.NoteWishes();
        }
    }

    /// <param name="hitTransform">Null when the tap has hit no object: then it means the floor.</param>
    public void TryAcceptTap(SceneObject? hitTransform, Vector2 tapPos)
    {
        var obj = hitTransform is null
            ? location.Objects.GetFloorByPos(Iso.FromWorldToLocation(tapPos))
            : FindPriced(tapPos) ?? location.Objects.FindById(hitTransform.GetInParents<LocationObjectSerialized>()?.Identifier);
        TryInteractWith(FindBehind(obj, tapPos) ?? obj, new Vector3(tapPos, 0));
    }

    public void TryInteractWith(LocationObject? obj, Vector3 tapPos)
    {
        PointingHand.OnTouched(obj);
        LocationNeighbours.Bubbles.ResetTouchFocus(TryInteractInternal(obj, tapPos) == InteractionResult.Accepted ? obj : null);
    }

    /// <summary>The avatar's way to an object, its last cell included; null when there is none.</summary>
    public List<Vector2IntSys>? GetAvatarPathTo(LocationObject obj)
    {
        if (location.Avatar.GetAvatarObject() is not { } avatar)
            return null;
        var targets = LocationPathFinder.GetPositionListOfObject(obj);
        var path = LocationPathFinder.GetCroppedPath(avatar.MoveController.StartPoint, targets);
        return path.Exists(targets.Contains) ? path : null;
    }

    /// <summary>What the player has to clear away before the avatar gets to an object; null when there is no need, or no help.</summary>
    public LocationObject? FindRubbishBefore(LocationObject obj) =>
        obj.CanBeInteractedRemotely || location.Avatar.GetAvatarObject() is not { } avatar
            ? null
            : LocationPathFinder.FindRubbishBefore(obj, avatar.MoveController.StartPoint);

    /// <summary>Who has opened a price means that object, even where another one stands before it.</summary>
    private static LocationObject? FindPriced(Vector2 tapPos) =>
        LocationNeighbours.Bubbles.TouchFocused is { } priced && IsUnder(priced, tapPos) ? priced : null;

    /// <summary>An open door or a mended arch, for which nothing is left to do, doesn't keep taps from what shows through it.</summary>
    private LocationObject? FindBehind(LocationObject? obj, Vector2 tapPos) =>
        obj is { Layer: LayerEnum.OBJECTS, IsActive: false, State.HasTask: false }
            ? location.Objects.Where(other => other.IsInteractive && IsUnder(other, tapPos)).MinBy(static other => other.Drawable.Owner.Position.Z)
            : null;

    private static bool IsUnder(LocationObject obj, Vector2 tapPos) =>
        obj.SceneObject?.GetAllInChildren<Collider>().Exists(shape => shape.Contains(tapPos)) == true;

    private InteractionResult TryInteractInternal(LocationObject? obj, Vector3 tapPos)
    {
        if (obj is null || TryHandleMobBlock(obj))
            return InteractionResult.Fail;
        if (LocationNeighbours.Crafting.TryShowProgress(obj))
            return InteractionResult.Accepted;
        if (obj.IsActive)
            LocationNeighbours.Bubbles.BreakWaitingRemark();
        if (obj.Drawable.HaveOutlineHighlight())
            DrawableOutlineController.BreakGlowWaiting();
        if (location.Avatar.GetAvatarObject() is not { } avatar || avatar == obj)
            return UseAtOnce(obj);
        return obj.CanBeInteractedRemotely ? UseFromAfar(obj) : SendAvatar(avatar, obj, tapPos);
    }

    private static InteractionResult UseAtOnce(LocationObject obj)
    {
        if (!obj.IsInteractive)
            return InteractionResult.Fail;
        obj.StartInteraction(null);
        return InteractionResult.Accepted;
    }

    /// <summary>The first tap only opens the price.</summary>
    private bool IsPriceAsked(LocationObject obj) => obj != Guided && LocationNeighbours.Bubbles.IsWaitingForTouch(obj);

    /// <summary>Once it is used, no bubble stays open.</summary>
    private InteractionResult UseFromAfar(LocationObject obj)
    {
        if (IsPriceAsked(obj))
            return LocationNeighbours.Bubbles.TryExpandByTouch(obj) ? InteractionResult.Accepted : InteractionResult.Fail;
        obj.StartInteraction(null);
        return InteractionResult.Fail;
    }

    private InteractionResult SendAvatar(LocationObject avatar, LocationObject obj, Vector3 tapPos)
    {
        var controller = (AvatarMoveController)avatar.MoveController;
        if (!avatar.State.IsControllable)
            return InteractionResult.Fail;
        if (controller.IsAlreadyTargeted(obj))
            return InteractionResult.Accepted;
        // A second quick tap on what is being used from afar means no walk to it.
        if (obj.State.IsInteractionInProgress)
            return InteractionResult.Fail;
        if (GetAvatarPathTo(obj) is not { } path)
        {
            ShowNoWayMessage(tapPos);
            return InteractionResult.Fail;
        }
        if (IsPriceAsked(obj))
        {
            if (LocationNeighbours.Bubbles.TryExpandByTouch(obj))
                return InteractionResult.Accepted;
            AnimateMoveResult(obj);
            return InteractionResult.Fail;
        }
        controller.MoveToObject(obj, path);
        AnimateMoveResult(obj);
        return InteractionResult.Accepted;
    }

    private static bool TryHandleMobBlock(LocationObject obj)
    {
        if (obj.IsLockedByMob)
            InterfaceController.ShowErrorMessage(Localization.String(LockedText), new Vector3(obj.GetWorldCenter(), MessageZ));
        return obj.IsLockedByMob;
    }

    private static void ShowNoWayMessage(Vector3 tapPos) => InterfaceController.ShowErrorMessage(Localization.String(NoWayText), tapPos);

    private static void AnimateMoveResult(LocationObject obj) => TapAnimationManager.Instance.Play(
        obj.IsActive ? TapAnimationEnum.useful : TapAnimationEnum.simple, new Vector3(obj.GetWorldCenter() - new Vector2(0, Iso.CellY * 0.5f), MessageZ));
}
