using Engine;

namespace Mirel.Location.Drawables;

/// <summary>Something on a model that comes and goes with the object's extra visuals, or with an animation.</summary>
public interface IAdditionalAnimationState : IMortal
{
    bool CanHandleState(string name);

    void SetStateActive(bool isActive);

    /// <returns>Whether the animation is its own business.</returns>
    bool TryProcessState(string name, Drawable3DModel drawable) => false;
}

/// <summary>A part of the model that shows only then.</summary>
public sealed class AdditionalModelAnimationState : Component, IAdditionalAnimationState
{
    [Authored] private string _startStateName = "";
    [Authored] private SceneObject? _controlObject;
    [Authored] private bool _isActive;

    public bool CanHandleState(string name) => name == _startStateName;

    public void SetStateActive(bool isActive)
    {
        _isActive = isActive;
        _controlObject.Alive()?.Active = isActive;
    }

    protected override void OnCreated() => SetStateActive(_isActive);
}

/// <summary>The model looks different then: its materials get other values.</summary>
public sealed class ShaderParametersAnimationState : Component, IAdditionalAnimationState
{
    [Authored] private string _startStateName = "";
    [Authored] private Dictionary<string, float> _enabledSettings = [];
    [Authored] private Dictionary<string, float> _defaultSettings = [];

    private bool _isActive;

    public bool CanHandleState(string name) => name == _startStateName;

    public void SetStateActive(bool isActive)
    {
        if (_isActive == isActive)
            return;
        _isActive = isActive;
        foreach (var renderer in Owner.GetAllInChildren<Graphic>())
        {
            foreach (var (name, value) in isActive ? _enabledSettings : _defaultSettings)
                renderer.OwnMaterial.SetFloat(name, value);
        }
    }
}
