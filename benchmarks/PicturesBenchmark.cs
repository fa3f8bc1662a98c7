/*
 * Measures two costs of pictures: setting an icon on an image again and again, and the extra time
 * per frame while 200 items fly. Both parts run in one game, whose scenes first get a copy of the
 * interface. The flights are judged against the same game's idle frames, so Fly has to time those
 * before it creates the first item.
 */
using System.Numerics;
using Engine;
using Mirel.Config;
using Mirel.Content;
using UI.Drop;

namespace Benchmarks;

/// <summary>Icons from memory, and a screen full of flying ones.</summary>
internal static class PicturesBenchmark
{
    private const int Flights = 200;
    private const int Frames = 600;

    public static void Run()
    {
        using var game = new Game();
        game.Scenes.Keep(Assets.Get<SceneObject>("interface")!.Copy());
        ShowFromMemory();
        Fly(game);
    }

    private static void ShowFromMemory()
    {
        var image = new SceneObject("Icon").Add<Image>();
        TokenLibObject[] icons = [new("coin", ""), new("crystal", "")];
        var loader = ImageLoader.Instance;
        void Show(int count)
        {
            // The lowest bit of i switches between the two icons, so consecutive calls never ask
            // for the same one.
            for (int i = 0; i < count; i++)
                loader.SetSpriteToImage(image, icons[i & 1]);
        }
        Measure.Print("pictures.cached", Measure.Nanoseconds(20_000, Show) / 1000, "µs");
        Measure.Print("pictures.cached.alloc", Measure.AllocatedBytes(20_000, Show), "bytes");
    }

    private static void Fly(Game game)
    {
        double idle = Measure.Median(Frames, Step);
        for (int i = 0; i < Flights; i++)
        {
            // The flights have to outlast the 2400 frames stepped below: 600 to warm up, 600 timed
            // and twice 600 for the allocation. With 1000 seconds they do so unless a frame
            // advances them by more than 0.4 s.
            FlyingItem.Create(new FlyingItemConfig
            {
                ImageToken = new TokenLibObject("coin", ""),
                FlyTimeSeconds = 1000,
                StartImageSize = new Vector2(60),
                EndImageSize = new Vector2(30),
                ScaleAnimationUsed = true,
                RotationAnimationUsed = true,
                WayPoints = [new Vector2(i, 0), new Vector2(0, 200), new Vector2(300, 300)],
            });
        }
        // The result is dropped: this round only warms up the code that moves the items.
        Measure.Median(Frames, Step);
        Measure.Print("pictures.flights", Measure.Median(Frames, Step) - idle, "ms/frame");
        Measure.Print("pictures.flights.alloc", Measure.AllocatedBytes(Frames, Steps), "bytes/frame");

        void Step() => game.Step();

        void Steps(int count)
        {
            for (int i = 0; i < count; i++)
                Step();
        }
    }
}
