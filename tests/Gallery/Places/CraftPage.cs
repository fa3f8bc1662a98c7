/*
 * Boots the whole game and lets a component on its own scene object act as the player. Until the
 * place is open, Visitor presses the buttons that lead there; then it notes the time, fills up the
 * holdings in a first session, and works off the acts given with --do. Each act is a time and some
 * words, which Do matches against its list of commands. Finger is a second component, made by the
 * "drag" act, that plays a drag over several frames and then destroys itself.
 */
using Kernova.UI;
using Match3;
using Match3.ECS.Extensions;
using Mirel.App;
using Mirel.Crafting;
using Mirel.Economy;
using Mirel.Location;
using Mirel.Persistence;
using Mirel.Travel;

namespace Gallery;

/// <summary>
/// The whole game with a cauldron that is there and plenty to craft with: `craft`. `--do "1 cauldron; 6 drag; 7 shot /tmp/x.png; 12 press Close; 15 use workbench"`
/// does things so many seconds after the place has opened; "reach" begins the bonus time of a level.
/// </summary>
internal static class CraftPage
{
    public static void Fill(Game game)
    {
        Boot.Start();
        var visitor = new SceneObject("Visitor");
        game.Scenes.Keep(visitor);
        visitor.Add<Visitor>();
    }

    private sealed class Visitor : Component
    {
        /// <summary>
        /// "6 drag; 12 press Close" becomes (6, ["drag"]) and (12, ["press", "Close"]). The acts
        /// stay in the order written and are not sorted by time, so an early act behind a late one
        /// waits for it.
        /// </summary>
        private readonly Queue<(float Time, string[] Words)> _acts = new((PlayPage.Option("--do") ?? "").Split(';', StringSplitOptions.RemoveEmptyEntries)
            .Select(static act => act.Trim().Split(' ')).Select(static words => (float.Parse(words[0]), words[1..])));

        /// <summary>
        /// Null until the place has opened, then the moment from which the acts' times count.
        /// </summary>
        private double? _opened;

        protected override void OnFrame()
        {
            if (_opened is null)
            {
                if (!GameState.IsReady || ObjectScene.IsSceneLoading)
                {
                    // Repeated in each frame until the game is ready, so several such buttons in a
                    // row are got through one by one.
                    ScreenButtons.All.FirstOrDefault(static button => button.IsNamed("Start") || button.IsNamed("Skip"))?.Press();
                    return;
                }
                _opened = Time.RealNow;
                // With a kept save folder, later starts do not add the items again.
                if (SaveFacade.IsFirstGameSession)
                    FillUp();
            }
            // Acts that are due together run in the same frame. If the place opened at 12.5, the
            // act "6 drag" runs in the first frame at or after 18.5.
            while (_acts.TryPeek(out var act) && Time.RealNow - _opened >= act.Time)
                Do(_acts.Dequeue().Words);
        }

        private static void FillUp()
        {
            for (int level = 1; level <= 3; level++)
                Match3.Infrastructure.M3Level.CompleteM3Level($"{level}");
            // Four of each raw material, and the result is saved at once.
            foreach (string item in new[] { "wood", "iron", "cloth", "herb", "glass", "stone" })
                PortfolioManager.Instance.AddItemWithoutDrop($"craft_items/grandfather/{item}", 4, ItemTypeEnum.GRIND);
            SaveFacade.Instance.Save();
        }

        private static string TellHoldings()
        {
            // Not the same list as in FillUp: the crafted plank and rope are counted too, so that
            // the outcome of crafting can be seen.
            string[] items = ["wood", "iron", "cloth", "herb", "stone", "plank", "rope"];
            var counts = items.Select(static item => $"{item} {PortfolioManager.Instance.ItemsCount("craft_items/grandfather/" + item)}");
            return $"crystals {PortfolioManager.Instance.CrystalsCount}, {string.Join(", ", counts)}";
        }

        private static string TellRepairs()
        {
            var repaired = LocationController.Current!.Objects.Where(static obj => obj.ShortName is "workbench" or "boat" or "roof-hole");
            return string.Join(", ", repaired.Select(static obj => $"{obj.ShortName} {obj.StateName}"));
        }

        private static void Do(string[] words)
        {
            // The patterns fix the number of words as well. An act that fits none is passed over
            // in silence, and as acts are split at spaces, a button name of two words does not fit
            // "press".
            switch (words)
            {
                case ["cauldron"]:
                    UICauldronController.Instance.GetCauldronButton()?.Press();
                    break;
                case ["use", var name]:
                    LocationController.Current!.Objects.FindByName("objects/grandfather/" + name)!.StartInteraction(null);
                    break;
                case ["tap", var x, var y]:
                    var pixel = new System.Numerics.Vector2(float.Parse(x), float.Parse(y));
                    Input.Press(pixel);
                    // The release comes later through a delayed call, so the press is not taken
                    // back at once. Both use the same pixel.
                    Kernova.Utils.Loom.DelayCall(() => Input.Release(pixel), 0.1f);
                    break;
                case ["press", var name]:
                    // The path needs only to contain the name after a slash, so "Close" also finds
                    // "/CloseButton". Among active matches the last is pressed, and nothing
                    // happens if there is none.
                    Game.Current.Scenes.FindAll<Button>().FindLast(button => button.Owner.ActiveInTree && button.Owner.Path.Contains($"/{name}", StringComparison.Ordinal))?.Press();
                    break;
                case ["shot", var file]:
                    Game.Current.Drawing.SavePicture(file);
                    break;
                case ["book"]:
                    InterfaceController.Instance.ShowWindow(UI.Setup.Craft.Craft.Create(
                        new ObjectCraftProcessor(LocationController.Current!.Objects.FindByName("objects/grandfather/workbench")!), "objects.workbench",
                        ["craft_items/grandfather/plank", "craft_items/grandfather/rope", "craft_items/grandfather/potion"]));
                    break;
                case ["enchant"]:
                    // The window is copied under the window canvas and gets the last repair setup
                    // before it is shown.
                    var window = Assets.Get<SceneObject>("craft/enchant")!.Copy(InterfaceController.Instance.WindowCanvas!.Owner).Get<SectionEnchant>()!;
                    window.Init(UI.Setup.Repair.Repair.LastSetup);
                    window.Show();
                    break;
                case ["win", var level]:
                    Match3.Infrastructure.M3Level.CompleteM3Level(level);
                    break;
                case ["tell"]:
                    Console.WriteLine($"{Time.RealNow:0.0} {TellHoldings()}; {TellRepairs()}");
                    break;
                // "won" counts as a win, and any other word as a loss.
                case ["end", var result]:
                    ((Match3.ECS.Listeners.IGameCompleteListener)Match3.Infrastructure.UIBorder.Instance!).OnGameComplete(result == "won");
                    break;
                case ["reach"]:
                    var board = Contexts.sharedInstance.state;
                    // The flag is set before the wait for calm is asked for, so the targets
                    // already count as reached when that wait begins.
                    board.isTargetsReached = true;
                    board.WaitCalmingFor(CalmWaiter.GameCompletion);
                    break;
                case ["speak", var language]:
                    Kernova.Localizations.Localization.Instance.SetLanguage(language);
                    break;
                case ["give", var item, var count]:
                    PortfolioManager.Instance.AddItemWithDrop($"craft_items/grandfather/{item}", int.Parse(count), ItemTypeEnum.GRIND);
                    break;
                case ["stand", var x, var y]:
                    LocationController.Current!.Avatar.GetAvatarObject()!.SetPosition(new Kernova.Utils.Math.Vector2IntSys(int.Parse(x), int.Parse(y)));
                    break;
                case ["quit"]:
                    Game.Current.RequestQuit();
                    break;
                case ["drag"]:
                    new SceneObject("Finger").Add<Finger>();
                    break;
            }
        }
    }

    /// <summary>Drags the card in the middle onto the cauldron.</summary>
    private sealed class Finger : Component
    {
        /// <summary>
        /// The drag takes 42 frames: a press at step 0, moves at steps 1 to 40 and the release at
        /// step 41.
        /// </summary>
        private const int Steps = 40;
        private int _step;

        protected override void OnFrame()
        {
            // Both ends are fractions of the screen, so they follow the window's size. At 1000 ×
            // 500 the drag goes from (240, 292.5) to (500, 250).
            var from = new System.Numerics.Vector2(0.24f * Screen.Width, 0.585f * Screen.Height);
            var to = new System.Numerics.Vector2(0.5f * Screen.Width, 0.5f * Screen.Height);
            // The cast to float matters: whole-number division would give 0 until step 40, and the
            // card would jump. Step 20 gives 0.5, halfway. Min holds the release at step 41 on the
            // end point.
            var place = System.Numerics.Vector2.Lerp(from, to, Math.Min(1, _step / (float)Steps));
            if (_step == 0)
                Input.Press(place);
            else if (_step <= Steps)
                Input.Move(place);
            else
            {
                Input.Release(place);
                Owner.Destroy();
            }
            _step++;
        }
    }
}
