using GameCore.Scripting;
using Newtonsoft.Json.Linq;
using Scripts.Scripting;

namespace Mirel.Debuggers;

/// <summary>Finds the script of the place where the player is, and runs others there.</summary>
public static class ScriptingDebugger
{
    /// <summary>A script that is run by hand passes over talks, and hurries all else.</summary>
    public static readonly TransEditorBool SkipLongInstructions = new("mirel.debuggers.scripting.skip_prolonged_execution", false);

    private static Script<MirelsScriptCase, MirelOperationsAgregator>? _script;

    public static bool IsSkippingNow => SkipLongInstructions && _script?.CurrentCase is not null;

    /// <summary>Of a script that was run by hand, or else of the place's own.</summary>
    public static MirelsScriptCase? RunningCase =>
        _script?.CurrentCase ?? ScriptEngine<MirelsScriptCase, MirelOperationsAgregator>.Instance?.GetScript()?.CurrentCase;

    /// <summary>"grandfather/grandfather": the questline and the place.</summary>
    public static string GetCurrentScriptName()
    {
        string questline = ObjectScene.GetCurrentQuestlineName()?.Replace(ObjectScene.QuestlineFolder, "") ?? "";
        return $"{questline}/{ObjectScene.GetCurrentLocationName().Split('/')[^1]}";
    }

    /// <summary>Its text, line by line; empty where the place has none.</summary>
    public static string LoadScript(string name)
    {
        string path = $"{ScriptingFacade.ScriptsFolder}/{name}";
        return ConfigManager.IsConfigExist(path) && ConfigManager.GetStringConfig(path) is { } text ? JToken.Parse(text).ToString(Formatting.Indented) : "";
    }

    /// <summary>A line for each instruction.</summary>
    public static string[] Describe(MirelsScriptCase one) =>
        [.. one.Instructions?.SelectMany(static operation => operation.Instructions).Select(static instruction => $"{instruction}") ?? []];

    /// <summary>Where a case begins in the text of its script; null when it is none of this text.</summary>
    public static int? LineNumberFor(string text, MirelsScriptCase wanted)
    {
        try
        {
            string[] instructions = Describe(wanted);
            int index = JsonCoder.Read<List<MirelsScriptCase>>(text)?.FindIndex(one => Describe(one).SequenceEqual(instructions)) ?? -1;
            return index < 0 ? null : ((IJsonLineInfo)JArray.Parse(text)[index]).LineNumber;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    /// <summary>Looks at each case once, beside the place's own script.</summary>
    /// <exception cref="JsonException">This is no script; the message says where.</exception>
    public static void RunCompiledScript(string text)
    {
        JToken.Parse(text);
        _script ??= new Script<MirelsScriptCase, MirelOperationsAgregator>();
        _script.Clear();
        _script.AddCasesFrom(text);
        _script.Execute();
    }
}
