/*
 * Works out scales and positions for the gates' loading screen. ZoomParams turns the elapsed part
 * of a zoom into a factor k, and k into the scales of the back and front layers. LayoutParams
 * blends each LayoutObject between its wide and narrow settings. LoadingScreenVisualGates uses the
 * first in every zoom step, the second on creation and when the screen changes.
 */
namespace Mirel.Travel;

/// <summary>How the view moves towards the gates: a little when they open, and through them when the player goes on.</summary>
public sealed class ZoomParams
{
    [Authored] private float _backScaleIn = 1.05f;
    [Authored] private float _frontScaleIn = 1.1f;

    /// <summary>While the gates are closed.</summary>
    [Authored]
    public float Zoom0Value { get; set; } = 1;

    [Authored]
    public float Zoom1Value { get; set; }

    [Authored]
    public float Zoom1Duration { get; set; } = 0.75f;

    [Authored]
    public Curve Zoom1Curve { get; set; } = Curve.EaseInOut;

    [Authored]
    public float Zoom2Value { get; set; } = 3;

    [Authored]
    public float Zoom2Duration { get; set; } = 1;

    [Authored]
    public Curve Zoom2Curve { get; set; } = Curve.EaseInOut;

    /// <summary>
    /// A k of 0 gives scale 1, a k of 1 gives _backScaleIn, and larger ones go on growing. By
    /// default k = 3 makes 1.15 here and 1.3 in front.
    /// </summary>
    public Vector3 CalculateBackScale(float k) => new((_backScaleIn - 1) * k + 1);

    public Vector3 CalculateFrontScale(float k) => new((_frontScaleIn - 1) * k + 1);

    /// <summary>
    /// The clamp keeps a curve from overshooting either end. By default k falls from 1 to 0 here,
    /// and Zoom1To2Lerp goes on from there to 3.
    /// </summary>
    public float Zoom0To1Lerp(float k) => float.Lerp(Zoom0Value, Zoom1Value, Math.Clamp(Zoom1Curve.At(k), 0, 1));

    public float Zoom1To2Lerp(float k) => float.Lerp(Zoom1Value, Zoom2Value, Math.Clamp(Zoom2Curve.At(k), 0, 1));
}

/// <summary>Places and sizes of things between two shapes of the screen.</summary>
public sealed class LayoutParams
{
    [Authored] private Vector2 _narrowResolution = new(4, 3);
    [Authored] private Vector2 _wideResolution = new(16, 9);
    [Authored] private List<LayoutObject> _layouts = [];

    /// <summary>0 on wide screens, 1 on narrow ones.</summary>
    public float GetAspectK()
    {
        float wide = _wideResolution.X / _wideResolution.Y, narrow = _narrowResolution.X / _narrowResolution.Y;
        // With the defaults a 3:2 screen gives (1.5 - 1.778) / (1.333 - 1.778) = 0.625. The two
        // resolutions must differ in shape, or the divisor is zero.
        return Math.Clamp((Screen.Width / (float)Screen.Height - wide) / (narrow - wide), 0, 1);
    }

    public void SetupLayoutsByAspectRatio()
    {
        float k = GetAspectK();
        foreach (var layout in _layouts)
        {
            if (layout.Obj.Alive() is not { } placed)
                continue;
            placed.LocalPosition = new Vector3(Vector2.Lerp(layout.WidePosition, layout.NarrowPosition, k), 0);
            placed.LocalScale = new Vector3(Vector2.Lerp(layout.WideScale, layout.NarrowScale, k), 1);
        }
    }
}

/// <summary>
/// A scale left unset is one, but a position left unset is zero and puts the object at its parent's
/// origin.
/// </summary>
public sealed class LayoutObject
{
    [Authored]
    public SceneObject? Obj { get; set; }

    [Authored]
    public Vector2 WidePosition { get; set; }

    [Authored]
    public Vector2 NarrowPosition { get; set; }

    [Authored]
    public Vector2 WideScale { get; set; } = Vector2.One;

    [Authored]
    public Vector2 NarrowScale { get; set; } = Vector2.One;
}
