using System.Numerics;
using Engine;

namespace Mirel.App;

/// <summary>The first picture: gems floating in an evening sky. A touched gem jumps and spins, and the space bar makes all do so.</summary>
public sealed class Evening : Component
{
    private static readonly string[] Names = ["gem-fire", "gem-nature", "gem-air", "gem-water", "gem-love", "gem-earth"];

    private readonly List<SceneObject> _gems = [];

    public static void Begin()
    {
        var camera = new SceneObject("Camera") { Tag = Camera.MainTag }.Add<Camera>();
        camera.HalfHeight = 3;
        camera.Background = Color.Parse("#3b2f5c");
        new SceneObject("Evening").Add<Evening>();
    }

    protected override void OnCreated()
    {
        foreach (string name in Names)
        {
            var gem = new SceneObject(name, Owner);
            var renderer = gem.Add<SpriteRenderer>();
            renderer.Sprite = Assets.Get<Sprite>($"match3/{name}");
            renderer.Size = Vector2.One;
            _gems.Add(gem);
        }
    }

    protected override void OnFrame()
    {
        for (int i = 0; i < _gems.Count; i++)
        {
            float sway = MathF.Sin((float)Time.Now * 1.3f + i * 0.9f);
            _gems[i].LocalPosition = new Vector3((i - 2.5f) * 1.3f, sway * 0.25f, 0);
        }
        foreach (var step in Input.Steps)
        {
            if (step.Phase == TouchPhase.Began && GemAt(step.Position) is { } gem)
                Spin(gem);
        }
        if (Input.WasPressed(Key.Space))
            _gems.ForEach(Spin);
    }

    private SceneObject? GemAt(Vector2 pixel)
    {
        var place = Camera.Main!.ScreenToWorld(pixel);
        return _gems.Find(gem => Vector3.Distance(gem.Position, place with { Z = gem.Position.Z }) < 0.6f);
    }

    private static void Spin(SceneObject gem)
    {
        Tween.Cancel(gem);
        gem.LocalScale = new Vector3(1.5f);
        Tween.Scale(gem, 1, 0.6f).Ease(Ease.OutBack);
        Tween.Turn(gem, 360, 0.6f).Ease(Ease.OutQuad);
    }
}
