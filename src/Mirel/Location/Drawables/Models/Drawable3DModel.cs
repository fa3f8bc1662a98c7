using Kernova.Utils.Math;
using Newtonsoft.Json.Linq;

namespace Mirel.Location.Drawables;

/// <summary>
/// An object that a 3D model shows among the pictures. The model is a template under "Graphics3d/"; components on it say how it
/// turns and moves.
/// </summary>
public sealed class Drawable3DModel : DrawableMeasuredByCollider
{
    public const string MODELS_PATH = "Graphics3d/";

    /// <summary>Lowers the model into its cell, and leans it as the place is seen, in degrees.</summary>
    private const float CELL_ALIGN_VAL = -26.5f;

    private static readonly string Walk = nameof(CharacterAnimation.walk);

    private SceneObject? _modelObject;
    private string? _lastAnim;
    private string? _lastAnimState;
    private IReadOnlyList<string> _lastExtraVisuals = [];
    private List<IAdditionalAnimationState> _additionalStates = [];
    private List<CompositeAnimationState> _compositeAnimations = [];

    /// <summary>The model rests.</summary>
    public event Action? IdleStateEntered;

    public override JConfigVisualBase Visual => Visual3DModel;

    [AlwaysAlive]
    public ModelPlatform? Platform { get => field.Alive(); private set; }

    [AlwaysAlive]
    public ModelAnimator? Animator { get => field.Alive(); private set; }

    private JConfigVisual3DModel Visual3DModel { get; set; } = null!;

    public static CharacterAnimation GetCharacterAnimationByFrame(int frame) => frame switch
    {
        1 or 2 => CharacterAnimation.idle,
        3 or 4 => CharacterAnimation.walk,
        5 or 6 => CharacterAnimation.use,
        7 or 8 => CharacterAnimation.cast,
        _ => CharacterAnimation.none,
    };

    /// <summary>The light of the place falls on all parts that have no material of their own.</summary>
    public static void Light(SceneObject model)
    {
        foreach (var part in model.GetAllInChildren<MeshRenderer>(inactive: true))
            part.Material ??= LocationLight.Things;
    }

    public override void EnableCollider(bool isEnabled)
    {
        if (Owner.GetInChildren<BoxCollider>(inactive: true) is { } collider)
            collider.Enabled = isEnabled;
    }

    public override void PrepareToStart()
    {
        if (_modelObject.IsAlive() || Assets.Get<SceneObject>(MODELS_PATH + Visual3DModel.ModelName) is not { } template)
            return;
        _modelObject = template.Copy(Owner);
        _modelObject.LocalPosition = new Vector3(0, CELL_ALIGN_VAL, 0);
        _modelObject.LocalAngles = new Vector3(CELL_ALIGN_VAL, 0, 0);
        Light(_modelObject);
        LocationLightingFor3D.Instance.Process3DObject();
        (Platform, Animator) = (_modelObject.Get<ModelPlatform>(), _modelObject.Get<ModelAnimator>());
        _modelObject.Get<IdlesController>()?.IdleStateEntered += OnIdle;
        _additionalStates = _modelObject.GetAllInChildren<IAdditionalAnimationState>(inactive: true);
        _compositeAnimations = _modelObject.GetAllInChildren<CompositeAnimationState>(inactive: true);
        // What was taken for a state may have been the name of an animation.
        if (_lastAnimState is { } state && Animator?.TrySetState(state) == false)
            _lastAnim = state;
        Animate(_lastAnim);
        SetExtraVisuals(_lastExtraVisuals);
        RotateToDirection();
    }

    public override bool TrySetRoleState(CharacterAnimation animation, Vector2IntSys? step)
    {
        SetDirection(step);
        RotateToDirection();
        Animate(animation);
        return true;
    }

    public override bool SetState(string name, bool instant)
    {
        if (Animator is { } animator)
            return animator.TrySetState(name);
        _lastAnimState = name;
        return true;
    }

    public override void SetExtraVisuals(IReadOnlyList<string> names)
    {
        _lastExtraVisuals = names;
        foreach (var state in _additionalStates)
            state.SetStateActive(names.Any(state.CanHandleState));
    }

    public override bool SetFrame(int frame, bool instant)
    {
        CurrentStateIndex = frame - 1;
        return TrySetRoleState(GetCharacterAnimationByFrame(frame), CurrentDirection);
    }

    public override void Animate(string? animation)
    {
        if (!animation.IsFilled())
            return;
        _lastAnim = animation;
        if (Animator is { } animator && !_compositeAnimations.Exists(other => other.TryProcessState(animation, this)))
            animator.Animate(animation);
    }

    public override void Animate(CharacterAnimation animation)
    {
        if (_lastAnim == animation.ToString())
            return;
        _lastAnim = animation.ToString();
        Animator?.Animate(animation);
    }

    public override string GetFrameName(int frame) => GetCharacterAnimationByFrame(frame).ToString();

    protected override void InitInternal(JToken visual) => Visual3DModel = ConfigManager.GetFromRaw<JConfigVisual3DModel>(visual)!;

    private void RotateToDirection()
    {
        if (CurrentDirection is { } step)
            Platform?.SetRotation(MathF.Atan2(step.Y, -step.X) * (180 / MathF.PI));
    }

    /// <summary>What it did has come to its end, so that it can do the same again. A walk ends only with the way.</summary>
    private void OnIdle()
    {
        if (_lastAnim != Walk)
            _lastAnim = nameof(CharacterAnimation.idle);
        IdleStateEntered?.Invoke();
    }
}
