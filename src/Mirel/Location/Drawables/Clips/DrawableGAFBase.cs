using Kernova.Isometry;
using Newtonsoft.Json.Linq;

namespace Mirel.Location.Drawables;

/// <summary>An object that moves by itself: it shows one of its clips at a time.</summary>
public abstract class DrawableGAFBase : DrawableMeasuredByCollider
{
    private const float FadeSeconds = 0.5f;
    private const float AlphaSpeed = 6;

    private static readonly Color Gone = Color.White with { A = 0 };

    private readonly ColorTransition _colorTransition = new(Color.White, FadeSeconds, AlphaSpeed);
    private FigureClip? _shownClip;

    public override JConfigVisualBase Visual => VisualAnimated;

    protected JConfigVisualGAF VisualAnimated { get; private set; } = null!;

    protected Material? Light => VisualAnimated.IsBright ? null : LocationLight.Things;

    /// <summary>Where clips stand: on the middle of the object's first cell.</summary>
    protected static Vector3 ClipPosition => new(0, -Iso.CellY * 0.5f, 0);

    public override void TransitAlpha(float alpha, float duration)
    {
        _colorTransition.SetTimeout(duration);
        _colorTransition.LerpToColor(_colorTransition.Current with { A = alpha }, delay: 0);
    }

    public override float StartDestroying() => _colorTransition.LerpToColorDurable(Gone, withDelay: true, instant: false);

    public override string GetFrameName(int frame) => VisualAnimated.AnimsList.ElementAtOrDefault(frame - 1) ?? "";

    protected override void InitInternal(JToken visual) => VisualAnimated = ConfigManager.GetFromRaw<JConfigVisualGAF>(visual)!;

    protected override void OnFrame()
    {
        if (_colorTransition.Update())
            ApplyColor();
    }

    /// <summary>In place of the one that shows now; null for none.</summary>
    protected void ShowClip(FigureClip? clip)
    {
        if (_shownClip.Alive() is { } last && last != clip)
            last.Owner.Active = false;
        _shownClip = clip;
        ApplyColor();
    }

    private void ApplyColor()
    {
        if (_shownClip.Alive() is not { } clip)
            return;
        clip.Color = _colorTransition.Current;
        clip.Owner.Active = _colorTransition.Current.A > 0;
    }
}
