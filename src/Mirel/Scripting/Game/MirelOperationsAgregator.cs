/*
 * Binds the keys of a script case to this game's own condition and instruction types. Each
 * property has only a setter, which hands the object read from JSON to Set, so a key in a script
 * becomes an entry of the aggregator. Most properties hide an inherited one of the same name with
 * "new", which keeps the key as scripts write it and changes the type that is read behind it.
 * MirelsScriptCase closes the generic case over this aggregator, and both the script engine and
 * ScriptConditions read scripts through that pair.
 */
using GameCore.Scripting;

namespace Scripts.Scripting;

/// <summary>The words that scripts of this game understand: those of the engine, of which many do here what only this game can.</summary>
public sealed class MirelOperationsAgregator : OperationsAgregator<MirelOperationsAgregator>
{
    [JsonProperty]
    public new EventMirelsCondition Event { set => Set(value); }

    [JsonProperty]
    public new HaveMirelsCondition Have { set => Set(value); }

    [JsonProperty]
    public new TalkMirelsInstruction Talk { set => Set(value); }

    [JsonProperty]
    public new TalkWindowMirelsInstruction TalkWindow { set => Set(value); }

    [JsonProperty]
    public new DialogMirelsInstruction Dialog { set => Set(value); }

    [JsonProperty]
    public new MessageMirelsInstruction Message { set => Set(value); }

    [JsonProperty]
    public new ComixMirelsInstruction Comix { set => Set(value); }

    [JsonProperty]
    public WindowMirelsInstruction Window { set => Set(value); }

    [JsonProperty]
    public new ShowMirelsInstruction Show { set => Set(value); }

    [JsonProperty]
    public new MoveMirelsInstruction Move { set => Set(value); }

    [JsonProperty]
    public new DropMirelsInstruction Drop { set => Set(value); }

    [JsonProperty]
    public new GotoMirelsInstruction Goto { set => Set(value); }

    [JsonProperty]
    public new IncludeMirelsInstruction Include { set => Set(value); }

    [JsonProperty]
    public new SendMirelInstruction Send { set => Set(value); }

    [JsonProperty]
    public new SfxMirelsInstruction Sfx { set => Set(value); }

    [JsonProperty]
    public new SwitchMusicMirelsInstruction SwitchMusic { set => Set(value); }
}

/// <summary>A script file, configs/scripts/CLUSTER/LOCATION.json, is a list of these.</summary>
public sealed class MirelsScriptCase : ScriptCase<MirelOperationsAgregator>;
