namespace Mirel.Location.Drawables;

/// <summary>The parts of a model from here on look different then.</summary>
public sealed class ShaderParametersAnimationState : Component, IAdditionalAnimationState
{
    private readonly Dictionary<MeshRenderer, Material?> _usual = [];

    [Authored] private string _startStateName = "";

    /// <summary>What their material has then, by name.</summary>
    [Authored] private Dictionary<string, float> _enabledSettings = [];

    public bool CanHandleState(string name) => name == _startStateName;

    public void SetStateActive(bool isActive)
    {
        foreach (var part in Owner.GetAllInChildren<MeshRenderer>(inactive: true))
        {
            // Back to the shared one, on which the light of the place changes.
            _usual.TryAdd(part, part.Material);
            part.Material = _usual[part];
            foreach (var (name, value) in isActive ? _enabledSettings : [])
                part.OwnMaterial.SetFloat(name, value);
        }
    }
}
