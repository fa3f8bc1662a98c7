using GameCore.Scripting;
using GameCore.Scripting.Instructions;
using Newtonsoft.Json;

namespace Scripts.Scripting;

/// <summary>The words that scripts of this game understand.</summary>
public sealed class MirelOperationsAgregator : OperationsAgregator<MirelOperationsAgregator>
{
    [JsonProperty]
    public WindowInstruction Window { set => Set(value); }
}

/// <summary>A script file, configs/scripts/CLUSTER/LOCATION.json, is a list of these.</summary>
public sealed class MirelsScriptCase : ScriptCase<MirelOperationsAgregator>;
