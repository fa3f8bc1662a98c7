namespace Kernova.UI;

/// <summary>Base of the framework's scene components.</summary>
public abstract class RootObject : Component
{
    public SceneObject MainTransform => Owner;

    [AlwaysAlive]
    public static Camera? MainCamera => Camera.Main.Alive();
}
