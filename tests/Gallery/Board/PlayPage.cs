using Match3;
using Match3.ECS;
using Match3.ECS.Extensions;
using Match3.Elements;
using Match3.Infrastructure;
using Mirel.App;
using Mirel.Travel;

namespace Gallery;

/// <summary>
/// The game from any level on, with things to try: `--level 3 --items "bomb 3,4; fire 4,4" --do "tap 3,4; swap 3,4 Right"`.
/// Boosters, colours and most tiles of levels can be laid down, as special_bomb_empty, book or front_box_2, and lanterns where the level has
/// some; "wand 3,4" uses the wand, "send frog" has one fly to the board, "end 3,4" takes the last life of what covers a cell, as a gate,
/// "shuffle" mixes the gems, "size 800,900" changes the window in the middle of it all, and "win" ends the level. Each thing is done as soon
/// as the board listens after the one before. `--frames` counts from the last one. `--pig` has a piggy bank. `--paths` shows where items fall.
/// </summary>
internal static class PlayPage
{
    /// <summary>Tiles that only a whole level makes something of.</summary>
    private static readonly string[] LeftToLevels = ["gem_random", "gate_key_0", "front_sludger"];

    public static void Fill(Game game)
    {
        string[][] items = Split(Option("--items"));
        if (Array.Find(items, static item => !IsKnown(item[0])) is [var unknown, ..])
            throw new ArgumentException($"There is no item {unknown} to lay down.");
        Introductions.Begin();
        Events.SpecialEvents.Install();
        GameServices.Start();
        GameInterface.Start();
        GameState.Instance.SetGameIsReady();
        Pictures.BeginLater();
        LevelNeighbours.Guide = new NoGuide();
        if (CommandLine.Has("--pig"))
            Match3.Windows.UIPiggyBankPanelController.Instance.OnUnlocked(withAnimation: false);
        var starter = new SceneObject("Levels").Add<LevelsInOrder>();
        starter.Number = int.Parse(Option("--level") ?? "1");
        starter.Seed = int.Parse(Option("--seed") ?? "7");
        if (CommandLine.Has("--paths"))
            starter.Owner.Add<FallPaths>();
        starter.StartRoutine(Act(items, Split(Option("--do"))));
    }

    private static IEnumerator<Wait> Act(string[][] items, string[][] deeds)
    {
        yield return Wait.Until(static () => Contexts.sharedInstance.state is { hasMoveAvailability: true, moveAvailability.State: MoveCheckState.Found });
        var contexts = Contexts.sharedInstance;
        foreach (string[] item in items)
        {
            var cell = Cell(item[1]);
            if (contexts.items.GetItemIn(cell) is not { } old)
                continue;
            if (Enum.TryParse<BoosterType>(item[0], ignoreCase: true, out var booster))
            {
                contexts.items.RebornToBooster(old, booster);
            }
            else if (ForegroundItemData.DataToCageType(item[0]) is { Kind: { } cover } over)
            {
                cover.Create(contexts.frontItems, cell, over, ObjectScene.CurrentM3Level!.Config!);
            }
            else
            {
                old.isDestroyed = true;
                var tile = TileOf(item[0]);
                KindOf(tile)!.Create(contexts.items, cell, tile);
            }
        }
        foreach (string[] deed in deeds)
        {
            yield return Wait.Seconds(0.5f);
            if (deed[0] != "size")
                yield return Wait.Until(() => contexts.IsBoardCalmed() && !contexts.input.IsBlocked());
            if (deed[0] == "tap")
            {
                contexts.input.CreateClick(Cell(deed[1]));
                yield return Wait.Seconds(0.1f);
                contexts.input.CreateClick(Cell(deed[1]));
            }
            else if (deed[0] == "size")
            {
                yield return Wait.Seconds(0.4f);
                var size = Cell(deed[1]);
                Screen.Resize(size.x, size.y);
            }
            else if (deed[0] == "shuffle")
            {
                contexts.state.ReplaceMoveAvailability(MoveCheckState.NeedShuffle);
                contexts.state.moveAvailabilityEntity!.StartDelay(Configuration.Settings.ShuffleGemsDelayTicks);
            }
            else if (deed[0] == "win")
            {
                foreach (var target in contexts.state.GetEntities(StateMatcher.Target))
                    target.ReplaceCounter(target.target.TargetAmount);
            }
            else if (deed[0] == "wand")
            {
                contexts.state.isWandSelected = true;
                contexts.input.CreateClick(Cell(deed[1]));
            }
            else if (deed[0] == "send")
            {
                contexts.state.PrepareInGameBooster(Enum.Parse<BoosterType>(deed[1], ignoreCase: true), allowBoosterSpawnPoints: true);
            }
            else if (deed[0] == "end")
            {
                contexts.frontItems.GetItemIn(Cell(deed[1]), static cover => cover.hasLives)?.ReplaceLives(0);
            }
            else
            {
                contexts.input.CreateDrag(Cell(deed[1]), Direction(deed[2]));
            }
        }
        Pictures.BeginNow();
    }

    private static bool IsKnown(string item) => !LeftToLevels.Contains(item)
        && (Enum.TryParse<BoosterType>(item, ignoreCase: true, out _) || ForegroundItemData.DataToCageType(item)?.Kind is not null || KindOf(TileOf(item)) is not null);

    private static MiddleItemData TileOf(string item) =>
        MiddleItemData.DataToItemType(Enum.TryParse<ElementColor>(item, ignoreCase: true, out _) ? $"gem_{item.ToLowerInvariant()}" : item);

    private static ItemKind? KindOf(MiddleItemData tile) => tile.Kind ?? ItemKind.All.FirstOrDefault(kind => kind.IsOf(tile.Type));

    private static Direction4 Direction(string text) => text.ToLowerInvariant() switch
    {
        "left" => Direction4.Left,
        "right" => Direction4.Right,
        "up" => Direction4.Up,
        _ => Direction4.Down,
    };

    private static IntVector2 Cell(string text) => text.Split(',') is [var x, var y] ? new(int.Parse(x), int.Parse(y)) : default;

    private static string[][] Split(string? text) =>
        [.. (text ?? "").Split(';', StringSplitOptions.RemoveEmptyEntries).Select(static part => part.Split(' ', StringSplitOptions.RemoveEmptyEntries))];

    internal static string? Option(string name) => CommandLine.Value(name);

    /// <summary>Nothing to learn: the first levels are free at once, too.</summary>
    private sealed class NoGuide : ILevelGuide
    {
        public void ShowStartInfo(Match3Controller controller, M3Level level)
        {
            UIBorder.Instance?.ShowRandomStartEffect();
            UIBorder.Instance?.StartGameplay();
        }
    }
}
