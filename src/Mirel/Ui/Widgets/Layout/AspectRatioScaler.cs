namespace Kernova.UI;

/// <summary>Scales and shifts its object for narrow or wide screens, also when the window takes another shape.</summary>
[Requires(typeof(Area))]
public sealed class AspectRatioScaler : Component
{
    /// <summary>The first that fits counts.</summary>
    [Authored] private List<Scaler> _settings = [];

    private Scaler? _applied;

    protected override void OnStart()
    {
        Fit();
        Screen.Changed += Fit;
    }

    protected override void OnDestroyed() => Screen.Changed -= Fit;

    private void Fit()
    {
        float ratio = (float)Screen.Width / Screen.Height;
        var found = _settings.Find(entry => entry.MinAspectRatio <= ratio && ratio <= entry.MaxAspectRatio);
        if (found == _applied)
            return;
        Owner.LocalScale = found?.Scale ?? Vector3.One;
        Owner.Area!.AnchoredPosition += (found?.Offset ?? default) - (_applied?.Offset ?? default);
        _applied = found;
    }

    public sealed class Scaler
    {
        public float MinAspectRatio;
        public float MaxAspectRatio;
        public Vector3 Scale = Vector3.One;
        public Vector2 Offset;
    }
}
