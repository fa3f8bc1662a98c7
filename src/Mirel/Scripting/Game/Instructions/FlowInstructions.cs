/*
 * Holds steps that do their work in one call: changing the location, adding another script's
 * cases, tracking, sound and music. None of them touches AutoNotify or passes on a callback, so no
 * result is waited for here.
 */
using GameCore.Scripting;
using GameCore.Scripting.Instructions;

namespace Scripts.Scripting;

/// <summary>Does not wait until the player is there: what has to happen in the other place belongs into its own script.</summary>
public sealed class GotoMirelsInstruction : GotoInstruction
{
    /// <summary>
    /// Cuts the location folder out of the name, so a name with or without it leads to the same
    /// location.
    /// </summary>
    public override void ExecInstruction() => LoadLocationCommand.CreateAndExecute(NameText?.Replace(JConfigContentMap.LocationFolder, ""));
}

public sealed class IncludeMirelsInstruction : IncludeInstruction
{
    public override void ExecInstruction()
    {
        // If no script is found under the path, the running cases stay as they are.
        if (Script<MirelsScriptCase, MirelOperationsAgregator>.GetFromPath(NameText ?? "") is { } script)
            ScriptEngine<MirelsScriptCase, MirelOperationsAgregator>.Instance.AppendCasesFrom(script);
    }
}

public sealed class SendMirelInstruction : SendInstruction
{
    public override void ExecInstruction()
    {
        // Mode must be set, but its case doesn't matter: "KA" is tracked like "ka".
        if (Mode!.Equals("ka", StringComparison.OrdinalIgnoreCase))
            new TrackCustomInstructionCommand(Event, EventSubtypes ?? []).Execute();
        else
            LogError("Instruction Send doesn't implemented with parameters:", Mode, Event, EventValue, EventValueVariable, string.Join(',', EventSubtypes ?? []));
    }
}

public sealed class SfxMirelsInstruction : SfxInstruction
{
    public override void ExecInstruction()
    {
        if (GetSoundName() is not { Length: > 0 } sound)
            LogError("SfxMirelsInstruction:: no sound name!");
        else if (!ObjectScene.IsSceneLoading)
            AudioManager.GetInstance()?.PlaySound(sound);
    }
}

/// <summary>The place keeps its new theme.</summary>
public sealed class SwitchMusicMirelsInstruction : SwitchMusicInstruction
{
    public override void ExecInstruction()
    {
        string theme = NameText ?? "";
        // Returns before the theme is saved, so silence isn't stored as the location's theme.
        if (theme == NoMusicName)
        {
            AudioManager.GetInstance()?.StopMusic();
            return;
        }
        LocationMusicManager.SaveCurrentLocationTheme(theme);
        AudioManager.GetInstance()?.PlayMusic(theme);
    }
}
