namespace Mirel.Location.Drawables;

/// <summary>Something about a model that is so only in states that name it among their extra visuals.</summary>
public interface IAdditionalAnimationState
{
    bool CanHandleState(string name);

    void SetStateActive(bool isActive);
}

/// <summary>A part that shows only then.</summary>
public sealed class AdditionalModelAnimationState : Component, IAdditionalAnimationState
{
    [Authored] private string _startStateName = "";
    [Authored] private SceneObject _controlObject;

    /// <summary>Before any state is known.</summary>
    [Authored] private bool _isActive;

    public bool CanHandleState(string name) => name == _startStateName;

    public void SetStateActive(bool isActive) => _controlObject.Active = _isActive = isActive;

    protected override void OnCreated() => SetStateActive(_isActive);
}
