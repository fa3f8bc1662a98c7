namespace Match3.Windows;

/// <summary>What a level wants to be collected.</summary>
public sealed class LevelTargets : Component
{
    [Authored] private List<ObjectiveItem> _objectiveItems = [];

    /// <summary>As the level begins.</summary>
    public void ShowAll(LevelConfig? level)
    {
        var targets = level?.Targets ?? [];
        for (int i = 0; i < _objectiveItems.Count; i++)
        {
            if (targets.ElementAtOrDefault(i) is { type: not Target.NONE } target)
                _objectiveItems[i].Show(Configuration.ViewPrefabs.GetTargetSprite(target.type, target.colorId), target.amount);
            else
                _objectiveItems[i].Hide();
        }
    }

    /// <summary>As the board stands.</summary>
    public void ShowProgress()
    {
        var targets = Contexts.sharedInstance.state.GetTargetsSortedByPriority();
        for (int i = 0; i < _objectiveItems.Count; i++)
        {
            if (targets.ElementAtOrDefault(i) is { } target)
            {
                _objectiveItems[i].Show(Configuration.ViewPrefabs.GetTargetSprite(target), target.target.TargetAmount);
                _objectiveItems[i].SetCurrentCount(target.counter.Value);
            }
            else
            {
                _objectiveItems[i].Hide();
            }
        }
    }
}
