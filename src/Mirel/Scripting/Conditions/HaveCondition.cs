using System.Text;

namespace GameCore.Scripting.Conditions;

/// <summary>So many items, or objects in a location.</summary>
public class HaveCondition : AbstractLocationOperation, ICondition
{
    /// <summary>Asks for the avatar at a place.</summary>
    public override bool NeedsTargeting =>
        (HasPos || Inside is not null) && Name?.GetValue()?.Contains(LocationFilter.AVATAR, StringComparison.Ordinal) == true;

    public int GetCount(CaseContext context)
    {
        Begin(context);
        if (Selection is { } selection)
            return selection.InventoryObjects?.Sum(static item => item.Count) ?? CountObjects();
        int items = HasAnyLocationParameter ? 0 : CountItems();
        return items != 0 ? items : CountObjects();
    }

    protected override bool Holds() => CheckInt(GetCount(Context));

    private int CountItems() => IsPrefix ? InventoryProvider.GetNumObjectStartWith(NameText!) : InventoryProvider.GetNumObjects(NameText);
}

/// <summary>So many of several things together.</summary>
public sealed class HaveSumCondition : Operation, ICondition
{
    /// <summary>Their own operators and values say nothing here.</summary>
    [JsonProperty]
    public List<HaveCondition>? Filters { get; private set; }

    protected override bool Holds()
    {
        int sum = 0;
        foreach (var filter in Filters ?? [])
            sum += filter.GetCount(Context);
        return CheckInt(sum);
    }

    protected override string ToStringWithoutParenthesis(EToString flags) =>
        new StringBuilder(base.ToStringWithoutParenthesis(flags)).AppendProperty(nameof(Filters), Filters, flags).ToString();
}
