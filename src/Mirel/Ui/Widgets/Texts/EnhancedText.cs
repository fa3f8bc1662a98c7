namespace UI.Custom;

/// <summary>Tells when its letters have been set anew, and where they stand.</summary>
public sealed class EnhancedText : Text
{
    public event Action? OnTextGenerated;

    /// <summary>The middle of a letter, in the object's own space; zero for the first one, the last one and those that don't exist.</summary>
    public Vector3 CharPosition(int index)
    {
        if (index <= 0 || index >= Layout.Characters.Length - 1)
            return default;
        var middle = Vector3.Zero;
        foreach (ref readonly var corner in CornersOf(index))
            middle += corner.Position / 4;
        return middle;
    }

    protected override void Build(Mesh mesh)
    {
        base.Build(mesh);
        OnTextGenerated?.Invoke();
    }
}
