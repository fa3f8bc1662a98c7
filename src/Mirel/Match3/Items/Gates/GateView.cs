using Match3.ECS.Components;

namespace Match3.ECS.View;

/// <summary>One cell of a gate: sand, which flies off to the gate's lamp when the gate opens.</summary>
public class GateView : EntityView<FrontItemsEntity>
{
    private const string Death = "sand_disappear";

    [Authored] private StateAnimator _animator;
    [Authored] private Particles _flyingSand;

    /// <summary>Tells that an item lies below.</summary>
    [Authored] private SpriteRenderer _hiddenItem;

    public void Init(SceneObject forceField, bool hasHiddenItem)
    {
        _flyingSand.Magnet = forceField;
        _hiddenItem.Owner.Active = hasHiddenItem;
    }

    protected override void OnEntityComponentAdded(IEntity entity, int index, IComponent component)
    {
        if (component is DestroyingComponent)
            _animator.SetTrigger(Death);
    }
}
