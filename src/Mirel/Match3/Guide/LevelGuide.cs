using Match3.Hud;

namespace Match3.Infrastructure;

/// <summary>Every level on screen begins with its guide.</summary>
public sealed class LevelGuide : ILevelGuide
{
    public IReadOnlyCollection<IntVector2> GetUsedCells(M3Level level) =>
        [.. (ConfigMatch3Tutorial.Instance.GetLevelTutorial(level.Name) ?? []).SelectMany(static step => step.Nodes ?? []).Select(TutorialCells.Read)];

    public void ShowStartInfo(Match3Controller controller, M3Level level)
    {
        if (SectionMatch3Game.Instance is { } display)
        {
            controller.Owner.Add<M3GuiHelper>().Begin(display, controller, level);
            return;
        }
        UIBorder.Instance?.ShowRandomStartEffect();
        UIBorder.Instance?.StartGameplay();
    }
}

internal static class TutorialCells
{
    public static IntVector2 Read(List<int> cell) => new(cell[0], cell[1]);
}
