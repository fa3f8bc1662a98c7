namespace Mirel.Location.Drawables;

/// <summary>A part of a model that shows only in states that name it among their extra visuals.</summary>
public sealed class AdditionalModelAnimationState : Component
{
    [Authored] private string _startStateName = "";
    [Authored] private SceneObject _controlObject = null!;

    public bool CanHandleState(string name) => name == _startStateName;

    public void SetStateActive(bool isActive) => _controlObject.Active = isActive;
}
