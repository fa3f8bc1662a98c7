/*
 * Passes the player's experience and level on from PortfolioManager. It keeps no numbers of its
 * own: the properties go straight to PortfolioManager.Instance, whether or not Init has run here.
 * Init links the two events to those of the portfolio, so their listeners hear nothing before it.
 */
namespace Mirel.Economy;

/// <summary>What the level display reads. The numbers are those of <see cref="PortfolioManager"/>.</summary>
public sealed class ExperienceManager : Singleton<ExperienceManager>
{
    public const string RESOURCES_EXP = PortfolioManager.RESOURCES_EXP;

    private bool _isInitialized;

    public event Action<int>? OnExperienceChanged;

    /// <summary>Gets the new level and its name.</summary>
    public event Action<int, string>? OnLevelChanged;

    public static bool IsInitialized => Instance._isInitialized;

    public static JConfigLevels? LevelConfig => PortfolioManager.LevelConfig;

    public int ExperienceAmount { get => Portfolio.ExperienceAmount; set => Portfolio.ExperienceAmount = value; }

    public int ExperienceLevel => Portfolio.ExperienceLevel;

    public string ExperienceLevelName => Portfolio.ExperienceLevelName;

    public int LevelIndexByExp => Portfolio.LevelIndexByExp;

    public float ExpProgress => Portfolio.ExpProgress;

    private static PortfolioManager Portfolio => PortfolioManager.Instance;

    /// <summary>Once the save is loaded.</summary>
    public void Init()
    {
        // A second run would subscribe again, and each change would then be announced twice.
        if (_isInitialized)
            return;
        _isInitialized = true;
        // Listeners here get only the first argument of the portfolio's event; the second is
        // dropped.
        Portfolio.OnExperienceChanged += (experience, _) => OnExperienceChanged?.Invoke(experience);
        Portfolio.OnLevelChanged += (level, name) => OnLevelChanged?.Invoke(level, name);
    }

    public void CheckLevelUp() => Portfolio.CheckLevelUp();

    public void SendMaxLevelExceededError() => Portfolio.SendMaxLevelExceededError();
}
