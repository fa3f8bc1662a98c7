using Mirel.Location.Config;
using UI.Setup.Craft;
using UI.Setup.Repair;

namespace Mirel.Crafting;

/// <summary>An object on which recipes can be made.</summary>
public interface ICraftController
{
    void StartCrafting(JConfigRecipe recipe);

    /// <summary>Whose recipes hold here; without its folder.</summary>
    string GetQuestlineName();
}

/// <summary>
/// Crafts and repairs one object. What is paid, when it ends and which state the object is in go into the save together, so
/// the game can end at any moment.
/// </summary>
public sealed class ObjectCraftProcessor(LocationObject obj) : ICraftController
{
    /// <summary>In seconds; more than lies between two windows that come up by themselves.</summary>
    private const float CalmBeforeCollecting = 0.6f;

    private CraftProgress? _craftAdapter;
    private RepairProgress? _repairAdapter;
    private CraftRing? _ring;
    private bool _isUpdateRunning;

    /// <summary>Of the state that waits for the craft or the repair, and what leads out of it.</summary>
    private (ObjectState State, TokenStateScript Script)? _awaited;

    public bool IsCraftInProgress => _craftAdapter is { IsInProgress: true } || _repairAdapter is { IsInProgress: true };

    private CraftProgress CraftAdapter
    {
        get
        {
            if (_craftAdapter is not null)
                return _craftAdapter;
            _craftAdapter = new CraftProgress(this, obj.Name);
            _ring = new CraftRing(obj, _craftAdapter);
            _craftAdapter.Finished += ShowBubble;
            _craftAdapter.Collected += OnCraftComplete;
            return _craftAdapter;
        }
    }

    private RepairProgress RepairAdapter
    {
        get
        {
            if (_repairAdapter is not null)
                return _repairAdapter;
            _repairAdapter = new RepairProgress(obj.Config!);
            _repairAdapter.Finished += OnRepairFinished;
            return _repairAdapter;
        }
    }

    public string GetQuestlineName()
    {
        string location = obj.Location.Name ?? "";
        if (JConfigContentMap.GetQuestlineForLocation(location) is { } questline)
            return questline.Replace(ObjectScene.QuestlineFolder, "", StringComparison.Ordinal);
        BugTrack.NotifyError(BugData.Get(this).Add($"QuestLine for Location = {location} not found!"));
        return "";
    }

    /// <summary>In Unix seconds; null when nothing takes time now.</summary>
    public int? GetCraftOrRepairEndTime() => GetEnd(_craftAdapter) ?? GetEnd(_repairAdapter);

    public void TryOpenCraftWindow(TokenStateScript script)
    {
        var state = obj.State;
        _awaited = (state, script);
        TryLoadCraft(script);
        if (CraftAdapter.IsInProgress)
            RemindOf(CraftAdapter);
        else if (CraftAdapter.IsReady)
            Loom.QueueOnMainThread(CollectInSight());
        else if (FindRecipes() is { Count: > 0 } recipes)
            ObjectScene.WhenFree(() =>
            {
                if (IsUnpaid(state))
                    InterfaceController.Instance.ShowWindow(Craft.Create(this, obj.Config!.Title, recipes, () => LeaveUnpaid(state, script)));
            });
        else
            Log.Error(this, "Soryan, token.RecipeList was deleted");
    }

    public void TryOpenRepairWindow(TokenStateScript script)
    {
        var state = obj.State;
        _awaited = (state, script);
        TryLoadCraft(script);
        // It has ended while the player was away.
        if (obj.State != state)
            return;
        if (RepairAdapter.IsInProgress)
            RemindOf(RepairAdapter);
        else if (Repair.Create(obj.Config!, GetQuestlineName(), () => StartRepair(script), () => LeaveUnpaid(state, script), state.Name, script) is { } setup)
        {
            (setup.Thing, setup.IsAwaited) = (obj, () => IsUnpaid(state));
            setup.Open();
        }
        else
        {
            LeaveUnpaid(state, script);
        }
    }

    /// <summary>The player wants to know how long it still takes, or to have what is ready.</summary>
    public bool TryShowProgress()
    {
        if (_craftAdapter is { IsReady: true } ready)
        {
            ready.CompleteCraft();
            return true;
        }
        if (new BaseProgress?[] { _craftAdapter, _repairAdapter }.FirstOrDefault(static progress => progress is { IsInProgress: true }) is not { } running)
            return false;
        running.ShowProgressWindow();
        return true;
    }

    public void StartRepair(TokenStateScript script)
    {
        RepairAdapter.StartRepair(script);
        Begin(RepairAdapter);
    }

    public void StartCrafting(JConfigRecipe recipe) => SaveFacade.Instance.KeepTogether(() =>
    {
        if (!CraftAdapter.StartCrafting(recipe))
        {
            if (_awaited is { } awaited)
                LeaveUnpaid(awaited.State, awaited.Script);
            return;
        }
        Begin(CraftAdapter);
        SignalsContext.Dispatch(EventEnum.CraftingBegined, recipe.Self);
    });

    /// <summary>Something else has led the object out of the state that waits for its repair: the next one begins anew.</summary>
    public void EndRepair()
    {
        if (_repairAdapter is not { IsInProgress: true } repair)
            return;
        repair.Cancel();
        if (_awaited is { } awaited)
            BalanceManager.Instance.FinishRecipe(obj.Name, awaited.State.Name);
        SaveCraft();
    }

    /// <summary>The object goes, or the player leaves the place. The save knows all that is needed to go on.</summary>
    public void Clean()
    {
        _craftAdapter?.Abandon();
        _repairAdapter?.Abandon();
        _ring?.Remove();
    }

    /// <summary>The player comes back to what still takes time. One window is enough, and a scene leads to other thoughts.</summary>
    private static void RemindOf(BaseProgress progress)
    {
        int opened = InterfaceController.Instance.OpenedWindows;
        ObjectScene.WhenFree(() =>
        {
            if (InterfaceController.Instance.OpenedWindows == opened)
                progress.ShowProgressWindow();
        });
    }

    private static int? GetEnd(BaseProgress? progress) =>
        progress is { IsInProgress: true, TimeLeft: >= 1 } ? SynchronousDateTime.GetSecondsTsFromTiksTs(progress.TimeEnd) : null;

    private void Begin(BaseProgress progress)
    {
        SaveCraft();
        progress.ShowProgressWindow();
        ShowBubble();
        TryRunCraftUpdate();
    }

    /// <summary>Goes on with what has begun in an earlier game.</summary>
    private void TryLoadCraft(TokenStateScript script)
    {
        if (SaveFacade.Machines.GetObject(obj.Name) is not { } machine)
            return;
        if (machine.CraftEnd != TokenCachedMachine.NoTime && machine.CraftItem.IsFilled())
            CraftAdapter.Load(machine.CraftItem, machine.CraftEnd);
        // Older saves have 0 for a repair that has never begun.
        if (machine.RepairEnd > 0)
            RepairAdapter.Load(machine.RepairEnd, script);
        if (IsCraftInProgress)
            SaveCraft();
        TryRunCraftUpdate();
    }

    private void SaveCraft() => SaveFacade.Machines.SaveProgress(
        obj.Name, _craftAdapter?.TimeEnd ?? TokenCachedMachine.NoTime, _craftAdapter?.CraftItem, _repairAdapter?.TimeEnd ?? TokenCachedMachine.NoTime);

    private void TryRunCraftUpdate()
    {
        if (_isUpdateRunning || !IsCraftInProgress)
            return;
        _isUpdateRunning = true;
        Loom.QueueOnMainThread(Update());
    }

    private IEnumerator<Wait> Update()
    {
        while (IsCraftInProgress)
        {
            _craftAdapter?.Update();
            _repairAdapter?.Update();
            if (_craftAdapter is { IsInProgress: true })
                _ring?.Update();
            yield return Wait.NextFrame;
        }
        _isUpdateRunning = false;
    }

    /// <summary>What was made while the player was away comes when the place can be seen.</summary>
    private IEnumerator<Wait> CollectInSight()
    {
        for (float calm = 0; calm < CalmBeforeCollecting; calm += Time.Delta)
        {
            yield return Wait.NextFrame;
            if (ObjectScene.IsPlaceOutOfSight || ObjectScene.IsTellingStory || InterfaceController.Instance.HasActiveWindows)
                calm = 0;
        }
        if (!obj.IsDestroyed && CraftAdapter.IsReady)
            CraftAdapter.CompleteCraft();
    }

    /// <summary>The repair is no longer in the save in the same moment as the object enters its next state.</summary>
    private void OnRepairFinished() => SaveFacade.Instance.KeepTogether(() =>
    {
        BalanceManager.Instance.FinishRecipeAndTrack(GetQuestlineName(), obj.Name, obj.StateName);
        SaveCraft();
        SignalsContext.Dispatch(EventEnum.MachineRestored, obj.Name);
        if (_awaited is { } awaited && awaited.State == obj.State)
            obj.State.HandleModifier(awaited.Script, awaited.Script.State);
        else
            ShowBubble();
    });

    private void OnCraftComplete(string recipe)
    {
        BalanceManager.Instance.FinishRecipeAndTrack(GetQuestlineName(), recipe, obj.StateName);
        SaveCraft();
        if (_awaited is { Script.State: { Length: > 0 } next } awaited && awaited.State == obj.State)
            obj.State.HandleModifier(awaited.Script, next);
        ShowBubble();
    }

    /// <summary>Those whose name begins with that of the object.</summary>
    private List<string> FindRecipes() =>
        [.. (BalanceManager.Instance.GetQuestLineRecipes(GetQuestlineName()) ?? []).Keys.Where(name => name.StartsWith(obj.Name + "/", StringComparison.Ordinal))];

    /// <summary>The player has changed their mind: the object can be tapped again. Nothing was paid, so nothing is given.</summary>
    private void LeaveUnpaid(ObjectState state, TokenStateScript script)
    {
        if (IsUnpaid(state) && script.FailState is { Length: > 0 } back)
            obj.ChangeState(back);
    }

    private bool IsUnpaid(ObjectState state) => obj.State == state && !obj.IsDestroyed && !IsCraftInProgress;

    private void ShowBubble()
    {
        LocationNeighbours.Bubbles.ShowByState(obj);
        _ring?.Renew();
    }
}
