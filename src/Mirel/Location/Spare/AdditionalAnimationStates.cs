namespace Mirel.Location.Drawables;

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
    private const string AnyState = "any";

    [Authored] private string _startStateName = "";

    /// <summary>While it is active, this name keeps it so; "any" means all.</summary>
    [Authored] private string _endStateName = AnyState;

    [Authored] private Dictionary<string, float> _enabledSettings = [];
    [Authored] private Dictionary<string, float> _defaultSettings = [];

    private bool _isActive;

    public bool CanHandleState(string name) =>
        _isActive ? _endStateName is "" or AnyState || name == _endStateName : name == _startStateName;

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

/// <summary>Another model joins this one for an animation, and leaves when it has shown its own end.</summary>
public sealed class CompositeAnimationState : Component, IAdditionalAnimationState
{
    private const string AnyState = "any";

    /// <summary>A template, as that of the model.</summary>
    [Authored] private string _modelPart = "";

    [Authored] private string _startStateName = "";

    /// <summary>The animation that ends it; "any" for the next one.</summary>
    [Authored] private string _endStateName = AnyState;

    private SceneObject? _part;

    public bool CanHandleState(string name) =>
        _part.IsAlive() ? _endStateName is "" or AnyState || name == _endStateName : name == _startStateName;

    public void SetStateActive(bool isActive) { }

    public bool TryProcessState(string name, Drawable3DModel drawable)
    {
        if (_part.IsAlive() && name == _startStateName)
            return true;
        if (!CanHandleState(name))
            return false;
        if (_part.Alive() is { } part)
            EndState(part, name);
        else
            StartState(drawable);
        drawable.Animator?.Animate(name);
        return true;
    }

    private void StartState(Drawable3DModel drawable)
    {
        if (Assets.Get<SceneObject>(Drawable3DModel.MODELS_PATH + _modelPart) is not { } template)
            return;
        _part = template.Copy(drawable.Platform?.Rotate ?? Owner);
        _part.GetOrAdd<ModelAnimator>().Animate(_startStateName);
    }

    private void EndState(SceneObject part, string name)
    {
        if (part.Get<ModelAnimator>() is not { Animator: { } animator } moving)
        {
            part.Destroy();
            return;
        }
        animator.StateLeft += state =>
        {
            if (state == name)
                part.Destroy();
        };
        moving.Animate(name);
    }
}
