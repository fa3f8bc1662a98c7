using GameCore.Scripting;
using GameCore.Scripting.Conditions;
using Scripts.Scripting;

namespace Mirel.Travel;

/// <summary>Begins to read the script of the place, which goes on while the place is built. Not every place has one.</summary>
public sealed class ReadScriptCommand(string location) : AbstractFakeProgressCommand
{
    protected override void ExecInternal()
    {
        if (JConfigContentMap.GetQuestlineForLocation(location)?.Replace(ObjectScene.QuestlineFolder, "") is { Length: > 0 } cluster)
            ScriptEngine<MirelsScriptCase, MirelOperationsAgregator>.Instance.ReadAhead(cluster, location.Split('/')[^1]);
        NotifySuccess();
    }
}

/// <summary>Gives the place its script. It starts when the player can see what it shows.</summary>
public sealed class LoadScriptCommand() : AbstractPhaseCommand(M3PhaseName.LOAD_SCRIPTING)
{
    private const string Levels = "match3/levels/";

    protected override void ExecInternal()
    {
        var engine = ScriptEngine<MirelsScriptCase, MirelOperationsAgregator>.Instance;
        engine.DestroyCurrentScript();
        if (ObjectScene.GetCurrentQuestlineName()?.Replace(ObjectScene.QuestlineFolder, "") is { Length: > 0 } cluster)
        {
            string location = ObjectScene.GetCurrentLocationName().Split('/')[^1];
            engine.LoadForLocation(cluster, location);
            new TrackScriptingCommand(TrackScriptingCommand.State.start, cluster, location).Execute();
            SceneEvent.Ready.AddOnce(() =>
            {
                // On the way to another place nobody would see what it shows.
                if (!LoadLocationCommand.IsPending())
                    engine.Open();
            });
        }
        M3ResultReaction.Instance.SetSkippingLevels(engine.GetScript() is { } script ? FindLevels(script) : []);
        NotifySuccess();
    }

    /// <summary>Levels after which the script has something to tell.</summary>
    private static IEnumerable<string> FindLevels(Script<MirelsScriptCase, MirelOperationsAgregator> script)
    {
        var conditions = new List<AfterCondition>();
        script.Cases.ForEach(one => one.Condition?.FillListWithConditionsOfType(conditions));
        return conditions.Select(static after => after.Name?.GetValue() ?? "")
            .Where(static name => name.StartsWith(Levels, StringComparison.Ordinal)).Select(static name => name[Levels.Length..]).Distinct();
    }
}
