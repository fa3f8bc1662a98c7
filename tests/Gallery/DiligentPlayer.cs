using System.Numerics;
using Events;
using Kernova.Extensions;
using Kernova.Utils;
using Match3.ECS;
using Match3.Infrastructure;
using Match3.Tests;
using Mirel.Economy;
using Mirel.Location;
using Mirel.Location.Config;
using Mirel.Persistence;
using Mirel.Quests;

namespace Gallery;

/// <summary>
/// Follows the quests of a place as a player would. What is missing is looked for in trash or made in the cauldron; when the energy is
/// used up, or everything takes its time, the next level is played: by the bot, with its losses.
/// </summary>
internal sealed class DiligentPlayer(StoryLedger ledger)
{
    private const float SecondsForMove = 1;
    private const float SecondsAroundLevel = 15;
    private const float SecondsForCraft = 8;

    /// <summary>By these Ilvie leads a new player to the first level.</summary>
    private readonly Queue<string> _firstSteps = new(["objects/shared/magic-cloud", "objects/grandfather/mailbox"]);

    private int _attempts;

    /// <summary>Something that the story needs and that nobody can get by playing.</summary>
    public string? Missing { get; private set; }

    private static PortfolioManager Portfolio => PortfolioManager.Instance;

    private static LocationController Place => LocationController.Current!;

    /// <summary>One step on the way.</summary>
    public void Act(ObjectQuest quest)
    {
        if (_firstSteps.TryPeek(out string? first))
        {
            if (SaveFacade.Locations.GetCachedInteraction(Place.Name!, first) is { InteractionSucc: > 0 })
                _firstSteps.Dequeue();
            else
                Use(Place.Objects.FindByName(first)!);
        }
        else if (_attempts == 0 || !quest.TaskList!.Where(task => !task.IsComplete && task.IsOpened(quest)).Any(task => WorkOn(task.Config)))
        {
            PlayLevel();
        }
    }

    /// <returns>False when only time helps.</returns>
    private bool WorkOn(TokenTask task)
    {
        if (task.CraftedItem is { } wanted)
            Get(wanted);
        else if (GlobalQuestManager.GetTargetLocationObject(task) is { } target)
            return Use(target);
        else
            PlayLevel();
        return true;
    }

    private bool Use(LocationObject obj)
    {
        if (LocationNeighbours.Crafting.GetCraftOrRepairEndTime(obj) is not null)
            return false;
        if (PriceOf(obj).Find(static needed => Portfolio.ItemsCount(needed.Item) < needed.Value) is { } missing)
            Get(missing.Item!);
        else
            Place.Interactor.TryInteractWith(obj, new Vector3(obj.GetWorldCenter(), 0));
        return true;
    }

    /// <summary>What the next use takes, and the repair that it leads to.</summary>
    private static List<TokenStateItemNeeded> PriceOf(LocationObject obj)
    {
        if (obj.Config?.GetStateToken(obj.StateName).Click is not { } click)
            return [];
        var repair = click.State is { } next && obj.Config.GetStateToken(next).Script is { Type: ModifierScriptType.RepairWindow }
            ? BalanceManager.Instance.GetRecipeWithoutTracking("grandfather", obj.Name, next)
            : null;
        return [.. click.ItemNeededList, .. repair?.Components ?? []];
    }

    private void Get(string item)
    {
        if (item == PortfolioManager.RESOURCES_ENERGY)
            PlayLevel();
        else if (BalanceManager.Instance.GetLocationCraftRecipes().Find(recipe => recipe.Result == item) is { } recipe)
            Craft(recipe);
        else if (Place.Objects.FirstOrDefault(obj => obj.IsActive && Drops(obj, item)) is { } trash)
            Use(trash);
        else
            Missing = item;
    }

    private static bool Drops(LocationObject obj, string item) =>
        obj.Config?.GetStateToken(obj.StateName).Click is { } click && click.DropList.Exists(drop => drop.Item == item);

    private void Craft(JConfigRecipe recipe)
    {
        if (recipe.GetLockingM3Level() is not null)
        {
            PlayLevel();
        }
        else if (recipe.Components.Find(static needed => needed.Item.IsFilled() && Portfolio.ItemsCount(needed.Item) < needed.Value) is { } missing)
        {
            Get(missing.Item!);
        }
        else if (Portfolio.CraftLocationRecipe(recipe))
        {
            ledger.Pass(SecondsForCraft);
            SignalsContext.Dispatch(EventEnum.CraftingFinished, recipe.Self);
        }
    }

    private void PlayLevel()
    {
        Portfolio.UpdateLivesRestore();
        if (!Portfolio.HasLives)
        {
            ledger.Wait(Portfolio.LifeRestoreTime - SynchronousDateTime.UtcNowTimeStamp + 1);
            return;
        }
        if (M3LevelController.CurrentLevel is not { } next)
        {
            Missing = "another level";
            return;
        }
        _attempts++;
        var level = new M3Level(next.LevelName, next.LevelName, match3GameEnded: M3LevelController.OnResult);
        using var bot = new LevelBot(level.Config!, new LevelRunParams { RandomSeed = Luck.Source.Next() });
        bot.Play();
        ledger.PassLevel(bot.IsWon, bot.Ticks / 60f + bot.MovesMade * SecondsForMove + SecondsAroundLevel);
        level.CollectedCoins = bot.Contexts.state.collectedCoins.Count;
        if (bot.IsWon)
            level.WinMatch3Silent();
        else
            level.LoseMatch3Debug();
    }
}
