using UI;
using UI.Drop;

namespace Match3.Hud;

/// <summary>In bonus time: the crystals that the level pays.</summary>
public sealed class TargetCoinsItem : Component, IDropTarget
{
    [Authored] private Text _countText;
    [Authored] private UIScaleBounce _bump;
    [Authored] private TargetPanelViewAnimator _animator;

    private int _currentAmount;

    public void Show(int count)
    {
        _animator.Show();
        SetCurrentCount(count);
    }

    public void Hide() => Owner.Active = false;

    public void IncreaseCurrentCount(int amount)
    {
        SetCurrentCount(_currentAmount + amount);
        _bump.Impulse();
    }

    public Vector2? GetDropPosition() => Owner.Position.AsVector2();

    private void SetCurrentCount(int count)
    {
        _currentAmount = count;
        _countText.Value = PriceText.Of(count);
    }
}
