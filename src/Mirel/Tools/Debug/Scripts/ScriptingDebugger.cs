using GameCore.Scripting;
using Mirel.App;
using Newtonsoft.Json.Linq;
using Scripts.Scripting;

namespace Mirel.Debuggers;

/// <summary>Finds the script of the place where the player is, and runs others there.</summary>
public static class ScriptingDebugger
{
    private static Script<MirelsScriptCase, MirelOperationsAgregator>? _script;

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
