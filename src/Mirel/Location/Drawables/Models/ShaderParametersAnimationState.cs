namespace Mirel.Location.Drawables;

/// <summary>The parts of a model from here on look different then.</summary>
public sealed class ShaderParametersAnimationState : Component, IAdditionalAnimationState
{
    private const string AnyState = "any";

    private readonly Dictionary<MeshRenderer, Material?> _usual = [];

    [Authored] private string _startStateName = "";

    /// <summary>Once it is so, this name keeps it so; "any" for each.</summary>
    [Authored] private string _endStateName = AnyState;

    /// <summary>What their material has then, by name.</summary>
    [Authored] private Dictionary<string, float> _enabledSettings = [];

    /// <summary>What it has afterwards, where that is not as before.</summary>
    [Authored] private Dictionary<string, float> _defaultSettings = [];

    private bool _isActive;

    public bool CanHandleState(string name) =>
        !_isActive ? name == _startStateName : _endStateName is "" or AnyState || name == _endStateName;

    public void SetStateActive(bool isActive)
    {
        if (_isActive == isActive)
            return;
        _isActive = isActive;
        foreach (var part in Owner.GetAllInChildren<MeshRenderer>(inactive: true))
        {
            // Back to the shared one, on which the light of the place changes.
            _usual.TryAdd(part, part.Material);
            part.Material = _usual[part];
            foreach (var (name, value) in isActive ? _enabledSettings : _defaultSettings)
                part.OwnMaterial.SetFloat(name, value);
        }
    }
}
