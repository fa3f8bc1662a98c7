namespace Mirel.Location.Drawables;

/// <summary>Another model joins this one for an animation, and leaves in its own way when that ends.</summary>
public sealed class CompositeAnimationState : Component
{
    private const string AnyState = "any";

    /// <summary>A template, as that of the model.</summary>
    [Authored] private string _modelPart = "";

    [Authored] private string _startStateName = "";

    /// <summary>The animation that ends it; "any" for the next one, whatever it is, which then always does.</summary>
    [Authored] private string _endStateName = AnyState;

    private SceneObject? _part;

    /// <returns>Whether the animation is its own business.</returns>
    public bool TryProcessState(string name, Drawable3DModel drawable)
    {
        if (_part.Alive() is not { } part)
        {
            if (name != _startStateName)
                return false;
            StartState(drawable);
        }
        else if (name == _startStateName)
        {
            return true;
        }
        else if (_endStateName is "" or AnyState || name == _endStateName)
        {
            (_part, _endStateName) = (null, name);
            EndState(part, name);
        }
        else
        {
            return false;
        }
        drawable.Animator?.Animate(name);
        return true;
    }

    private void StartState(Drawable3DModel drawable)
    {
        if (Assets.Get<SceneObject>(Drawable3DModel.MODELS_PATH + _modelPart) is not { } template)
            return;
        _part = template.Copy(drawable.Platform?.Rotate ?? Owner);
        // Both become one model, of which the near parts hide the far ones.
        foreach (var solid in _part.GetAllInChildren<Solid>(inactive: true))
            solid.Destroy();
        Drawable3DModel.Light(_part);
        _part.GetOrAdd<ModelAnimator>().Animate(_startStateName);
    }

    private static void EndState(SceneObject part, string name)
    {
        if (part.Get<ModelAnimator>() is not { Animator: { } animator } moving || !animator.Has(name))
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
