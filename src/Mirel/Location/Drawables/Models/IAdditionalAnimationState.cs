namespace Mirel.Location.Drawables;

/// <summary>Something on a model that comes and goes with the object's extra visuals, or with an animation.</summary>
public interface IAdditionalAnimationState : IMortal
{
    bool CanHandleState(string name);

    void SetStateActive(bool isActive);

    /// <returns>Whether the animation is its own business.</returns>
    bool TryProcessState(string name, Drawable3DModel drawable) => false;
}
