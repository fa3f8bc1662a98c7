namespace Kernova.UI;

/// <summary>Shows nothing itself: one text that drives several others, which differ in style.</summary>
public sealed class DuplicateText : Text
{
    [Authored] private List<Text> _textsForDuplicate = [];

    public DuplicateText() => CatchesTouches = false;

    protected override void OnEnabled() => OnLateFrame();

    protected override void OnLateFrame()
    {
        foreach (var text in _textsForDuplicate)
        {
            if (text.IsAlive())
                text.Value = Value;
        }
    }

    protected override void Build(Mesh mesh) { }
}
