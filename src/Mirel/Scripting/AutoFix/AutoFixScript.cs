using GameCore.Scripting;
using GameCore.Scripting.Conditions;
using GameCore.Scripting.Instructions;

namespace AutoFix;

/// <summary>Mends saves by order of the server. All its cases are looked at whenever the player comes to a place.</summary>
public static class AutoFixScript
{
    private static readonly Script<AutoFixCase, AutoFixOperationsAgregator> Fixes = new();

    public static void Clear() => Fixes.Clear();

    public static void AddCases(string text) => Fixes.AddCasesFrom(text);

    public static void Execute() => Fixes.Execute();
}

public sealed class AutoFixCase : ScriptCase<AutoFixOperationsAgregator>;

/// <summary>The words of fixes. Their values are written in a flat form of their own.</summary>
public sealed class AutoFixOperationsAgregator : AbstractMultiOperation<AutoFixOperationsAgregator>
{
    [JsonProperty, JsonConverter(typeof(AutoFixConverter<BeforeCondition>))]
    public BeforeCondition Before { set => Set(value); }

    [JsonProperty("QuestComplete"), JsonConverter(typeof(AutoFixConverter<AfterCondition>))]
    public AfterCondition After { set => Set(value); }

    [JsonProperty("QuestActive"), JsonConverter(typeof(AutoFixConverter<RunningCondition>))]
    public RunningCondition Running { set => Set(value); }

    [JsonProperty, JsonConverter(typeof(AutoFixConverter<QuestLineActiveCondition>))]
    public QuestLineActiveCondition QuestLineActive { set => Set(value); }

    [JsonProperty, JsonConverter(typeof(AutoFixConverter<QuestLineCompleteCondition>))]
    public QuestLineCompleteCondition QuestLineComplete { set => Set(value); }

    [JsonProperty, JsonConverter(typeof(AutoFixConverter<HaveCondition>))]
    public HaveCondition Have { set => Set(value); }

    [JsonProperty, JsonConverter(typeof(AutoFixConverter<InteractItemCondition>))]
    public InteractItemCondition Interacted { set => Set(value); }

    /// <summary>Makes objects in a place; the player gets nothing.</summary>
    [JsonProperty("Drop"), JsonConverter(typeof(AutoFixConverter<CreateInstruction>))]
    public CreateInstruction Create { set => Set(value); }

    [JsonProperty, JsonConverter(typeof(AutoFixConverter<MoveInstruction>))]
    public MoveInstruction Move { set => Set(value); }

    [JsonProperty, JsonConverter(typeof(AutoFixConverter<ChangeInstruction>))]
    public ChangeInstruction Change { set => Set(value); }

    [JsonProperty]
    public InteractItemInstruction Interact { set => Set(value); }

    [JsonProperty("StartQuest"), JsonConverter(typeof(AutoFixConverter<StartInstruction>))]
    public StartInstruction Start { set => Set(value); }

    [JsonProperty("EndTask"), JsonConverter(typeof(AutoFixConverter<EndInstruction>))]
    public EndInstruction End { set => Set(value); }

    [JsonProperty, JsonConverter(typeof(AutoFixConverter<KillInstruction>))]
    public KillInstruction Kill { set => Set(value); }
}
