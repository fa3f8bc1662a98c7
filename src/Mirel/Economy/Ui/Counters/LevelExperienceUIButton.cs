using UI.Setup.MainUI;

namespace UI;

/// <summary>The player's level and how far the next one is.</summary>
public sealed class LevelExperienceUIButton : UIMainButton<LevelExperienceButton>
{
    [Authored] private Text? _levelText;
    [Authored] private Slider? _progress;

    private static ExperienceManager Experience => ExperienceManager.Instance;

    protected override void Init()
    {
        Unsubscribe();
        Experience.OnLevelChanged += HandleOnLevelChanged;
        Experience.OnExperienceChanged += HandleOnExperienceChanged;
        HandleOnLevelChanged(Experience.ExperienceLevel, Experience.ExperienceLevelName);
    }

    protected override void OnDestroyed() => Unsubscribe();

    private void Unsubscribe()
    {
        Experience.OnLevelChanged -= HandleOnLevelChanged;
        Experience.OnExperienceChanged -= HandleOnExperienceChanged;
    }

    private void HandleOnLevelChanged(int level, string name)
    {
        _levelText.Alive()?.Value = name;
        HandleOnExperienceChanged(Experience.ExperienceAmount);
    }

    private void HandleOnExperienceChanged(int experience)
    {
        _progress.Alive()?.Part = Experience.ExpProgress;
    }
}
