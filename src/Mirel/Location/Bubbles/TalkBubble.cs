namespace Kernova.UI;

/// <summary>
/// A line that somebody says. At the edge of the view and beside the buttons there it stays inside and loses its tail; it fades when
/// the speaker can't be seen any more.
/// </summary>
public sealed class TalkBubble : AbstractBubble<global::UI.Setup.Bubbles.TalkBubble>
{
    private const float SCALE_TIME = 0.25f;

    /// <summary>The tail.</summary>
    [Authored] private SceneObject? _corner;
    [Authored] private Vector3 _offset;

    /// <summary>What it leaves free at the sides of the screen, in units of the interface.</summary>
    [Authored] private Border _margin;

    private float _remainingLifeTime;
    private Vector3 _cachedBubbleOffset;
    private bool _destroying;

    public override void InitWith(global::UI.Setup.Bubbles.TalkBubble? setup)
    {
        base.InitWith(setup);
        if (setup?.TalkingObject is not { } speaker || speaker.SceneObject.Alive() is not { } root)
            return;
        ShowOnObject(root);
        (_remainingLifeTime, _destroying) = (setup.Duration, false);
        _cachedBubbleOffset = speaker.GetBubblePosition() - root.Position;
        Owner.LocalScale = Vector3.Zero;
        ScaleUp(SCALE_TIME, Ease.InQuint);
    }

    protected override void OnLateFrame()
    {
        if (_destroying || Setup?.TalkingObject.SceneObject.Alive() is not { } speaker)
            return;
        _remainingLifeTime -= Time.Delta;
        if (_remainingLifeTime > 0)
        {
            PlaceInView(speaker.Position.Y, speaker.Position + _cachedBubbleOffset);
            return;
        }
        _destroying = true;
        ScaleDown(SCALE_TIME, Ease.InQuint);
        Loom.DelayCall(Destroy, SCALE_TIME);
    }

    /// <param name="feet">Height of the speaker's place; the target lies over the head.</param>
    private void PlaceInView(float feet, Vector3 target)
    {
        if (MainCamera is not { } camera)
            return;
        var view = camera.View;
        var nearest = new Vector2(target.X, Math.Clamp(view.Center.Y, Math.Min(feet, target.Y), target.Y));
        FadeOutside(nearest - view.Center, view.Size / 2);
        float unit = Owner.Parent?.WorldScale.X ?? 1;
        float edge = view.Height / InterfaceCamera.ScreenSize.Y;
        var (low, high) = (Background.Min * unit, Background.Max * unit);
        float buttons = PanelsVisiblityManager.Instance.IsActive ? SideButtons : 0;
        float x = Keep(target.X, view.X + Math.Max(_margin.Left, buttons) * edge - low.X, view.Right - Math.Max(_margin.Right, buttons) * edge - high.X);
        float y = Keep(target.Y, view.Y + _margin.Bottom * edge - low.Y, view.Top - _margin.Top * edge - high.Y);
        _corner.Alive()?.Active = x == target.X && y == target.Y;
        Owner.Position = ObjectsZSorter.GetPosForUIOnLocation(new Vector3(x, y, 0)) + _offset;
    }

    /// <summary>A bubble larger than the view stands in its middle.</summary>
    private static float Keep(float value, float low, float high) => low <= high ? Math.Clamp(value, low, high) : (low + high) / 2;
}
