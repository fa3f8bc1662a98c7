using System.Numerics;
using Match3.ECS;
using Match3.ECS.Components.Reactions;
using Match3.ECS.Extensions;
using Match3.ECS.Systems;
using Match3.ECS.View;
using Match3.Infrastructure;
using Match3.Infrastructure.View;

namespace Match3.Tests;

/// <summary>What the player sees and hears of the board's events.</summary>
public sealed class BoardEffectsTests : IDisposable
{
    private const string Quiet = "WNFL/NWLF/FLWN/LFNW/NNWN";

    private readonly Game _game = new();
    private readonly Heard _sounds = new();
    private LevelOnScreen _level = null!;

    public BoardEffectsTests() => BoardSounds.Player = _sounds;

    public void Dispose()
    {
        BoardSounds.Player = new BoardSounds.Silence();
        _level.Close();
        _game.Dispose();
    }

    [Fact]
    public void Matches_of_one_move_ring_higher_and_higher()
    {
        Open("WWNW/NFLF/FLWN/LFNW");
        _level.Contexts.state.ReplaceCurrentMatchStrike(2);
        _level.Drag(new(3, 0), new(2, 0));
        _level.Rest();
        Step(1);
        Assert.Equal([M3SoundEnum.Swap, M3SoundEnum.Match3], _sounds.All.Where(static s => s is M3SoundEnum.Swap or M3SoundEnum.SwapBack or (>= M3SoundEnum.Match1 and <= M3SoundEnum.Match5)).Take(2));
        Assert.Equal(0, _level.Contexts.state.currentMatchStrike.Count);
    }

    [Fact]
    public void A_swap_that_earns_nothing_leaves_streaks_there_and_back()
    {
        Open(Quiet);
        _level.Drag(new(0, 0), new(1, 0));
        Assert.Equal(2, CountShown("MatchConstriction"));
        _level.Rest();
        Assert.Equal([M3SoundEnum.Swap, M3SoundEnum.SwapBack], _sounds.All.Where(static s => s != M3SoundEnum.Drop));
    }

    [Theory]
    [InlineData(BurstType.Bomb, 2, 2, 12, 0)] // 4 at one cell, 4 diagonal ones, 4 at two cells
    [InlineData(BurstType.DoubleRocketEnforced, 0, 0, 0, 4)] // two of its six lines begin beyond the corner
    [InlineData(BurstType.DoubleRocket, 2, 2, 0, 2)]
    [InlineData(BurstType.RocketRow, 2, 2, 0, 1)]
    public void Bursts_push_their_neighbours_and_send_rockets(BurstType type, int x, int y, int pushes, int rockets)
    {
        Open("...../...../...../...../.....");
        var impulses = new Pushed();
        var habits = new M3ViewHabits { BombEffect = new() { MaxDistance = 2, ExpansionCurve = new Curve(new CurveKey(0, 1)) } };
        var system = new BurstNSpreadViewAddSystem(_level.Contexts, Configuration.ViewPrefabs, habits, impulses);
        _level.Contexts.reactions.CreateBurst(new(x, y), type);
        system.Execute();
        Assert.Equal(pushes, impulses.All.Count);
        Assert.All(impulses.All, push => Assert.True(Vector2.Dot(push.Impulse, new Vector2(push.Cell.x - x, y - push.Cell.y)) > 0, "pushed towards the bomb"));
        Assert.Equal(rockets, CountShown("Rocket"));
    }

    [Fact]
    public void Only_what_comes_from_beyond_the_board_is_cut_at_its_edge()
    {
        Open(Quiet);
        var items = _level.Contexts.items;
        foreach (var cell in (ReadOnlySpan<IntVector2>)[new(1, 1), new(1, 2), new(3, 0)])
            items.GetItemIn(cell)!.isDestroyed = true;
        var (made, fallen) = (items.CreateBomb(new(1, 1)), items.CreateBomb(new(3, 0)));
        made.isSpawned = fallen.isSpawned = true;
        fallen.ReplacePreviousPosition(new(3, -1));
        fallen.ReplaceMoving(_level.Contexts.state.tick.Current + 10);
        Step(0.03f);
        Assert.True(made.hasMoving);
        Assert.Equal([false, true], new[] { made, fallen }.Select(static bomb => bomb.view.SceneObject!.Get<EdgeMask>() is { Enabled: true }));
    }

    [Fact]
    public void Pieces_fly_from_where_something_broke()
    {
        Open(Quiet);
        var cell = new IntVector2(3, 3);
        var pieces = ViewFacade.GetEffect(cell, EffectType.BoxBreak)!.GetInChildren<Particles>()!;
        Step(0.01f);
        Assert.True(pieces.Count > 0);
        Assert.InRange(Vector3.Distance(pieces.Bounds.Center, ViewFacade.PositionToWorld(cell)), 0, 0.7f);
    }

    [Fact]
    public void A_gem_shows_what_has_become_of_it()
    {
        Open(Quiet);
        var item = _level.Contexts.items.GetItemIn(new(1, 1))!;
        var gem = item.view.SceneObject!.Get<GemView>()!;
        var picture = gem.Owner.Find("Picture")!.Get<SpriteRenderer>()!;
        var animated = gem.Owner.Find("Animated")!;
        gem.PlayAnimation(GemAnimationState.blink);
        Assert.Equal((false, true, false), (picture.Enabled, animated.Active, gem.CanBlink));

        item.AddStoned(1);
        Assert.Equal((true, false, "match3/gem-water-stoned"), (picture.Enabled, animated.Active, picture.Sprite!.Name));
        item.RemoveStoned();
        gem.PlayAnimation(GemAnimationState.blink);
        Step(1);
        Assert.Equal((true, false, true), (picture.Enabled, animated.Active, gem.CanBlink));

        // The last life of this view ended before its gem was faded in.
        picture.Alpha = 0;
        gem.DisconnectEntity();
        gem.ConnectEntity(item);
        Assert.Equal(1, picture.Alpha);
    }

    [Fact]
    public void A_bottle_fills_and_its_flash_comes_though_the_bottle_is_gone()
    {
        Open(Quiet);
        var cell = new IntVector2(1, 1);
        _level.Contexts.items.GetItemIn(cell)!.isDestroyed = true;
        var bottle = _level.Contexts.items.CreateEmptyBooster(cell, MidItemType.SPECIAL_FROG);
        Step(0.1f);
        var skeleton = bottle.view.SceneObject!.Find("Frog")!.Get<Skeleton>()!;
        foreach (var (lives, animation) in new[] { (2, "up_0_to_1"), (1, "up_1_to_2"), (0, "up_2_to_3") })
        {
            bottle.ReplaceLives(lives);
            Assert.Equal(animation, skeleton.PlaybackOf(0)!.Clip.Name);
        }
        bottle.isDestroyed = true;
        Step(Configuration.Settings.EmptyBoosterFullfillDelay);
        Assert.Equal(1, CountShown("EmptyBoosterReborn"));
        Assert.Equal(1, _sounds.All.Count(static s => s == M3SoundEnum.EmptyBoosterDone));
    }

    [Fact]
    public void A_frog_jumps_in_an_arc_and_stays_on_its_target()
    {
        Open("...../...../...../...../.....");
        var jump = _level.Contexts.reactions.CreateFrogJump(new(4, 2), 2);
        jump.AddFrogTarget(new(1, 2));
        jump.StartDelay(1000);
        Step(Configuration.Settings.FrogDelayBeforeJump + Configuration.Settings.FrogJump2ndFlightDuration / 2);
        var frog = jump.view.SceneObject!;
        var (source, target) = (ViewFacade.PositionToWorld(new(1, 2)), ViewFacade.PositionToWorld(new(4, 2)));
        Assert.Equal((source.X + target.X) / 2, frog.Position.X, 0.15f);
        Assert.Equal(target.Y + Configuration.Settings.FrogJumpHeight, frog.Position.Y, 0.1f);
        Step(1);
        Assert.Equal(target.X, frog.Position.X, 0.001f);
        jump.isDestroyed = true;
        Step(0.1f);
        Assert.True(frog.IsDestroyed);
    }

    [Theory]
    [InlineData(BoosterType.Bomb)]
    [InlineData(BoosterType.Frog)]
    public void A_booster_bumps_when_another_of_its_kind_comes_in(BoosterType type)
    {
        Open(Quiet);
        var items = _level.Contexts.items;
        items.RebornToBooster(items.GetItemIn(new(1, 2))!, type);
        items.RebornToBooster(items.GetItemIn(new(2, 2))!, type);
        Step(0.5f);
        var target = items.GetItemIn(new(2, 2))!.view.SceneObject!;
        _level.Contexts.input.CreateDrag(new(1, 2), Direction4.Right);
        Step(Configuration.Settings.SwapTime + Configuration.ViewHabits.DoubleItemBumpDelay + 0.12f);
        Assert.InRange(target.LocalScale.X, 1.1f, 1.3f);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_rainbow_leaves_nothing_behind_even_when_a_window_comes_between(bool isHidden)
    {
        Open(Quiet);
        var (items, reactions) = (_level.Contexts.items, _level.Contexts.reactions);
        var frozen = items.CreateGem(new(1, 1), ElementColor.Water);
        frozen.FreezeIn(_level.Contexts.itemStates.CreateIce(2));
        items.GetItemIn(new(1, 1))!.isDestroyed = true;
        Step(1);
        var size = frozen.view.SceneObject!.LocalScale;
        reactions.CreateRainbowSpread(new(3, 3), SpreadTarget.Gem, BoosterType.Undefined).AddColor(ElementColor.Water);
        foreach (float pause in (ReadOnlySpan<float>)[1, 1.4f])
        {
            Step(pause);
            UIBorder.Instance!.ShowBoard(!isHidden);
            Step(0.05f);
            UIBorder.Instance.ShowBoard(true);
        }
        Step(3);
        Assert.Equal(1, frozen.hasIced ? _level.Contexts.itemStates.GetEntitiesWithIced(frozen.iced.Id).First!.lives.Value : 0);
        Assert.Equal(size, frozen.view.SceneObject.LocalScale);
        Assert.Empty(Game.Current.Scenes.FindAll<RainbowExplosionView>());
        Assert.Empty(Game.Current.Scenes.FindAll<RainbowProjectileView>());
        Assert.Empty(Game.Current.Scenes.FindAll<RainbowHighlightView>());
    }

    [Fact]
    public void An_idle_player_gets_hints()
    {
        Open("WWNW/NFLF/FLWN/LFNW");
        var hints = Game.Current.Scenes.Find<MoveHintView>()!;
        Step(0.5f);
        hints.IsHeldBack = static () => true;
        Step(20);
        Assert.DoesNotContain(M3SoundEnum.Hint, _sounds.All);

        hints.IsHeldBack = static () => false;
        float time = Configuration.Settings.HintTime;
        Step(time + 1.1f);
        Assert.Equal(3, Game.Current.Scenes.FindAll<GemView>().Count(static gem => gem.Owner.Find("Animated")!.Get<Skeleton>()!.PlaybackOf(0)?.Clip.Name.EndsWith("hint") == true));
        Assert.Single(_sounds.All, M3SoundEnum.Hint);
        Step(2 * time);
        Assert.Single(_sounds.All, M3SoundEnum.Hint);
        Step(time);
        Assert.Equal(2, _sounds.All.Count(static s => s == M3SoundEnum.Hint));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_board_slides_away_to_be_shuffled(bool isDeadEnd)
    {
        Open(Quiet);
        _level.Rest();
        var hints = Game.Current.Scenes.Find<MoveHintView>()!;
        var (board, input) = (_level.Controller.Board.Parent!, _level.Contexts.input);
        float home = board.Position.X;
        hints.MovesCheckStateChanged(MoveCheckState.NeedShuffle);
        Assert.True(input.IsBlockedBy(InputBlocker.ShuffleGems));
        if (isDeadEnd)
            hints.MovesCheckStateChanged(MoveCheckState.DeadEnd);
        var settings = Configuration.Settings;
        float once = settings.ShuffleGemsStart + 2 * settings.ShuffleGemsBoardOut + 0.1f;
        Step(settings.ShuffleGemsStart + settings.ShuffleGemsBoardOut + 0.05f);
        Assert.True(board.Position.X < home - 2 * Camera.Main!.HalfHeight, "still on the screen");
        Step(once * (isDeadEnd ? 2 : 1) + 0.5f);
        Assert.Equal(home, board.Position.X, 0.01f);
        Assert.Equal(isDeadEnd, _level.Contexts.state.isGameComplete);
        Assert.False(input.IsBlockedBy(InputBlocker.ShuffleGems));
    }

    /// <param name="items">Gems by the first letter of their colour; the others come by chance.</param>
    private void Open(string items)
    {
        var rows = items.Split('/');
        var level = new LevelSample(rows[0].Length, rows.Length);
        level.Layer("board", string.Join(' ', string.Concat(rows).Select(static _ => "board")));
        level.Layer("items", string.Join(' ', string.Concat(rows).Select(static sign =>
            Enum.GetNames<ElementColor>().FirstOrDefault(name => name[0] == sign) is { } color ? $"gem_{color.ToLowerInvariant()}" : "gem_random")));
        _level = new LevelOnScreen(level.Record);
        Step(0.1f);
        _sounds.All.Clear();
    }

    private static void Step(float seconds)
    {
        for (int frames = (int)MathF.Ceiling(seconds * 60); frames > 0; frames--)
            Game.Current.Step();
    }

    private static int CountShown(string effect)
    {
        int count = 0;
        foreach (var child in ViewFacade.Elements.Children)
            count += child.Name == effect ? 1 : 0;
        return count;
    }

    private sealed class Heard : IBoardSounds
    {
        public List<M3SoundEnum> All { get; } = [];

        public int MusicStage { get; set; }

        public void Play(M3SoundEnum sound) => All.Add(sound);
    }

    private sealed class Pushed : IImpulseCollector
    {
        public List<(IntVector2 Cell, Vector2 Impulse)> All { get; } = [];

        public void AddImpulse(IntVector2 position, Vector2 impulse, float delay) => All.Add((position, impulse));

        public void AddCustomImpulse(IntVector2 position, Vector2 impulse, float elasticity, float fadeFactor) => All.Add((position, impulse));
    }
}
