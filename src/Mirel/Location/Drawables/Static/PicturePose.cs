namespace Mirel.Location.Drawables;

/// <summary>
/// How the pictures of an object lean, stretch and float over their foot, the middle of their lower edge. Only what is seen
/// moves: touches, depth and bubbles stay.
/// </summary>
/// <param name="sway">Degrees to either side, for plants.</param>
/// <param name="swell">Pixels up and down, for boats.</param>
public sealed class PicturePose(float sway, float swell)
{
    private const float Degree = MathF.PI / 180;
    private const float QuickestBreath = 3.5f;
    private const float SlowestBreath = 5;

    private Matrix4x4 _matrix;

    public bool IsBreathing => (sway != 0 || swell != 0) && !Configuration.Settings.IsWeakDevice;

    /// <summary>In degrees.</summary>
    public float Tilt { get; set; }

    public Vector2 Stretch { get; set; } = Vector2.One;

    /// <summary>The pictures show where they are.</summary>
    public bool IsPlain { get; private set; } = true;

    /// <summary>From there to where they show, in the world.</summary>
    public ref readonly Matrix4x4 Matrix => ref _matrix;

    /// <param name="foot">In the world. Each place has a breath of its own.</param>
    public void Update(Vector2 foot)
    {
        float breath = IsBreathing ? BreatheAt(foot) : 0;
        IsPlain = breath == 0 && Tilt == 0 && Stretch == Vector2.One;
        if (IsPlain)
            return;
        float lean = MathF.Tan(sway * Degree) * breath;
        // What stands on the ground leans over it without turning: its lower edge stays.
        var leaning = new Matrix3x2(1, 0, lean, 1, -lean * foot.Y, swell * breath);
        _matrix = new Matrix4x4(Matrix3x2.CreateScale(Stretch, foot) * Matrix3x2.CreateRotation(Tilt * Degree, foot) * leaning);
    }

    /// <summary>From -1 to 1.</summary>
    private static float BreatheAt(Vector2 foot)
    {
        float own = MathF.Abs(foot.X * 0.37f + foot.Y * 0.59f) % 1;
        float seconds = float.Lerp(QuickestBreath, SlowestBreath, own);
        return MathF.Sin(((float)(Time.Now % seconds) / seconds + own * 7) * MathF.Tau);
    }
}
