using System.Numerics;
using Engine;
using Kernova.UI;
using Kernova.Utils;
using Match3;
using Match3.Infrastructure;
using Microsoft.Extensions.DependencyInjection;
using Mirel.App;
using Mirel.Economy;
using Mirel.Location;
using Mirel.Quests;

namespace Gallery;

/// <summary>
/// Plays the first place from its first quest to its last, without a window, and tells what each quest has cost: `diligent`. Levels are
/// won by a word, things that are to be crafted are simply there, and a full bag spares the waiting. Ends with 1 when the story stops.
/// </summary>
internal static class DiligentPage
{
    private const int Patience = 1500;
    private const int FullBag = 500;
    private const string Energy = "resources/energy";

    /// <summary>What leads on in a window, in the order of its worth.</summary>
    private static readonly string[] Forward = ["Skip", "Take", "Next", "Tap", "Repair", "Ok", "Start", "Go", "Close"];

    private static readonly string[] Materials = ["wood", "iron", "glass", "herb", "stone", "plank", "lens", "lamp", "potion", "rope", "cloth"];

    public static void Show(string[] options)
    {
        Storage.Root = Directory.CreateTempSubdirectory("mirel-diligent").FullName;
        Run();
        Directory.Delete(Storage.Root, recursive: true);
    }

    private static void Run()
    {
        Screen.Resize(1280, 720);
        using var game = new Game();
        EngineLog.Written += static entry =>
        {
            if (entry.Kind is not (LogKind.Info or LogKind.Warning))
                Console.WriteLine(entry.Text);
        };
        var splash = Boot.ShowSplash();
        using var services = GameServices.Bind();
        Boot.Begin(splash);
        Environment.ExitCode = Play(game) ? 0 : 1;
    }

    private static bool Play(Game game)
    {
        string quest = "";
        bool isRich = false;
        int spent = 0, before = 0, idle = 0;
        while (idle < Patience)
        {
            for (int frame = 0; frame < 20; frame++)
                game.Step();
            if (!GameState.IsReady || ObjectScene.IsSceneLoading)
            {
                Press(game);
                Thread.Sleep(5);
                continue;
            }
            if (!isRich)
            {
                isRich = true;
                foreach (string material in Materials.Where(static material => JConfigResource.Find("craft_items/grandfather/" + material) is not null))
                    PortfolioManager.Instance.AddItemToInventory("craft_items/grandfather/" + material, FullBag, ItemTypeEnum.GRIND);
            }
            int energy = PortfolioManager.Instance.ItemsCount(Energy);
            if (energy < before)
                spent += before - energy;
            if (energy < FullBag / 2)
                PortfolioManager.Instance.AddItemToInventory(Energy, FullBag, ItemTypeEnum.GRIND);
            before = PortfolioManager.Instance.ItemsCount(Energy);

            var active = GlobalQuestManager.Instance.GetActiveQuest();
            if ((active?.Name ?? "") != quest)
            {
                Console.WriteLine($"{(quest.Length > 0 ? quest : "The beginning")}: {spent} energy");
                (quest, spent, idle) = (active?.Name ?? "", 0, 0);
                // Every day has its own from then on.
                if (quest.StartsWith("quests/daily", StringComparison.Ordinal))
                    return true;
            }
            idle++;
            // Repairs take their time.
            SynchronousDateTime.DebugTimeShift += 5;
            if (Press(game) || active is null)
                continue;
            Work(active);
        }
        Console.WriteLine($"The story stops at {quest}: {string.Join("; ", GlobalQuestManager.Instance.GetActiveQuest()?.TaskList?.Where(static task => !task.IsComplete).Select(static task => task.Config.Description) ?? [])}");
        Console.WriteLine(string.Join("\n", Buttons().Select(static button => button.Owner.Path)));
        return false;
    }

    private static IEnumerable<Button> Buttons() => Game.Current.Scenes.FindAll<Button>().Where(static button => button is { Interactable: true, Owner.ActiveInTree: true });

    /// <summary>Something is open, and is led on or closed.</summary>
    private static bool Press(Game game)
    {
        var buttons = Buttons().Where(static button => !button.Owner.Path.Contains("MainBar", StringComparison.Ordinal)).ToList();
        foreach (string name in Forward)
        {
            if (buttons.Find(button => button.Owner.Path.Split('/').Contains(name)) is not { } found)
                continue;
            found.Press();
            game.Step();
            return true;
        }
        return InterfaceController.HasInstance() && InterfaceController.Instance.HasActiveWindows;
    }

    private static void Work(ObjectQuest quest)
    {
        if (quest.TaskList?.FirstOrDefault(task => !task.IsComplete && task.IsOpened(quest)) is not { } task || LocationController.Current is not { } location)
            return;
        if (GlobalQuestManager.GetTargetLocationObject(task.Config) is { } target)
        {
            location.Interactor.TryInteractWith(target, new Vector3(target.GetWorldCenter(), 0));
            return;
        }
        foreach (var evt in task.Config.EventList.ToList())
        {
            if (evt is Events.TokenActivationEvent { Event: "Match3LevelCompleted" } level)
            {
                while (M3LevelController.CurrentLevelId <= int.Parse(level.Item!))
                    M3Level.CompleteM3Level($"{M3LevelController.CurrentLevelId}");
            }
            else if (evt is Events.TokenActivationEvent { Event: "CraftingFinished" } craft)
            {
                Events.SignalsContext.Dispatch(Events.EventEnum.CraftingFinished, craft.Item!);
            }
        }
    }
}
