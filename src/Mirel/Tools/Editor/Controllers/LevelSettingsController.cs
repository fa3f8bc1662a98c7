/*
 * Passes each value from the settings panel straight into the LevelSettings object it was given,
 * which it shares with whoever else holds it. Most setters store the value as it comes, without
 * checking its range; targets, hat drops and tags are converted first.
 */
using Match3;
using HatDrop = Match3.HatParams.Drop;

namespace LevelEditor;

/// <summary>Writes down what the panel of settings tells.</summary>
public sealed class LevelSettingsController(LevelSettings settings)
{
    public void SetName(string name) => settings.LevelName = name;

    public void SetBoardShift(IntVector2 shift) => settings.Shift = shift;

    public void SetMoves(int count) => settings.MovesCount = count;

    /// <summary>
    /// The title decides both the kind of target and its colour; the count is set separately and
    /// stays as it was.
    /// </summary>
    public void SetTarget1(string title) => SetTarget(settings.Target1, title);

    public void SetTarget1Count(int count) => settings.Target1.Count = count;

    public void SetTarget2(string title) => SetTarget(settings.Target2, title);

    public void SetTarget2Count(int count) => settings.Target2.Count = count;

    public void SetGemsSpawnToggle(GemColor color, bool value) => settings.GemsSpawnSettings[color].IsActive = value;

    public void SetGemsSpawnWeight(GemColor color, int weight) => settings.GemsSpawnSettings[color].Weight = weight;

    public void SetCoinsSpawnType(int type) => settings.CoinsSpawnLives = type;

    public void SetCoinsSpawnWeight(int weight) => settings.CoinsWeight = weight;

    public void SetCoinsSpawnMoreThenTarget(int moreThenTarget) => settings.CoinsMoreThenTarget = moreThenTarget;

    public void SetMaxBooksOnBoard(int value) => settings.MaxBooksOnBoard = value;

    public void SetLanternLives(int color, int lives) => settings.LanternLives[color] = lives;

    /// <param name="gate">From 0.</param>
    public void SetGateLocks(int gate, int locks) => settings.GatesLocks[gate] = locks;

    /// <param name="color">From 0.</param>
    public void SetGateKeysWeight(int color, int weight) => settings.GateKeysWeight[color] = weight;

    /// <summary>
    /// The enum's number is the position in the list, so renumbering StartBoosterType would move
    /// the stored priorities.
    /// </summary>
    public void SetBoostersPriority(StartBoosterType boosterType, bool isEnabled) => settings.BoostersPriority[(int)boosterType] = isEnabled;

    /// <summary>
    /// Drops are numbered from 1 but stored from 0: the drop with value 1 goes into slot 0.
    /// </summary>
    public void SetHatDrop(int hatId, HatDrop drop, int weight) => settings.HatSpawnSettings[hatId][(int)drop - 1] = weight;

    /// <summary>
    /// Splits at commas only and keeps spaces: "a, b" gives "a" and " b". The former tags are
    /// replaced as a whole.
    /// </summary>
    public void SetTags(string text) => settings.Tags = [.. text.Split(',')];

    private static void SetTarget(LevelTarget target, string title) => (target.Target, target.ColorId) = LevelSettings.GetTargetTypeFromString(title);
}
