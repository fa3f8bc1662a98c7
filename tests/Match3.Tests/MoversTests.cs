using System.Numerics;
using Match3.ECS.EngineBorder;
using Match3.ECS.View;
using Match3.Infrastructure.View;

namespace Match3.Tests;

public class MoversTests
{
    private const float Acceleration = 20;

    private readonly Spot _view = new();
    private readonly FallingMover _falling = new(4, Acceleration);
    private readonly RegularMover _regular = new(4);

    [Theory]
    [InlineData(1, 1)] // from rest
    [InlineData(3, 1)] // already fast
    [InlineData(2, 2)]
    public void What_falls_arrives_when_a_freely_falling_body_would(float distance, float way)
    {
        _falling.MoveTo(_view, new Vector3(0, -way, 0), distance);
        float time = MathF.Sqrt(2 * distance / Acceleration) - MathF.Sqrt(2 * (distance - way) / Acceleration);
        _falling.Update(time * 0.99f);
        Assert.InRange(_view.Position.Y, -way, -way * 0.95f);
        _falling.Update(time * 0.02f);
        Assert.Equal(new Vector3(0, -way, 0), _view.Position);
    }

    [Fact]
    public void Further_points_keep_the_speed_and_cuts_cover_no_distance()
    {
        // Half a cell into a portal, out of it far away, and one and a half cells on.
        _falling.MoveTo(_view, new Vector3(0, -0.5f, 0), 0.5f);
        _falling.CutPath(_view);
        _falling.MoveTo(_view, new Vector3(5, 9, 0), 0.5f);
        _falling.MoveTo(_view, new Vector3(5, 7.5f, 0), 0.5f);
        var places = new List<Vector3>();
        for (int i = 0; i < 100 && _view.Position.Y != 7.5f; i++)
        {
            _falling.Update(0.005f);
            places.Add(_view.Position);
        }
        Assert.InRange(places.Count, 89, 91); // two cells from rest: sqrt(2 * 2 / 20) = 0.447 s
        Assert.DoesNotContain(places, place => place.X is > 0 and < 5);
    }

    [Fact]
    public void A_fall_over_a_longer_way_than_told_arrives_all_the_same()
    {
        _falling.MoveTo(_view, new Vector3(0, -3, 0), distance: 1);
        _falling.Update(0.1f);
        Assert.InRange(_view.Position.Y, -2.5f, -2);
        _falling.Update(1);
        Assert.Equal(new Vector3(0, -3, 0), _view.Position);
        _falling.MoveTo(_view, new Vector3(0, -4, 0), distance: 1);
        _falling.Update(0.1f);
        Assert.Equal(-3.1f, _view.Position.Y, 0.001f);
    }

    /// <summary>Steps of the rules last whole ticks, which makes a long fall a third shorter.</summary>
    [Fact]
    public void A_view_keeps_up_with_an_item_that_falls_far()
    {
        const float Tick = 1 / 60f;
        int ticks = 0;
        for (int cell = 1; cell <= 20; cell++)
        {
            _falling.MoveTo(_view, new Vector3(0, -cell, 0), cell);
            int step = (int)(MathF.Sqrt(2 * cell / Acceleration) / Tick - MathF.Sqrt(2 * (cell - 1) / Acceleration) / Tick);
            for (int i = 0; i < step; i++, ticks++)
                _falling.Update(Tick);
            Assert.InRange(_view.Position.Y, -cell, -cell + 0.75f);
        }
        Assert.InRange(ticks, 60, 80);
    }

    [Fact]
    public void A_fall_that_is_reset_stops_where_it_is_and_the_next_begins_there()
    {
        _falling.MoveTo(_view, new Vector3(0, -4, 0), 4);
        _falling.Update(0.2f);
        var place = _view.Position;
        _falling.Reset(_view);
        _falling.Update(0.2f);
        Assert.Equal(place, _view.Position);
        _falling.MoveTo(_view, place - Vector3.UnitY, 1);
        _falling.Update(0.1f);
        Assert.Equal(place.Y - 0.1f, _view.Position.Y, 0.001f);
    }

    [Fact]
    public void Bent_flights_begin_and_end_where_straight_ones_do()
    {
        var (from, to) = (new Vector2(1, 2), new Vector2(5, 2));
        var bow = Bender.MinAngleBender(from, to, bendHeight: 2, minBendAngle: 0.5f);
        bow.InitDirection();
        var side = Bender.SimpleBender(from, to, new Vector2(0, -1));
        var up = new UpFlightBender(from, to);
        Assert.Equal([from, from, from], [bow.PositionLerp(0), side.PositionLerp(-1), up.PositionLerp(0)]);
        AssertNear(new(3, 4), bow.PositionLerp(0.5f));
        AssertNear(new(3, 1), side.PositionLerp(0.5f));
        Assert.True(up.PositionLerp(0.1f) is { X: < 1.2f, Y: > 2.3f });
        Assert.All([bow.PositionLerp(1), side.PositionLerp(1), up.PositionLerp(2)], place => AssertNear(to, place));
        // Nearly straight up there is no room for a bulge upwards.
        Assert.True(Bender.ClampDirectionWithMinAngle(new(0.1f, 1), 0.5f).X < 0);

        static void AssertNear(Vector2 expected, Vector2 place) => Assert.InRange(Vector2.Distance(expected, place), 0, 0.001f);
    }

    [Fact]
    public void Timed_moves_follow_one_another_and_curves_may_overshoot()
    {
        _regular.MoveTo(_view, Vector3.UnitX, 0.2f, Curve.Parse("0 0 0 0, 0.5 1.2 0 0, 1 1 0 0"));
        _regular.MoveTo(_view, new Vector3(1, 1, 0), 0, null);
        _regular.MoveTo(_view, new Vector3(3, 1, 0), 0.2f, null);
        Assert.Equal(new Vector3(1.2f, 0, 0), After(0.1f));
        Assert.Equal(Vector3.UnitX, After(0.1f));
        Assert.Equal(new Vector3(1, 1, 0), After(0.01f));
        Assert.Equal(new Vector3(2, 1, 0), After(0.1f));
        _regular.Reset(_view);
        Assert.Equal(new Vector3(2, 1, 0), After(0.1f));
    }

    [Fact]
    public void Views_that_are_gone_are_forgotten()
    {
        _regular.MoveTo(_view, Vector3.UnitX, 1, null);
        _falling.MoveTo(_view, -Vector3.UnitY, 1);
        _view.IsDestroyed = true;
        _falling.Update(0.1f);
        Assert.Equal(Vector3.Zero, After(0.1f));
    }

    [Fact]
    public void A_view_that_fails_keeps_no_other_from_falling()
    {
        _falling.MoveTo(new FailingSpot(), -Vector3.UnitY, 1);
        _falling.MoveTo(_view, -Vector3.UnitY, 1);
        for (int frame = 0; frame < 10; frame++)
            _falling.Update(0.1f);
        Assert.Equal(-Vector3.UnitY, _view.Position);
    }

    private Vector3 After(float seconds)
    {
        _regular.Update(seconds);
        return _view.Position;
    }

    private sealed class Spot : IItemPlacement
    {
        public Vector3 Position { get; set; }

        public bool IsDestroyed { get; set; }
    }

    private sealed class FailingSpot : IItemPlacement
    {
        public Vector3 Position { get => default; set => throw new InvalidOperationException(); }

        public bool IsDestroyed => false;
    }
}
