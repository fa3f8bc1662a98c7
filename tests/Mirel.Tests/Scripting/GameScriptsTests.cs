using Events;
using GameCore.Scripting;
using Mirel.Economy;
using Mirel.Persistence;
using Mirel.Tests.Ui;
using Newtonsoft.Json;
using Scripts.Scripting;

namespace Mirel.Tests.Scripting;

/// <summary>Scripts in the real game.</summary>
public sealed class GameScriptsTests : IDisposable
{
    public void Dispose()
    {
        foreach (string file in Directory.GetFiles(Engine.Storage.DataFolder, "save*"))
            File.Delete(file);
    }

    [Fact]
    public void The_game_runs_scripts_and_saves_what_they_keep()
    {
        using (var run = new InterfaceUnderTest())
        {
            SaveFacade.Locations.GetOrCreateLocation("location/text");
            var script = new Script<MirelsScriptCase, MirelOperationsAgregator>();
            script.AddCasesFrom("""
                [
                  {"Repeat": true, "Condition": {"Event": {"Event": "Rain"}}, "Instructions": [{"Inc": {"Name": "rain", "Location": "location/text"}}]},
                  {"Condition": {"If": {"Name": "rain", "Location": "location/text", "Operator": "equal", "Value": 2}}, "Instructions": [{"Create": {"Name": "resources/water", "Limit": 3}}]}
                ]
                """);
            ScriptEngine<MirelsScriptCase, MirelOperationsAgregator>.Instance.SetScript(script);
            ScriptEngine<MirelsScriptCase, MirelOperationsAgregator>.Instance.Start();
            SignalsContext.Dispatch("Rain");
            SignalsContext.Dispatch("Rain");
            run.Step(0.05f, 60);
            Assert.True(SaveFacade.Instance.Save());
            Assert.Empty(run.Faults);
        }
        using (new InterfaceUnderTest())
        {
            Assert.Equal(2, SaveFacade.Locations.Get("location/text")!.VarsMap["rain"]);
            Assert.Equal(3, SaveFacade.Inventory.CountItem("resources/water"));
        }
    }

    /// <summary>Conditions of quests and offers can be written as scripts.</summary>
    [Fact]
    public void Events_ask_scripts()
    {
        using var run = new InterfaceUnderTest();
        var condition = JsonConvert.DeserializeObject<TokenEvent>("""{"event": "Script", "item": "[{\"Condition\": {\"Have\": {\"Name\": \"resources/apple\"}}}]"}""")!;
        List<TokenEvent> left = [condition];
        ChangeEventContext.CheckActivationEvent(left);
        Assert.Equal(["resources/apple"], Assert.IsType<TokenActivationEvent>(Assert.Single(left)).ObservedObjectsNames);

        SaveFacade.Inventory.AddItem("resources/apple", new("resources/apple", 1, ItemTypeEnum.GRIND));
        ChangeEventContext.CheckActivationEvent(left);
        Assert.Empty(left);
    }
}
