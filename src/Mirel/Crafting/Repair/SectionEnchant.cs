using Mirel.Debuggers;

namespace Mirel.Crafting;

/// <summary>A repair that asks for every thing and every level by itself: there is no buying of all at once.</summary>
public sealed class SectionEnchant : RepairSectionBase
{
    [Authored] private SceneObject _equalIcon;

    /// <summary>For developers: gives what is missing, then wins the levels, then repairs.</summary>
    [Authored] private UIButtonHolder _passButton;

    [Authored] private CheatElement _cheatElement;

    public override void UpdateSection()
    {
        base.UpdateSection();
        _equalIcon.Active = Setup.ItemNeededList.Count > 0;
        if (RepairButtonHolder.GetOrInstantiate() is { } repair)
        {
            repair.InitWith(PayAndFinish, Localization.String(Setup.Script.Title is { Length: > 0 } key ? key : "custom.159"));
            repair.Interactable = HasAll;
        }
        _passButton.GetOrInstantiate()?.InitWith(OnPassButtonPressed, "Pass");
        _cheatElement.Init();
    }

    public override void Close()
    {
        _cheatElement.Unsubscribe();
        base.Close();
    }

    private void OnPassButtonPressed()
    {
        if (HasAll)
        {
            PayAndFinish();
            return;
        }
        var lacking = Rows.Where(static row => !row.DoWeHaveEnoughItems).ToArray();
        foreach (var row in lacking)
            PortfolioManager.Instance.AddItemWithoutDrop(row.TokenNeeded!.Item, row.ItemLack, ItemTypeEnum.GRIND);
        if (lacking.Length == 0)
        {
            foreach (var row in Rows.Where(static row => !row.IsEnchanted).ToArray())
                M3Level.CompleteM3Level(row.TokenNeeded!.M3Level!);
        }
        UpdateSection();
    }
}
