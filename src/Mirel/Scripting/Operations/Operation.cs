using System.Text;
using Mirel.Scripting;

namespace GameCore.Scripting;

/// <summary>
/// An <see cref="Instruction"/> with a name, and a value to compare or to use. Conditions override <see cref="Holds"/>,
/// instructions <see cref="Instruction.ExecInstruction"/>.
/// </summary>
public class Operation : Instruction
{
    public const string PROPERTY_Name = "Name";
    public const string PROPERTY_Operator = "Operator";
    public const string PROPERTY_Value = "Value";
    public const string PROPERTY_StringValue = "StringValue";

    public Operation() => MuteVerboseLog = true;

    /// <summary>Of an object, item, questline, quest, level, variable or event.</summary>
    [JsonProperty(PROPERTY_Name)]
    public ValueStringObject? Name { get; set; }

    [JsonProperty(PROPERTY_Value)]
    public ValueIntObject? Value { get; private set; }

    [JsonProperty(PROPERTY_StringValue)]
    public ValueStringObject? StringValue { get; private set; }

    /// <summary>Can be found by its name, so that nobody needs to try whether it holds.</summary>
    public virtual bool NeedsTargeting => false;

    /// <summary>The text of <see cref="Name"/>, the same for a whole run or check even if it is drawn by lot.</summary>
    protected internal string? NameText { get; private set; }

    protected internal bool HasName => NameText.IsFilled() && NameText != LocationFilter.SOMETHING;

    /// <summary>All names that begin so are meant.</summary>
    protected internal bool IsPrefix => Name is { IsExactValue: false };

    [JsonProperty(PROPERTY_Operator)]
    private string? OperatorType { get; set; }

    public bool Check(CaseContext context)
    {
        Begin(context);
        return Holds();
    }

    internal override void Begin(CaseContext context)
    {
        base.Begin(context);
        NameText = Name;
    }

    protected internal bool CheckInt(int gameValue) => IntOperator.Get(OperatorType).CheckValue(gameValue, Value);

    protected internal bool CheckString(string? gameValue) => StringOperator.Get(OperatorType).CheckValue(gameValue, StringValue?.GetValue() ?? "");

    protected virtual bool Holds() => false;

    protected override string ToStringWithoutParenthesis(EToString flags)
    {
        string title = base.ToStringWithoutParenthesis(flags).Replace("Condition", "").Replace("Instruction", "");
        return new StringBuilder($"<color=white>{title}</color>")
            .AppendProperty(PROPERTY_Name, Name, flags)
            .AppendProperty(PROPERTY_Operator, OperatorType, flags)
            .AppendProperty(PROPERTY_Value, Value, flags)
            .AppendProperty(PROPERTY_StringValue, StringValue, flags)
            .ToString();
    }
}
