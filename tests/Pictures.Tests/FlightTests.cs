using System.Numerics;
using Kernova.UI;
using UI.Drop;

namespace Pictures.Tests;

public sealed class FlightTests : IDisposable
{
    private const float Frame = 0.125f;

    private readonly Game _game = new();
    private int _landed;

    public FlightTests() => _game.Scenes.Keep(Assets.Get<SceneObject>("interface")!.Copy());

    public void Dispose() => _game.Dispose();

    [Fact]
    public void An_icon_follows_its_aim_on_real_time_and_is_used_again()
    {
        Time.Scale = 0;
        var config = Config();
        config.MovingSpeedCurve = Curve.Linear;
        var item = FlyingItem.Create(config, () => _landed++);
        Step();
        Assert.Equal(new Vector3(0, 0, 0), item.Owner.Position);
        Step(4);
        Assert.Equal(50, item.Owner.Position.X, 0.01f);
        config.WayPoints![^1] = new Vector2(200, 40);
        Step(4);
        Assert.Equal(200, item.Owner.Position.X, 0.01f);
        Assert.Equal(0, _landed);
        Step();
        Assert.Equal((1, false), (_landed, item.Owner.Active));

        // The next one starts upright, whatever the last one did.
        item.Owner.LocalAngle = -90;
        Assert.Same(item, FlyingItem.Create(Config()));
        Assert.Equal(0, item.Owner.LocalAngle);
    }

    [Fact]
    public void An_icon_waits_while_its_layer_is_hidden_and_flies_elsewhere_the_next_time()
    {
        var config = Config();
        config.Layer = new SceneObject("Layer");
        FlyingItem.Create(config, () => _landed++);
        Step(4);
        config.Layer.Active = false;
        Step(20);
        Assert.Equal(0, _landed);
        config.Layer.Active = true;
        Step(20);
        Assert.Equal(1, _landed);

        config.Layer.Active = false;
        FlyingItem.Create(Config(), () => _landed++);
        Step(20);
        Assert.Equal(2, _landed);
    }

    [Theory]
    [InlineData(1, 3, 3)]
    [InlineData(1, -1, 0)]
    [InlineData(-1, -1, 9)]
    public void A_sequence_stops_where_it_is_told(int repeats, int stopIndex, int expected)
    {
        var config = Config();
        (config.SequenceRepeatsCount, config.SequenceStopIndex, config.KeepAlive) = (repeats, stopIndex, true);
        config.FlyTimeSeconds = 0.95f;
        config.SpriteSequence = [.. Enumerable.Range(0, 10).Select(static i => new Sprite(Texture.White) { Name = $"{i}" })];
        var item = FlyingItem.Create(config, () => _landed++);
        // One picture a frame, until it lands at the end of the third round.
        for (int i = 0; i <= 30; i++)
            _game.Step(0.0333334f);
        Assert.Equal(1, _landed);
        Assert.True(item.Get<Image>()!.Enabled);
        Assert.Equal($"{expected}", item.Get<Image>()!.Sprite!.Name);
    }

    [Fact]
    public void Every_flight_calls_back_once()
    {
        // Without a way there is no flight, without a duration it is short.
        FlyingItem.Create(new FlyingItemConfig { WayPoints = [Vector2.Zero] }, () => _landed++);
        Assert.Equal(1, _landed);
        var config = Config();
        config.FlyTimeSeconds = 0;
        FlyingItem.Create(config, () => _landed++);
        Step(3);
        Assert.Equal(2, _landed);

        // An object that is sent off again in the middle of its way, and once more on arrival.
        config = Config();
        config.FlyingObject = new SceneObject("Reward");
        FlyingItem.Create(config, () => _landed++);
        Step(3);
        FlyingItem.Create(config, () =>
        {
            _landed++;
            FlyingItem.Create(config, () => _landed++);
        });
        Assert.Equal(3, _landed);
        Step(11);
        Assert.Equal(4, _landed);
        Assert.True(config.FlyingObject.IsAlive());
        Step(11);
        Assert.Equal(5, _landed);
        Assert.False(config.FlyingObject.IsAlive());
    }

    [Fact]
    public void A_curve_flight_arrives_even_if_its_time_curve_ends_early()
    {
        var aim = new SceneObject("Aim") { LocalPosition = new Vector3(100, 0, 0) };
        var arrived = new List<int>();
        var flight = new SceneObject("Rocket").Add<CustomCurveAnimation>();
        var settings = new CustomCurveAnimationSettings.AnimationData
        {
            Destination = aim,
            FlyTime = 1,
            FlyHeigth = 40,
            MoveCurve = new Curve(new(0, 0), new(0.5f, 1), new(1, 0)),
        };
        flight.Init(settings, 7, arrived.Add);
        Step(4);
        Assert.Equal(new Vector3(50, 40, 0), flight.Owner.Position);
        Step(4);
        Assert.Empty(arrived);
        Step();
        Assert.Equal([7], arrived);

        flight.Init(settings with { TimeCurve = new Curve(new(0, 0), new(1, 0.9f)), DestroyOnComplete = true }, 8, arrived.Add);
        Step(9);
        Assert.Equal([7, 8], arrived);
        Assert.False(flight.IsAlive());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_row_of_icons_is_complete_with_those_that_have_gone(bool grows)
    {
        var icons = Enumerable.Range(0, 3).Select(static _ => new SceneObject("Icon").Add<Icon>()).ToList();
        AbstractAppearAnimator animator = grows
            ? new SceneObject("Row").Add<AppearWithTweenEffectAnimator>()
            : new SceneObject("Row").Add<FlyFromPointAndAppearAnimator>();
        icons[0].Owner.Destroy();
        animator.Init(icons);
        animator.Animate(() => _landed++);
        Step(2);
        icons[1].Owner.Destroy();
        Patience.Until(() => _landed > 0, () => Step());
        Assert.Equal(1, _landed);
        Assert.Equal(1, icons[2].Owner.LocalScale.X);
    }

    private static FlyingItemConfig Config() => new() { Sprite = Sprite.White, WayPoints = [Vector2.Zero, new Vector2(100, 0)] };

    private void Step(int times = 1)
    {
        for (int i = 0; i < times; i++)
            _game.Step(Frame);
    }

    private sealed class Icon : Component, IAppearingItem
    {
        public void Animate(Action? callBack) => callBack?.Invoke();
    }
}
