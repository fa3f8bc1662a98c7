using System.Globalization;
using Engine;

namespace Match3.Windows;

/// <summary>One thing to collect, with how many are missing.</summary>
public sealed class ObjectiveItem : Component
{
    [Authored] private Image _objectiveImage = null!;
    [Authored] private Text _objectiveNonReachedText = null!;
    [Authored] private SceneObject? _objectiveReachedPanel;

    private int _targetAmount;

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
}
