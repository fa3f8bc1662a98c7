namespace UI.Custom;

/// <summary>Shows nothing itself: one text in several layers, such as a rim, a shadow and a face.</summary>
public sealed class MultiLayerText : Text
{
    /// <summary>The lowest first.</summary>
    [Authored] private List<Text> _layers = [];

    private string? _shown;

    public MultiLayerText() => CatchesTouches = false;

    public void UpdateText()
    {
        _shown = Value;
        foreach (var layer in _layers)
            layer.Alive()?.Value = Value;
    }

    protected override void OnStart() => UpdateText();

    protected override void OnLateFrame()
    {
        if (_shown != Value)
            UpdateText();
    }

    protected override void Build(Mesh mesh) { }
}
