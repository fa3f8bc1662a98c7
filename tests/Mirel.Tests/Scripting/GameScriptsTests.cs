using System.Numerics;
using GameCore.Scripting;
using Kernova.Services;
using Kernova.Signals;
using Microsoft.Extensions.DependencyInjection;
using Mirel.Tests.Location;
using Mirel.Tests.Ui;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Scripts.Scripting;

namespace Mirel.Tests.Scripting;

/// <summary>Scripts in the real game.</summary>
public sealed class GameScriptsTests : IDisposable
{
    public void Dispose() => SavedGames.Delete();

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

    [Fact]
    public void Scripts_show_only_pictures_that_there_are()
    {
        using var run = new InterfaceUnderTest();
        // Persons are alive, and a background can be taken away.
        var missing = from file in Directory.GetFiles(SourceTree.Path("content/configs/scripts"), "*.json", SearchOption.AllDirectories)
                      from scene in JsonConvert.DeserializeObject<MirelsScriptCase[]>(File.ReadAllText(file))!
                      from operation in scene.Instructions ?? []
                      from shown in operation.Instructions.OfType<IAssetsConsumer>()
                      from asset in shown.GetUsedAssets()
                      where asset.Type == AssetType.Icon && !asset.Name.StartsWith("person/") && !asset.Name.EndsWith('/') && Assets.Get<Sprite>(asset.Name) is null
                      select asset.AddDebugInfo(Path.GetFileName(file));
        Assert.Empty(missing.Select(static asset => $"{asset} in {asset.From}"));
    }

    /// <summary>A script finds things by their tags, too.</summary>
    [Fact]
    public void Whoever_uses_a_thing_is_asked_about_it_and_no_other()
    {
        var questions = from file in Directory.GetFiles(SourceTree.Path("content/configs/scripts"), "*.json", SearchOption.AllDirectories)
                        from scene in JArray.Parse(File.ReadAllText(file))
                        select scene["Instructions"]!.SelectTokens("$..And[?(@.TalkWindow)]")
                            .SelectMany(static question => question.Parent!).Select(static part => (string?)part["Use"]?["Name"]).OfType<string>().ToHashSet();
        var things = from file in Directory.GetFiles(SourceTree.Path("content/objects"), "*.json", SearchOption.AllDirectories)
                     let name = Path.ChangeExtension(Path.GetRelativePath(SourceTree.Path("content"), file), null).Replace('\\', '/')
                     select (Name: name, Names: (JObject.Parse(File.ReadAllText(file))["tags"] ?? new JArray()).Values<string>().Append(name).ToList());
        Assert.Empty(from asked in questions.ToList() from thing in things where asked.Count(thing.Names.Contains) > 1 select thing.Name);
    }

    /// <summary>It asks for its quests and variables as long as the player is there.</summary>
    [Fact]
    public void A_script_that_waits_allocates_nothing()
    {
        using var run = new InterfaceUnderTest();
        SaveFacade.Quests.ChangeQuest("quest_lines/first", "quests/first", completed: true);
        SaveFacade.Locations.GetOrCreateLocation("location/text");
        var script = new Script<MirelsScriptCase, MirelOperationsAgregator>();
        script.AddCasesFrom("""
            [
              {"Condition": {"Running": {"Name": "quests/second"}}, "Instructions": [{"Create": {"Name": "resources/water"}}]},
              {"Condition": {"If": {"Name": "rain", "Location": "location/text", "Operator": "equal", "Value": 1}}, "Instructions": [{"Create": {"Name": "resources/water"}}]}
            ]
            """);
        var engine = ScriptEngine<MirelsScriptCase, MirelOperationsAgregator>.Instance;
        engine.SetScript(script);
        engine.Start();
        run.Step(0.05f, 60);
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 100; i++)
            engine.Tick();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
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

    [Fact]
    public void A_script_changes_the_place_on_screen()
    {
        using var place = new PlaceUnderTest();
        using var scripting = StartScripting();
        place.Kind("floor", """{"type": "floor"}""").Kind("well", """{"state": {"start": {}, "whole": {}}}""").Kind("stone", """{"tags": ["trash"]}""").Kind("frog")
            .Kind("avatar/ilvie", """{"type": "avatar"}""")
            .Put("well", 2, 2).Put("stone", 5, 5).Put("stone", 6, 5).Put("avatar/ilvie", 8, 8).Open();
        var script = new Script<MirelsScriptCase, MirelOperationsAgregator>();
        script.AddCasesFrom("""
            [{
              "Condition": {"And": [{"Use": {"Name": "objects/well", "State": "start"}}, {"Have": {"Name": "trash", "Operator": "equal", "Value": 2}}]},
              "Instructions": [
                {"Change": {"IsUsed": true, "ToState": "whole"}},
                {"Kill": {"Name": "trash", "Limit": 1}},
                {"Move": {"Name": "trash", "To": [[5, 5]], "Walk": true}},
                {"Create": {"Name": "objects/frog", "At": [3, 4]}},
                {"Set": {"Name": "repaired", "Value": 1}}
              ]
            }, {
              "Condition": {"Have": {"Name": "avatar", "At": [7, 7]}},
              "Instructions": [{"Inc": {"Name": "steps"}}]
            }]
            """);
        ScriptEngine<MirelsScriptCase, MirelOperationsAgregator>.Instance.SetScript(script);

        place.Find("well").CompleteInteraction("start");
        place.Step(1);
        place.Find("avatar/ilvie").SetPosition(new(7, 7));

        Assert.Equal("whole", place.Find("well").StateName);
        Assert.Equal(new(5, 5), place.Find("stone").Position);
        Assert.Equal(new(3, 4), place.Find("frog").Position);
        Assert.Single(place.Location.Objects, static obj => obj.ShortName == "stone");
        Assert.Equal((1, 1), (place.Saved.VarsMap["repaired"], place.Saved.VarsMap["steps"]));
        Assert.Empty(place.Faults);
        place.Open();
        Assert.Equal("whole", place.Find("well").StateName);
    }

    /// <summary>Until the scene is over, no button answers and nothing is saved.</summary>
    [Fact]
    public void A_scene_goes_on_when_somebody_vanishes_on_the_way()
    {
        using var place = new PlaceUnderTest();
        using var scripting = StartScripting();
        place.Kind("frog").Walkable(8, 8).Put("frog", 0, 0).Open();
        var script = new Script<MirelsScriptCase, MirelOperationsAgregator>();
        script.AddCasesFrom("""[{ "Instructions": [{ "Move": { "Name": "objects/frog", "To": [[0, 9]], "Walk": true } }, { "Show": { "Mode": "camera" } }, { "Set": { "Name": "arrived", "Value": 1 } }] }]""");
        var engine = ScriptEngine<MirelsScriptCase, MirelOperationsAgregator>.Instance;
        engine.SetScript(script);
        engine.Open();
        place.Step(0.5f);
        Assert.True(engine.IsExecuting);
        place.Location.DestroyObject(place.Find("frog"), 0);
        place.Step();
        Assert.Equal((false, 1), (engine.IsExecuting, place.Saved.VarsMap["arrived"]));
        // Without a target the camera stays, in place of a tour of all objects.
        Assert.Contains(place.Faults, static fault => fault.Contains("nothing to show", StringComparison.Ordinal));
    }

    [Fact]
    public void Nobody_has_to_look_for_the_avatar_after_a_scene()
    {
        using var place = new PlaceUnderTest();
        using var scripting = StartScripting();
        place.Kind("stone", """{"active": true, "state": {"start": {"click": {"state": "hit"}}, "hit": {}}}""").Kind("avatar/ilvie", """{"type": "avatar"}""")
            .Put("stone", 0, 0).Put("stone", 40, 40).Put("avatar/ilvie", 10, 10).Open();
        Assets.Get<SceneObject>("Location/View")!.Copy();
        var view = CameraController.Instance!;
        view.ShowLocation(place.Location);
        var avatar = place.Find("avatar/ilvie").SceneObject!.Position.AsVector2();
        var engine = ScriptEngine<MirelsScriptCase, MirelOperationsAgregator>.Instance;

        Show(30);
        Assert.Equal(avatar.Y, view.Owner.Position.Y, 1f);
        Show(12);
        Assert.NotEqual(avatar.Y, view.Owner.Position.Y, 1f);

        void Show(int cell)
        {
            var script = new Script<MirelsScriptCase, MirelOperationsAgregator>();
            script.AddCasesFrom($$"""[{ "Instructions": [{ "Show": { "Mode": "camera", "To": [[{{cell}}, {{cell}}]], "Time": 500 } }] }]""");
            engine.SetScript(script);
            engine.Open();
            Assert.True(engine.IsExecuting);
            place.Step(6);
        }
    }

    [Fact]
    public void Fixes_of_the_server_mend_a_save_once_their_conditions_hold()
    {
        using var run = new InterfaceUnderTest();
        SaveFacade.Locations.IncCachedInteraction("location/text", "objects/well", 2, 1);
        AutoFix.AutoFixScript.Clear();
        AutoFix.AutoFixScript.AddCases("""
            [{
              "condition": {"And": [{"Interacted": {"object": "objects/well", "location": "location/text", "success": false, "operator": "equal", "count": 2}},
                                    {"Not": {"QuestLineActive": {"object": "quest_lines/none"}}}]},
              "instructions": [{"Interact": {"object": "objects/well", "location": "location/text", "interaction": 5, "interactionDelta": 1}}]
            }]
            """);
        AutoFix.AutoFixScript.Execute();
        AutoFix.AutoFixScript.Execute();
        AutoFix.AutoFixScript.Clear();
        var counts = SaveFacade.Locations.GetCachedInteraction("location/text", "objects/well")!;
        Assert.Equal((6, 1), (counts.Interaction, counts.InteractionSucc));
    }

    private static ServiceProvider StartScripting()
    {
        var services = new ServiceCollection().AddSingleton<SignalBus>();
        MIrelScriptingInstaller.InstallBindings(services);
        var provider = services.BuildServiceProvider();
        provider.StartServices();
        Introductions.IntroduceServices(provider);
        return provider;
    }
}
