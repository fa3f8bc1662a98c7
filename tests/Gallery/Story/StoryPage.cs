/*
 * Shows the ways of telling the story, each an entry in Kinds that queues instructions, opens a
 * window or runs a command. Fill sets up the place and adds a Teller, a component that runs the
 * entries named by --tell when it starts. After that the Teller watches each frame for number
 * keys, planned clicks and the key P. Most entries end in Answered, directly or through Ended,
 * which prints the answer to the console. Tell, Line, Person and Text build what the entries show.
 */
using Kernova.Configs;
using Kernova.Localizations;
using Kernova.UI;
using Kernova.Utils.Cryptography;
using Mirel.Story;
using UI.Setup.Choice;
using UI.Setup.Message;

namespace Gallery;

/// <summary>
/// All ways in which the story is told, over a place: `story grandfather --tell talk`. The keys 1 to 9 tell them, too; several
/// wait for each other. `--clicks "100,160"` clicks in the middle of the screen in these frames, `--comics play` chooses a comics. P prints
/// where the persons of a talk stand and how large, as `dialog_persons_placement` has it.
/// </summary>
internal static class StoryPage
{
    /// <summary>
    /// Moods are persons of their own: "ilvie" and "ilvie_glad" are two names, and a line of talk
    /// changes the mood by naming another.
    /// </summary>
    private static readonly PersonData Ilvie = Person("ilvie"), Glad = Person("ilvie_glad"), Alfred = Person("alfred"), Worried = Person("alfred_worried"), Odette = Person("odette_glad");

    /// <summary>
    /// The order counts, as the number keys go by position: "talk" is 1 and "pictures" is 9. An
    /// entry put in between moves those after it to other keys, and entries beyond the ninth are
    /// reached only through --tell.
    /// </summary>
    private static readonly Dictionary<string, Action> Kinds = new()
    {
        ["talk"] = static () => Tell(
            Line("It rains through the roof again. Right into the soup!\nI checked twice. It was delicious.", 0, Glad, Alfred),
            Line("This is the first lamp. It stood beside the well, and it sang.", 1, Ilvie, Worried, slide: "lamp"),
            Line("Then we start there!", 0, Glad, Alfred)),
        ["answers"] = static () => Tell(new CutsceneDialogData(
            Text("The ladder is older than I am. Will you climb up there tonight, or shall we eat first?"), 1, [Ilvie, Alfred],
            answers: [new("soup", Text("Soup first.")), new("kind", Text("What kind of soup?")), new("roof", Text("Tonight, of course!"), "green")])),
        ["mask"] = static () => Tell(
            Line("Somebody stands behind the curtain. Wait, I know that hat!", 0, Ilvie, null),
            new CutsceneDialogEffectData("remove_mask theatre", Odette, null),
            Line("My dear! You have ruined my entrance.", 1, Ilvie, Odette)),
        ["cutscene"] = static () => UIQueueCutscene.AddCutscene(
            InterfaceController.Instance.UIQueue, ConfigManager.GetConfig<JConfigCutScene>(JConfigCutScene.CONFIG_PATH + "daily_done"), Ended),
        ["magic"] = static () => Tell(Line("Light to light, and leaf to leaf, bring back what was lost by grief.", 0, Person("ilvie_read"), null)),
        ["bubble"] = static () => Tell(
            new CutsceneBubbleData(Text("Home! The pumpkins are fatter than last year, and nobody stole the cat."), new TokenCutsceneIcon("avatar", null), null),
            new CutsceneBubbleData(Text("And the lamp is out."), new TokenCutsceneIcon("avatar", null), null)),
        ["background"] = static () => BackgroundSceneController.LoadScene("valley", static () => Tell(Line("Not a single light. Even the owl has gone to bed.", 0, Person("ilvie_worried"), Alfred))),
        ["chapter"] = static () => Tell(new ComixChapterData(Text("The lamp above the door"))),
        ["pictures"] = static () => InterfaceController.Instance.ShowWindow(FullscreenPicture.Create(["lodger"], Ended)),
        ["effect"] = static () => InterfaceController.Instance.ShowWindow(FullscreenPrefabEffect.Create("photo", Ended)),
        ["skeleton"] = static () => InterfaceController.Instance.ShowWindow(FullscreenSpineEffect.Create("stars_home", Ended)),
        ["question"] = static () => InterfaceController.Instance.ShowWindow(SimpleChoice.CreateYesNO(Text("The roof"), Text("Do you want to climb up there now?"), Answered)),
        ["choice"] = static () => InterfaceController.Instance.ShowWindow(CustomChoice.Create(
            "carl.title", Text("Screws or magic?"), null, [new("screws", Text("Screws"), "green"), new("magic", Text("Magic"), "red"), new("both", Text("Both"), "yellow")], Answered)),
        ["page"] = static () => InterfaceController.Instance.ShowWindow(Comix00.Create("Far away, behind three hills, a window lit up.", Ended)),
        ["comics"] = static () => ShowComics(PlayPage.Option("--comics") ?? "intro_mirels"),
        ["quiet"] = static () => ShowComics("mill_quiet"),
    };

    public static void Fill(Game game)
    {
        LocationPage.Fill(game);
        // Added after the place is filled, so the entries run over a place that is there.
        new SceneObject("Teller").Add<Teller>();
    }

    /// <summary>A text that is no key would be reported as missing.</summary>
    private static string Text(string text)
    {
        // Registers the text under the hash of itself, so a lookup that takes it for a key finds
        // the same words. This has to happen before the text is shown, which is why Text wraps the
        // literal where it is used.
        Localization.UpdateLocalization(new Dictionary<int, string> { [LocalizationKeyHash.Compute(text)] = text });
        return text;
    }

    private static PersonData Person(string name) => new(name, null);

    /// <summary>
    /// The list has two entries even if a person is null, so the right one stays at index 1.
    /// </summary>
    private static CutsceneDialogData Line(string text, int speaker, PersonData? left, PersonData? right, string? slide = null) => new(Text(text), speaker, [left, right], slide);

    /// <summary>
    /// The items go into the queue in the order given, each with the same handler, so the console
    /// line isn't tied to the last item.
    /// </summary>
    private static void Tell(params AbstractUIInstructionData[] items)
    {
        Action<string?> answered = Answered;
        foreach (var item in items)
            InterfaceController.Instance.UIQueue.Add(item, answered);
    }

    /// <summary>Photos of the place, from a server of the page's own.</summary>
    private static void ShowComics(string scene)
    {
        var comics = new ShowComicsCommand(scene);
        // Attached before Execute, so that an end reached during the call is noticed too.
        comics.AddCompleteHandler(static _ => Ended());
        comics.Execute();
    }

    /// <summary>
    /// A null answer is printed as "none"; Ended uses this for whatever finishes without a choice.
    /// </summary>
    private static void Answered(string? answer) => Console.WriteLine($"The end. Answer: {answer ?? "none"}");

    private static void Ended() => Answered(null);

    private sealed class Teller : Component
    {
        /// <summary>
        /// Frames counted from the Teller's creation. Without the option the set is empty, and an
        /// entry that is no number throws here.
        /// </summary>
        private readonly HashSet<long> _clicks = [.. (PlayPage.Option("--clicks") ?? "").Split(',', StringSplitOptions.RemoveEmptyEntries).Select(long.Parse)];
        private readonly long _firstFrame = Time.Frame;

        protected override void OnStart()
        {
            // Several names may be given: `--tell talk,bubble` runs both in this order at the
            // start. Without the option nothing is told until a key is pressed.
            foreach (string kind in (PlayPage.Option("--tell") ?? "").Split(',', StringSplitOptions.RemoveEmptyEntries))
                Kinds.Named(kind)();
        }

        protected override void OnFrame()
        {
            if (Input.WasPressed(Key.P))
                PrintPlacement();
            // With `--clicks 100` and a first frame of 7, the click comes in frame 107.
            if (_clicks.Contains(Time.Frame - _firstFrame))
            {
                Input.Press(Screen.Size / 2);
                // Press and release fall in the same frame.
                Input.Release(Screen.Size / 2);
            }
            // Relies on the digit keys following one another in the enum: i = 2 is Digit3 and the
            // third entry, "mask". The minimum keeps ElementAt within the list if there are fewer
            // than nine.
            for (int i = 0; i < Math.Min(9, Kinds.Count); i++)
            {
                if (Input.WasPressed(Key.Digit1 + i))
                    Kinds.Values.ElementAt(i)();
            }
        }

        private static void PrintPlacement()
        {
            // Characters without a person's name are left out.
            foreach (var person in Game.Current.Scenes.FindAll<DialogCharacter>().Where(static person => person.PersonName.Length > 0))
                Console.WriteLine($"{person.PersonName}: position {person.GetPlacement().Position}, size {person.GetPlacement().Size}, in the world {person.GetCharacterPosition()}");
        }
    }
}
