using Kernova.UI.Setup;
using UI.Setup.Bubbles;

namespace Kernova.UI;

/// <summary>
/// A small panel over something of the world. It stands on the point that it speaks of; its background grows with its text.
/// Made by <see cref="InterfaceController.CreateBubble"/>.
/// </summary>
public abstract class AbstractBubble<TSetup> : UIPanel<TSetup>, IBubble where TSetup : Bubble
{
    /// <summary>Above this part of the way from the middle of the view to its upper edge lie counters and buttons.</summary>
    private const float FreePart = 0.73f;

    /// <summary>So much room the buttons in both lower corners take, in units of the interface.</summary>
    private static readonly Vector2 CornerButtons = new(350, 130);

    /// <summary>Outside the view it is gone after one part in so many of half its height.</summary>
    private const float FadeSpeed = 8;

    /// <summary>So near to its side a bubble has no room for the tail.</summary>
    private const float RoundCorner = 36;

    [Authored] private Text? _label;
    [Authored] private BoxCollider? _touchArea;

    /// <summary>The tail of each look that the bubble has. It keeps to its thing while the bubble moves aside.</summary>
    [Authored] private List<SceneObject> _tails = [];

    private CanvasGroup _whole = null!;

    [Authored]
    protected Area? BackgroundTransform { get; set; }

    /// <summary>So wide are the rows of buttons at the sides, in units of the interface.</summary>
    protected static float SideButtons => 92 * GrowingGroup.Growth;

    protected TSetup? Setup { get; private set; }

    /// <summary>As far as what it speaks of is.</summary>
    protected bool IsInView => _whole.Alpha > 0;

    /// <summary>Seen from the point that the bubble stands on.</summary>
    protected Rect Background => BackgroundTransform.Alive() is { } area
        ? Rect.Around(area.Rect.Center + new Vector2(area.LocalPosition.X, area.LocalPosition.Y), area.Size)
        : default;

    public virtual bool IsSeen => IsInView && Owner.LocalScale.X > 0;

    public Rect Place => PlaceAt(Owner.Position);

    public Rect OwnPlace => PlaceAt((Owner.Parent.Alive()?.Position ?? default) + (Setup?.Position ?? default));

    public override void InitWith(TSetup? setup)
    {
        Setup = setup;
        if (setup is null)
            return;
        _whole = Owner.GetOrAdd<CanvasGroup>();
        Owner.LocalPosition = setup.Position;
        SetText();
    }

    public void ShowOnObject(SceneObject parent)
    {
        Owner.SetParent(parent);
        Show();
    }

    public float GetShadowHeight() => (Setup?.Position.Y ?? Owner.LocalPosition.Y) + Background.Top;

    public override void Destroy()
    {
        if (IsDestroyed)
            return;
        StopScaling();
        base.Destroy();
    }

    protected virtual void SetText() => SetLabel(Setup!.Label);

    /// <summary>Without a text the label is gone.</summary>
    protected void SetLabel(string text)
    {
        if (_label.Alive() is not { } label)
            return;
        label.Owner.Active = text.Length > 0;
        if (text.Length > 0)
            label.Value = text;
    }

    protected void ScaleUp(float time, Ease ease) => Scale(1, time, ease);

    protected void ScaleDown(float time, Ease ease) => Scale(0, time, ease);

    protected void StopScaling() => Tween.Cancel(Owner);

    /// <summary>Near the edges it comes over what it speaks of, beside the buttons, and fades as that leaves the view.</summary>
    protected override void OnLateFrame()
    {
        if (Setup is not { } setup || Owner.Parent is not { } parent || Camera.Main.Alive() is not { } camera)
            return;
        var middle = camera.Owner.Position - parent.Position - setup.Position;
        var view = new Vector2(camera.HalfHeight * camera.Aspect, camera.HalfHeight);
        float unit = 2 * view.Y / InterfaceCamera.ScreenSize.Y, buttons = SideButtons * unit, counters = view.Y * (1 - FreePart);
        float top = Math.Max(Background.Top, 0), side = Background.Width / 2;
        float x = setup.Position.X - Keep(side - middle.X, view.X, buttons, side) + Keep(side + middle.X, view.X, buttons, side);
        // A tall thing can be seen while its top lies under the counters: the bubble comes down along it.
        float height = Math.Max(setup.Position.Y, 0);
        var corner = CornerButtons * GrowingGroup.Growth * unit;
        float inCorner = Math.Abs(x - setup.Position.X - middle.X) + side - view.X + corner.X;
        float y = setup.Position.Y - Keep(top - middle.Y, view.Y, counters, top + height) + Math.Clamp(inCorner, 0, Keep(middle.Y, view.Y, corner.Y, 0));
        // What lies under the counters can't be seen either. Of a tall thing the part counts that is nearest to the middle.
        float nearest = Math.Clamp(0, middle.Y, middle.Y + height);
        FadeOutside(new Vector2(middle.X, Math.Max(counters - nearest, nearest)), view);
        if (Owner.LocalPosition.X == x && Owner.LocalPosition.Y == y)
            return;
        Owner.LocalPosition = Owner.LocalPosition with { X = x, Y = y };
        float reach = Math.Max(side - RoundCorner, 0), aside = Math.Clamp(setup.Position.X - x, -reach, reach);
        foreach (var tail in _tails)
            tail.LocalPosition = tail.LocalPosition with { X = aside };
    }

    /// <summary>Nobody needs it once what it speaks of can't be seen.</summary>
    /// <param name="place">Seen from the middle of the view.</param>
    /// <param name="view">Half its width and height.</param>
    protected void FadeOutside(Vector2 place, Vector2 view)
    {
        float outside = Math.Max(Math.Abs(place.X) - view.X, Math.Abs(place.Y) - view.Y);
        _whole.Alpha = 1 - Math.Clamp(outside * FadeSpeed / view.Y, 0, 1);
    }

    protected override void OnStart()
    {
        if (BackgroundTransform.Alive() is not { } background)
            return;
        background.Owner.GetOrAdd<ElementWithRectTransform>().OnSizeChanged = FitTouchArea;
        FitTouchArea();
    }

    /// <summary>How far to move away from an edge of the view, to stand beside what lies along it.</summary>
    /// <param name="reach">Of the bubble, seen from the middle of the view.</param>
    private static float Keep(float reach, float edge, float covered, float size) => Math.Clamp(reach - edge + covered, 0, size + covered);

    private void Scale(float to, float time, Ease ease)
    {
        StopScaling();
        Tween.Scale(Owner, to, time).Ease(ease).InRealTime();
    }

    private Rect PlaceAt(Vector3 point) => Rect.Around(Background.Center + point.AsVector2(), Background.Size);

    /// <summary>From the point that it stands on to its upper side.</summary>
    private void FitTouchArea()
    {
        if (_touchArea.Alive() is { } area)
            (area.Size, area.Offset) = (new Vector2(Background.Width, Background.Top), new Vector2(0, Background.Top / 2));
    }
}
