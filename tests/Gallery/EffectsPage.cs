using System.Numerics;
using Engine;

namespace Gallery;

/// <summary>The board's effects, one after another over a board of gems. With `--show rocket` one is played again and again.</summary>
internal static class EffectsPage
{
    private const string Folder = "match3/effects/";
    private const int Width = 13, Height = 7;
    private const float Pause = 0.5f;

    private static readonly (string Name, float Seconds)[] Effects =
    [
        ("gem-burst", 1),
        ("match-reborn", 0.6f),
        ("explosion", 0.6f),
        ("rocket", 1.5f),
        ("bomb", 1.6f),
        ("double-bomb", 1.6f),
        ("rainbow", 2.8f),
        ("double-rainbow", 2.7f),
        ("frog-jump", 1.4f),
        ("frog-explosion", 1),
    ];

    public static void Fill(Game game)
    {
        var camera = new SceneObject("Camera") { Tag = Camera.MainTag }.Add<Camera>();
        camera.HalfHeight = 4;
        camera.Background = Color.Parse("#3b3f72");
        var board = new SceneObject("Board");
        string[] gems = ["water", "nature", "air", "earth", "fire", "love"];
        for (int x = 0; x < Width; x++)
        {
            for (int y = 0; y < Height; y++)
            {
                var place = new Vector3(x - Width / 2, y - Height / 2, 0);
                Picture(board, "match3/tile", place, 0);
                Picture(board, $"match3/gem-{gems[(x * 5 + y * 7 + x * y) % 6]}", place, 1);
            }
        }
        string[] words = Environment.GetCommandLineArgs();
        string? only = Array.IndexOf(words, "--show") is var at and > 0 ? words[at + 1] : null;
        camera.StartRoutine(Perform([.. Effects.Where(e => only is null || e.Name == only)]));
    }

    private static void Picture(SceneObject board, string sprite, Vector3 place, int order)
    {
        var picture = new SceneObject(sprite, board) { LocalPosition = place }.Add<SpriteRenderer>();
        (picture.Sprite, picture.Order) = (Assets.Get<Sprite>(sprite), order);
    }

    private static IEnumerator<Wait> Perform((string Name, float Seconds)[] effects)
    {
        for (int turn = 0; effects.Length > 0; turn++)
        {
            var (name, seconds) = effects[turn % effects.Length];
            if (Assets.Get<SceneObject>(Folder + name)?.Copy() is { } effect)
                effect.Destroy(seconds);
            yield return Wait.Seconds(seconds + Pause);
        }
    }
}
