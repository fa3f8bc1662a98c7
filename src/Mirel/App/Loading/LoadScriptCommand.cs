using GameCore.Scripting;
using Scripts.Scripting;

namespace Mirel.App;

/// <summary>Loads the script of the place. Not every place has one. It starts when the player can see what it shows.</summary>
public sealed class LoadScriptCommand() : AbstractPhaseCommand(M3PhaseName.LOAD_SCRIPTING)
{
    protected override void ExecInternal()
    {
        var engine = ScriptEngine<MirelsScriptCase, MirelOperationsAgregator>.Instance;
        engine.DestroyCurrentScript();
        if (ObjectScene.GetCurrentQuestlineName()?.Replace(ObjectScene.QuestlineFolder, "") is { Length: > 0 } cluster)
        {
            engine.LoadForLocation(cluster, ObjectScene.GetCurrentLocationName().Split('/')[^1]);
            SceneEvent.Ready.AddOnce(engine.Start);
        }
        NotifySuccess();
    }
}
