namespace Kernova.UI;

/// <summary>Something of the world that can speak.</summary>
public interface ISpeaker
{
    /// <summary>Null once it is gone.</summary>
    SceneObject? SceneObject { get; }

    /// <summary>Where its bubble points to, in the world.</summary>
    Vector3 GetBubblePosition();
}
