/*
 * Evaluates script text on demand, apart from the running engine. The text is parsed into a
 * throwaway script, the condition of each case is checked against one context made for the call,
 * and each gives a state with its result, the names it requires and, where it can be told, its
 * progress.
 */
using GameCore.Scripting;
using GameCore.Scripting.Conditions;

namespace Scripts.Scripting;

/// <summary>Answers the conditions of quests and offers that are written as scripts.</summary>
internal sealed class ScriptConditions : IScriptConditions
{
    public IReadOnlyList<ScriptCaseState>? Check(string? text)
    {
        var script = new Script<MirelsScriptCase, MirelOperationsAgregator>();
        script.AddCasesFrom(text ?? "");
        if (script.Cases.Count == 0)
            return null;
        var context = new CaseContext();
        // Cases without a condition are dropped, so the result can be shorter than the script.
        return [.. script.Cases.Select(static one => one.Condition).OfType<MirelOperationsAgregator>().Select(condition => Check(condition, context))];
    }

    private static ScriptCaseState Check(MirelOperationsAgregator condition, CaseContext context)
    {
        var haves = new List<HaveCondition>();
        condition.FillListWithConditionsOfType(haves);
        var ifs = new List<IfCondition>();
        condition.FillListWithConditionsOfType(ifs);
        return new ScriptCaseState(condition.Check(context), haves.ConvertAll(static have => have.Name?.GetValue() ?? ""))
        {
            // Progress is given only for exactly one "if" with a value and a known count: a value
            // of 5 and a count of 2 give (5, 3).
            Count = ifs is [{ Value: { } all } only] && only.GetCount(context) is { } done ? (all, all - done) : null,
        };
    }
}
