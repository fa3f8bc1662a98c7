using GameCore.Scripting;

namespace AutoFix;

public sealed class QuestLineActiveCondition : AbstractQuestOperation, ICondition
{
    protected override bool Holds() => GetLineState() == State.Running;
}

public sealed class QuestLineCompleteCondition : AbstractQuestOperation, ICondition
{
    protected override bool Holds() => GetLineState() == State.Complete;
}

/// <summary>Compares how often the player has used a kind of objects.</summary>
public sealed class InteractItemCondition : AbstractLocationOperation, ICondition
{
    /// <summary>False counts every tap, and not only those that changed something.</summary>
    [JsonProperty("success")]
    private bool? _success;

    protected override bool Holds()
    {
        var counts = SaveFacade.Locations.GetCachedInteraction(Location ?? "", NameText ?? "");
        return CheckInt((_success == false ? counts?.Interaction : counts?.InteractionSucc) ?? 0);
    }
}

/// <summary>Corrects these counters.</summary>
public sealed class InteractItemInstruction : Instruction, IInstruction
{
    [JsonProperty("object")]
    public string? ItemId { get; private set; }

    [JsonProperty("location")]
    public string? Location { get; private set; }

    [JsonProperty("interaction")]
    public int? Interaction { get; private set; }

    [JsonProperty("interactionSuccess")]
    public int? InteractionSuccess { get; private set; }

    [JsonProperty("interactionDelta")]
    public int? InteractionDelta { get; private set; }

    [JsonProperty("interactionSuccessDelta")]
    public int? InteractionSuccessDelta { get; private set; }

    public override void ExecInstruction()
    {
        if (!Location.IsFilled())
        {
            LogError("Location for this Instruction can't be null!");
            AutoNotify = false;
            Terminate();
            return;
        }
        var known = SaveFacade.Locations.GetCachedInteraction(Location, ItemId ?? "");
        int change = Interaction - (known?.Interaction ?? 0) ?? 0, successChange = InteractionSuccess - (known?.InteractionSucc ?? 0) ?? 0;
        SaveFacade.Locations.IncCachedInteraction(Location, ItemId ?? "", change + (InteractionDelta ?? 0), successChange + (InteractionSuccessDelta ?? 0));
    }
}
