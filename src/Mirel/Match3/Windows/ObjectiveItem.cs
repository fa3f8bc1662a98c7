using System.Globalization;
using UI;

namespace Match3.Windows;

/// <summary>One thing to collect, with how many are missing.</summary>
public sealed class ObjectiveItem : Component
{
    [Authored] private Image _objectiveImage;
    [Authored] private Text _objectiveNonReachedText;
    [Authored] private SceneObject? _objectiveReachedPanel;

    /// <summary>Jumps when something is collected.</summary>
    [Authored] private UIScaleBounce? _bump;

    private int _targetAmount;

    public Sprite? TargetSprite => _objectiveImage.Sprite;

    /// <summary>Beside the number, in the world of the interface.</summary>
    public Vector2 IconPlace => _objectiveImage.Owner.Position.AsVector2();

    public void Show(Sprite? sprite, int count)
    {
        Owner.Active = true;
        _objectiveImage.Sprite = sprite;
        _targetAmount = count;
        SetCurrentCount(0);
    }

    public void Hide() => Owner.Active = false;

    public void SetCurrentCount(int count)
    {
        bool isReached = count >= _targetAmount;
        _objectiveNonReachedText.Value = isReached ? "" : (_targetAmount - count).ToString(CultureInfo.InvariantCulture);
        _objectiveReachedPanel.Alive()?.Active = isReached;
    }

    /// <summary>One has arrived, or was lost again.</summary>
    public void ChangeCount(int count)
    {
        SetCurrentCount(count);
        _bump.Alive()?.Impulse();
    }
}
