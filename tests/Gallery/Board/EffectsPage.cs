/*
 * Builds a board of gems without a running level and plays the board's effects on it in an endless
 * round. Fill sets up the camera, the static ViewFacade and the gems, then starts Perform as a
 * routine of the camera. Perform picks the next effect and waits until it is over, while Play
 * copies its asset into the board and gives the views on it the data that a level would otherwise
 * supply.
 */
using System.Numerics;
using Match3;
using Match3.ECS.View;
using Match3.Infrastructure;
using Match3.Infrastructure.View;

namespace Gallery;

/// <summary>The board's effects, one after another over a board of gems. With `--show rocket` one is played again and again.</summary>
internal static class EffectsPage
{
    private const string Folder = "match3/effects/";
    /// <summary>
    /// Both are odd, so there is a true middle cell: 13 / 2 and 7 / 2 round down to (6, 3).
    /// </summary>
    private const int Width = 13, Height = 7;
    private const float Pause = 0.5f;

    private static readonly IntVector2 Middle = new(Width / 2, Height / 2);
    private static readonly SceneObject?[,] Gems = new SceneObject[Width, Height];

    /// <summary>
    /// The seconds are how long a copy lives before it is destroyed. An effect that needs longer is
    /// cut off.
    /// </summary>
    private static readonly (string Name, float Seconds)[] Effects =
    [
        ("gem-bursts", 1),
        ("hint", 1.2f),
        ("match-reborn", 0.6f),
        ("explosion", 0.8f),
        ("rocket", 1.5f),
        ("bomb", 1.6f),
        ("double-bomb", 1.6f),
        ("rainbow", 3),
        ("double-rainbow", 2.7f),
        ("frog-jump", 2),
        ("frog-bomb-jump", 2),
        ("frog-explosion", 1),
        ("frog-tote-spawn", 1),
        ("empty-booster-reborn", 1),
        ("circles", 1.5f),
        ("box-break", 1),
        ("amber-break", 1),
        ("chains-break", 1),
        ("ice-break", 1),
        ("fog-break", 1),
        ("coins", 1.3f),
        ("stars", 1),
    ];

    public static void Fill(Game game)
    {
        var camera = new SceneObject("Camera") { Tag = Camera.MainTag }.Add<Camera>();
        camera.HalfHeight = 4;
        camera.Background = Color.Parse("#3b3f72");
        var board = new SceneObject("Board") { LocalPosition = new Vector3(-Width / 2, Height / 2, 0) };
        // Has to be set before the loops below, which place tiles through ViewFacade, and before
        // Play, which hangs the effects under Elements.
        ViewFacade.Board = ViewFacade.Elements = board;
        ViewFacade.ViewFactory = new Match3ViewFactory(null!, Configuration.ViewPrefabs, board);
        for (int x = 0; x < Width; x++)
        {
            for (int y = 0; y < Height; y++)
            {
                var tile = new SceneObject("Tile", board) { LocalPosition = ViewFacade.PositionToBoard(x, y) }.Add<SpriteRenderer>();
                (tile.Sprite, tile.Order) = (Assets.Get<Sprite>("match3/tile"), -1);
                // The remainder is 0 to 5, so the index is 1 to 6, and the board is the same at
                // each start. For x = 3 and y = 2 the sum is 15 + 14 + 6 = 35, which leaves 5 and
                // picks gem 6.
                Gems[x, y] = Configuration.ViewPrefabs.Gems[1 + (x * 5 + y * 7 + x * y) % 6]!.Copy(board);
                Gems[x, y]!.LocalPosition = tile.Owner.LocalPosition;
            }
        }
        string[] words = Environment.GetCommandLineArgs();
        // Word 0 is the program itself, so a real option is found above 0, and -1 means that it is
        // absent.
        string? only = Array.IndexOf(words, "--show") is var at and > 0 ? words[at + 1] : null;
        camera.StartRoutine(Perform([.. Effects.Where(e => only is null || e.Name == only)]));
    }

    private static IEnumerator<Wait> Perform((string Name, float Seconds)[] effects)
    {
        // The remainder starts the list over, and a single effect is simply repeated. A name that
        // matches nothing leaves the list empty: the routine then ends at once, and no remainder
        // by zero is taken.
        for (int turn = 0; effects.Length > 0; turn++)
        {
            var (name, seconds) = effects[turn % effects.Length];
            Play(name, seconds);
            yield return Wait.Seconds(seconds + Pause);
        }
    }

    private static void Play(string name, float seconds)
    {
        // There is no asset to copy for this one. It is an animation of the gems themselves, shown
        // on six of them in row 3.
        if (name == "hint")
        {
            for (int x = 3; x < 9; x++)
                Gems[x, 3]!.Get<GemView>()!.PlayAnimation(GemAnimationState.hint);
            return;
        }
        if (Assets.Get<SceneObject>(Folder + name)?.Copy(ViewFacade.Elements) is not { } effect)
            return;
        effect.LocalPosition = ViewFacade.PositionToBoard(Middle);
        if (effect.Get<GemBursts>() is { } bursts)
        {
            // Spreads the colors along row 3, two columns apart: the value 2 goes to column 3.
            foreach (var color in Enum.GetValues<ElementColor>())
                bursts.Burst(color, Color.White, ViewFacade.PositionToWorld(new IntVector2((int)color * 2 - 1, 3)));
        }
        effect.Get<EmptyBoosterRebornView>()?.Setup(isRainbow: false);
        effect.Get<RainbowExplosionView>()?.Init();
        if (effect.Get<FrogTurnJumpView>() is { } frog)
            frog.Setup(JumpTo(new IntVector2(Middle.x + 4, Middle.y - 1)));
        // The destruction is delayed, so this call returns while the effect still plays.
        effect.Destroy(seconds);
    }

    private static ReactionsEntity JumpTo(IntVector2 cell)
    {
        // The frog's view reads its jump from an entity, as in a level. This one stands at (10, 2)
        // and has the middle cell (6, 3) as its target.
        var jump = Contexts.sharedInstance.reactions.CreateEntity();
        jump.AddPosition(cell);
        jump.AddFrogTarget(Middle);
        jump.AddDelay(100);
        return jump;
    }
}
