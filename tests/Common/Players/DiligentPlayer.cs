using System.Numerics;
using Events;
using Kernova.Utils;
using Match3.ECS;
using Match3.Infrastructure;
using Mirel.Economy;
using Mirel.Location;
using Mirel.Location.Config;
using Mirel.Persistence;
using Mirel.Quests;

namespace Common;

/// <summary>Uses things directly and leaves levels to the bot, with its losses.</summary>
public sealed class DiligentPlayer(StoryLedger ledger) : StoryPlayer
{
    private const float SecondsForMove = 1;
    private const float SecondsAroundLevel = 15;
    private const float SecondsForCraft = 8;
    private const int SecondsForMail = 3600;

    /// <summary>By these Ilvie leads a new player to the first level.</summary>
    private readonly Queue<string> _firstSteps = new(["objects/shared/magic-cloud", "objects/grandfather/mailbox"]);

    /// <summary>Does what comes to mind, and follows the story only now and then.</summary>
    public bool IsWild { get; init; }

    private int _attempts;
    private int _won;

    /// <summary>Levels in a row that an object has got.</summary>
    private int _stages;

    public override void Act(ObjectQuest quest)
    {
        if (Place.Name == "location/grandfather" && _firstSteps.TryPeek(out string? first))
        {
            if (SaveFacade.Locations.GetCachedInteraction(Place.Name!, first) is { InteractionSucc: > 0 })
                _firstSteps.Dequeue();
            else
                Use(Place.Objects.FindByName(first)!);
        }
        else if (_attempts == 0)
        {
            PlayLevel();
        }
        else if (!IsWild || Luck.Source.Next(4) == 0 || !FollowWhim(Luck.Source))
        {
            base.Act(quest);
        }
    }

    protected override void Interact(LocationObject obj)
    {
        var config = obj.Config!;
        if (config.GetStateToken(obj.StateName).Click?.State is not { } next
            || config.GetStateToken(next).Script is not { Type: ModifierScriptType.M3Level } level)
        {
            Place.Interactor.TryInteractWith(obj, new Vector3(obj.GetWorldCenter(), 0));
            return;
        }
        int won = _won;
        PlayLevel();
        if (_won == won || ++_stages < level.Stages)
            return;
        _stages = 0;
        obj.ChangeState(level.State!);
    }

    protected override void Make(JConfigRecipe recipe)
    {
        if (!Portfolio.CraftLocationRecipe(recipe))
            return;
        ledger.Pass(SecondsForCraft);
        SignalsContext.Dispatch(EventEnum.CraftingFinished, recipe.Self);
    }

    protected override void PlayLevel()
    {
        Portfolio.UpdateLivesRestore();
        if (!Portfolio.HasLives)
        {
            ledger.Wait(Portfolio.LifeRestoreTime - SynchronousDateTime.UtcNowTimeStamp + 1);
            return;
        }
        if (M3LevelController.CurrentLevel is not { } next)
        {
            // What is missing comes again, like the mail.
            ledger.Wait(SecondsForMail);
            return;
        }
        _attempts++;
        var level = new M3Level(next.LevelName, next.LevelName, match3GameEnded: M3LevelController.OnResult);
        using var bot = new LevelBot(level.Config!, new LevelRunParams { RandomSeed = Luck.Source.Next() });
        bot.Play();
        ledger.PassLevel(bot.IsWon, bot.Ticks / 60f + bot.MovesMade * SecondsForMove + SecondsAroundLevel);
        level.CollectedCoins = bot.Contexts.state.collectedCoins.Count;
        _won += bot.IsWon ? 1 : 0;
        if (bot.IsWon)
            level.WinMatch3Silent();
        else
            level.LoseMatch3Debug();
    }
}
