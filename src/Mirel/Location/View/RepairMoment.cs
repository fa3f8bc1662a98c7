using Mirel.Location.Drawables;

namespace Mirel.Location;

/// <summary>What took a repair is worth a look: the view rests on it for a moment, and who stands before it turns to air.</summary>
public static class RepairMoment
{
    private const float CameraSeconds = 0.35f;
    private const float RestSeconds = 1.5f;
    private const float FadeSeconds = 0.25f;
    private const float Air = 0.15f;

    /// <summary>Until the buttons are there, when the player comes back to the place.</summary>
    private const float ArrivalSeconds = 0.6f;

    /// <summary>Of a figure, around its feet and above them.</summary>
    private static readonly Vector2 FigureSize = new(64, 110);

    /// <summary>Of the moment that is shown now: the next one waits for its end.</summary>
    private static object? _shown;

    /// <summary>With a level, a window or the way to the place. A story doesn't count: it may go on with what has been repaired.</summary>
    private static bool IsPlayerBusy => ObjectScene.IsPlaceOutOfSight || (InterfaceController.Instance.HasActiveWindows && !ObjectScene.IsTellingStory);

    /// <param name="isBuilt">Else nothing hides the change: what a level lights only lights up.</param>
    public static void Celebrate(LocationObject obj, bool isBuilt)
    {
        if (InterfaceNeighbours.Debug.AreAnimationsSkipped)
            obj.ShowState();
        else if (IsPlayerBusy)
            Loom.QueueOnMainThread(AwaitPlayer(obj, isBuilt));
        else if (CameraController.Instance is { } camera && PanelsVisiblityManager.Instance.IsActive)
            Loom.QueueOnMainThread(Show(obj, camera, isBuilt));
        else
            MendedFX.ApplyTo(obj, isBuilt);
    }

    /// <summary>What was ready meanwhile is mended before the player's eyes.</summary>
    private static IEnumerator<Wait> AwaitPlayer(LocationObject obj, bool isBuilt)
    {
        while (IsPlayerBusy && !obj.IsDestroyed)
            yield return Wait.NextFrame;
        yield return Wait.Seconds(ArrivalSeconds);
        if (!obj.IsDestroyed)
            Celebrate(obj, isBuilt);
    }

    private static IEnumerator<Wait> Show(LocationObject obj, CameraController camera, bool isBuilt)
    {
        object holder = new();
        camera.ReturnToAvatarLock.Lock(holder);
        InterfaceController.ToggleGameInteractions(enable: false, holder);
        List<DrawableBase> before = [];
        try
        {
            while (_shown is not null)
                yield return Wait.NextFrame;
            _shown = holder;
            if (obj.IsDestroyed)
                yield break;
            camera.ShowThing(obj.GetPictureBounds().Center, CameraSeconds);
            yield return Wait.Seconds(CameraSeconds);
            before = [.. FindBefore(obj)];
            before.ForEach(static figure => figure.TransitAlpha(Air, FadeSeconds));
            MendedFX.ApplyTo(obj, isBuilt);
            yield return Wait.Seconds(MendedFX.HiddenAfter);
            AudioManager.PlaySound(SoundEnum.Congratulation);
            yield return Wait.Seconds(RestSeconds);
        }
        finally
        {
            if (_shown == holder)
                _shown = null;
            before.ForEach(static figure => figure.Alive()?.TransitAlpha(1, FadeSeconds));
            InterfaceController.ToggleGameInteractions(enable: true, holder);
            camera.ReturnToAvatarLock.Unlock(holder);
        }
    }

    /// <summary>Figures that hide a part of it.</summary>
    private static IEnumerable<DrawableBase> FindBefore(LocationObject obj)
    {
        var shown = obj.GetRenderersBounds();
        return obj.Location.Objects
            .Where(other => other != obj
                && other.Drawable is DrawableGAFBase
                && other.Position.X + other.Position.Y <= obj.Position.X + obj.Position.Y + obj.Size.X + obj.Size.Y
                && shown.Overlaps(GetFigure(other.Drawable.Owner.Position.AsVector2())))
            .Select(static other => other.Drawable);

        static Rect GetFigure(Vector2 feet) => new(feet.X - FigureSize.X / 2, feet.Y, FigureSize.X, FigureSize.Y);
    }
}
