using System.Globalization;

namespace Mirel.Location;

/// <summary>Tells developers why the world did not get a touch.</summary>
public sealed partial class InteractionController
{
    private static bool LOG_TOUCH_EVENTS => SysConsts.IsDebug;

    private string StateStr(TouchStep step) =>
        (IsBlocked(step) ? "block " + LogBlockTouch(step) : "")
        + (_isMoving ? "isMoving " : "")
        + (_isZooming ? "isZooming " : "")
        + string.Create(CultureInfo.InvariantCulture, $"m = {_totalMoveDistance:0.00} fi=[{string.Join(',', _touchesOnUi)}] ");

    private static string ToString(TouchStep step)
    {
        var target = MainCamera is { } camera ? GetHitTransform(camera.ScreenToWorld(step.Position).AsVector2()) : null;
        return $"[hit = {target is not null}, id = {step.Touch.Id}, layer = {target?.Layer}, pos = {step.Position}, prevPos = {step.PreviousPosition}"
            + (target is null ? "]" : $", target = {target.Path}]");
    }

    private string LogBlockTouch(TouchStep step) =>
        Game.Current.Touches.Selected is { } selected ? $"sg {selected.Name} "
        : _touchesOnUi.Contains(step.Touch.Id) ? $"fi {step.Touch.Id} "
        : Game.Current.Touches.IsOverInterface(step.Touch.Id) ? $"po {step.Touch.Id} "
        : !WorldInteraction.Instance.IsWorldInteractionEnabled ? "!wi "
        : "";
}
