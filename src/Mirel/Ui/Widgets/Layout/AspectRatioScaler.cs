namespace Kernova.UI;

/// <summary>Scales and shifts its object for narrow or wide screens, once.</summary>
[Requires(typeof(Area))]
public sealed class AspectRatioScaler : Component
{
    /// <summary>The first that fits counts.</summary>
    [Authored] private List<Scaler> _settings = [];

    protected override void OnStart()
    {
        float ratio = (float)Screen.Width / Screen.Height;
        if (_settings.Find(entry => entry.MinAspectRatio <= ratio && ratio <= entry.MaxAspectRatio) is not { } found)
            return;
        Owner.LocalScale = found.Scale;
        Owner.Area!.AnchoredPosition += found.Offset;
    }

    public sealed class Scaler
    {
        public float MinAspectRatio;
        public float MaxAspectRatio;
        public Vector3 Scale = Vector3.One;
        public Vector2 Offset;
    }
}
