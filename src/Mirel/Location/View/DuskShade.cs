using Mirel.Location.Drawables;

namespace Mirel.Location;

/// <summary>Darkens the edges of the view, so that lamps and people draw the eye; in the evening hardly at all.</summary>
public sealed class DuskShade : Image
{
    protected override Color DrawnColor => base.DrawnColor with { A = Color.A * LocationLight.Shine };
}
