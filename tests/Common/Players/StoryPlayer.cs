using Events;
using Kernova.Extensions;
using Mirel.App;
using Mirel.Config;
using Mirel.Economy;
using Mirel.Location;
using Mirel.Location.Config;
using Mirel.Quests;
using Mirel.Travel;

namespace Common;

/// <summary>
/// Follows the quests of a place as a player would. What is missing is looked for in trash or made in the cauldron; when the energy is
/// used up, or everything takes its time, the next level is played. How things are done is up to the kind of player.
/// </summary>
public abstract class StoryPlayer
{
    /// <summary>Something that the story needs and that nobody can get by playing.</summary>
    public string? Missing { get; protected set; }

    /// <summary>The tasks that are left.</summary>
    public static string Tell(ObjectQuest quest) =>
        string.Join(", ", quest.TaskList!.Where(static task => !task.IsComplete).Select(static task => task.Config.Description));

    /// <summary>The main story has been told to its end.</summary>
    public static bool HasSeenAll => GlobalQuestManager.Instance
        .GetQuestLines(QuestLineTypeEnum.MainQuestLine)
        .TrueForAll(static line => line.CurrentState == QuestLineStateEnum.Complete);

    protected static PortfolioManager Portfolio => PortfolioManager.Instance;

    protected static LocationController Place => LocationController.Current!;

    /// <summary>One step on the way.</summary>
    public virtual void Act(ObjectQuest quest)
    {
        if (!quest.TaskList!.Where(task => !task.IsComplete && task.IsOpened(quest)).Any(task => WorkOn(task.Config)))
            PlayLevel();
    }

    /// <summary>Nothing is left to do here: the player takes the road to where the story goes on, or one place nearer to it.</summary>
    public void Travel()
    {
        if (HasSeenAll)
            return;
        var story = GlobalQuestManager.Instance.GetQuestLines(QuestLineTypeEnum.MainQuestLine);
        int here = story.FindIndex(static line => line.Name == ObjectScene.GetCurrentQuestlineName());
        if (Place.Objects.FirstOrDefault(obj => obj.IsActive && FindGoal(obj) is { } goal && story.IndexOf(goal) > here) is { } signpost)
            Interact(signpost);
    }

    /// <summary>It can be paid.</summary>
    protected abstract void Interact(LocationObject obj);

    /// <summary>All its parts are there.</summary>
    protected abstract void Make(JConfigRecipe recipe);

    protected abstract void PlayLevel();

    protected void Use(LocationObject obj)
    {
        if (FindRepair(obj)?.GetLockingM3Level() is not null)
            PlayLevel();
        else if (PriceOf(obj).Find(static needed => Portfolio.ItemsCount(needed.Item) < needed.Value) is { } missing)
            Get(missing.Item!);
        else
            Interact(obj);
    }

    /// <returns>False when only time helps.</returns>
    private bool WorkOn(TokenTask task)
    {
        if (task.CraftedItem is { } wanted)
            Get(wanted);
        else if (GlobalQuestManager.GetTargetLocationObject(task) is not { } target)
            PlayLevel();
        else if (LocationNeighbours.Crafting.GetCraftOrRepairEndTime(target) is not null || !target.IsActive)
            return false;
        else if (!IsInReach(target)
            && Place.Objects.FirstOrDefault(static obj => obj.IsActive && obj.Tags.Contains("trash") && IsInReach(obj)) is { } inTheWay)
            Use(inTheWay);
        else
            Use(target);
        return true;
    }

    /// <summary>The questline of the place that a tap leads to.</summary>
    private static GlobalQuestLine? FindGoal(LocationObject obj) =>
        obj.Config?.GetStateToken(obj.StateName).Click?.DispatchList.Find(static dispatch => dispatch.Event == nameof(EventEnum.EnterLocation))?.Item is { } place
            ? GlobalQuestManager.Instance.FindQuestLine(JConfigContentMap.GetQuestlineForLocation(place))
            : null;

    /// <summary>What the next use takes, and the repair that it leads to.</summary>
    private static List<TokenStateItemNeeded> PriceOf(LocationObject obj) =>
        [.. obj.Config?.GetStateToken(obj.StateName).Click?.ItemNeededList ?? [], .. FindRepair(obj)?.Components ?? []];

    private static JConfigRecipe? FindRepair(LocationObject obj) =>
        obj.Config is { } config
        && config.GetStateToken(obj.StateName).Click?.State is { } next
        && config.GetStateToken(next).Script is { Type: ModifierScriptType.RepairWindow }
            ? BalanceManager.Instance.GetRecipeWithoutTracking(ObjectScene.GetCurrentQuestlineName()!.Replace(ObjectScene.QuestlineFolder, ""), obj.Name, next)
            : null;

    private void Get(string item)
    {
        if (item == PortfolioManager.RESOURCES_ENERGY)
            PlayLevel();
        else if (BalanceManager.Instance.GetLocationCraftRecipes().Find(recipe => recipe.Result == item) is { } recipe)
            Craft(recipe);
        else if (Place.Objects.FirstOrDefault(obj => obj.IsActive && Drops(obj, item) && IsInReach(obj)) is { } trash)
            Use(trash);
        else if (Place.Objects.Any(obj => !Drops(obj, item) && obj.Config?.States.Values.Any(state => Drops(state, item)) == true))
            // It comes again after a while.
            PlayLevel();
        else
            Missing = item;
    }

    /// <summary>Whatever can be paid now, without any plan.</summary>
    protected bool FollowWhim(Random random)
    {
        LocationObject[] things = [.. Place.Objects.Where(CanBeUsedNow)];
        JConfigRecipe[] recipes = [.. BalanceManager.Instance.GetLocationCraftRecipes().Where(CanBeMadeNow)];
        int choice = random.Next(things.Length + recipes.Length + 1);
        if (choice < things.Length)
            Interact(things[choice]);
        else if (choice < things.Length + recipes.Length)
            Make(recipes[choice - things.Length]);
        return choice < things.Length + recipes.Length;
    }

    private static bool CanBeUsedNow(LocationObject obj) =>
        obj.IsActive && obj.Config?.GetStateToken(obj.StateName).Click is not null && FindRepair(obj)?.GetLockingM3Level() is null
        && PriceOf(obj).TrueForAll(static needed => Portfolio.ItemsCount(needed.Item) >= needed.Value) && IsInReach(obj);

    private static bool CanBeMadeNow(JConfigRecipe recipe) =>
        recipe.Result.IsFilled() && recipe.GetLockingM3Level() is null
        && recipe.Components.TrueForAll(static needed => !needed.Item.IsFilled() || Portfolio.ItemsCount(needed.Item) >= needed.Value);

    /// <summary>Some things lie on the other side of a stream.</summary>
    private static bool IsInReach(LocationObject obj) => obj.CanBeInteractedRemotely || Place.Interactor.GetAvatarPathTo(obj) is not null;

    private static bool Drops(LocationObject obj, string item) => obj.Config is { } config && Drops(config.GetStateToken(obj.StateName), item);

    private static bool Drops(TokenState state, string item) => state.Click is { } click && click.DropList.Exists(drop => drop.Item == item);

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
        else
        {
            Make(recipe);
        }
    }
}
