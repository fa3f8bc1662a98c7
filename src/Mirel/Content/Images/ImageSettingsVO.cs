namespace Mirel.Content;

/// <summary>An icon that gets an object of its own.</summary>
public sealed record ImageSettingsVO(TokenLibObject LibObject, SceneObject Parent)
{
    public string Layer { get; init; } = "Default";

    /// <summary>Its object is tagged as part of the interface.</summary>
    public bool isGUIItem { get; init; } = true;

    /// <summary>0 leaves it as it is.</summary>
    public float Scale { get; init; }

    /// <summary>A clock stands in for a picture that cannot be had.</summary>
    public bool UseTimer { get; init; }

    /// <summary>Length of the picture's longer side in the world; below 1 it keeps its own.</summary>
    public int iconSize { get; init; } = -1;
}
