using System.Numerics;
using System.Reflection;
using Entities;
using Match3.ECS;
using Match3.ECS.Extensions;
using Match3.ECS.View;
using Match3.Hud;
using Match3.Infrastructure;
using Match3.Infrastructure.View;

namespace Match3.Tests;

/// <summary>The board with its views, without a window, played with the mouse.</summary>
public sealed class BoardOnScreenTests : IDisposable
{
    private readonly Game _game = new();
    private readonly List<string> _faults = [];

    public BoardOnScreenTests() => EngineLog.Written += Hear;

    public void Dispose()
    {
        EngineLog.Written -= Hear;
        _game.Dispose();
    }

    [Fact]
    public void Views_go_with_their_items_through_a_whole_level()
    {
        var level = new LevelOnScreen(new LevelSample(7, 7).Record);
        for (int turn = 0; turn < 15 && !level.Contexts.state.isTargetsReached; turn++)
        {
            level.Rest();
            CheckViews(level);
            var (from, to) = MoveAdviser.Find(level.Contexts)!.Value;
            if (from == to)
                level.Tap(from);
            if (from == to)
                level.Tap(from);
            else
                level.Drag(from, to);
            CheckLandings(level);
        }
        Assert.InRange(level.Contexts.state.moves.Count, 0, 17);
        Assert.Empty(_faults);
    }

    [Fact]
    public void A_level_leaves_nothing_behind_for_the_next()
    {
        string withStonedBottle = $"eye_rc special_frog_empty{string.Concat(Enumerable.Repeat(" gem_random", 23))}";
        var first = new LevelOnScreen(new LevelSample(5, 5).Layer("items", withStonedBottle).Record);
        first.Rest();
        Assert.True(first.Contexts.items.GetItemIn(new(1, 0))!.hasStoned);
        var (from, to) = MoveAdviser.Find(first.Contexts)!.Value;
        first.Drag(from, to);
        first.Close();
        Assert.Empty(_game.Scenes.FindAll<ItemStretchable>(inactive: true));

        var second = new LevelOnScreen(new LevelSample(6, 4).Record);
        second.Rest();
        CheckViews(second);
        Assert.Empty(_faults);
    }

    [Fact]
    public void An_item_rises_under_the_finger_and_sinks_back()
    {
        var level = new LevelOnScreen(new LevelSample(4, 4).Record);
        level.Rest();
        var gem = level.Contexts.items.GetItemIn(new(1, 1))!.view.SceneObject!;
        Input.Press(BoardPlaces.ToScreen(new(1, 1)));
        Assert.InRange(SizeAfter(1), 1.05f, 1.1f);
        Assert.Equal(1.12f, SizeAfter(20), 0.005f);
        Input.Release(BoardPlaces.ToScreen(new(1, 1)));
        Assert.InRange(SizeAfter(3), 1.03f, 1.1f);
        Assert.Equal(1, SizeAfter(20));

        float SizeAfter(int frames)
        {
            for (int i = 0; i < frames; i++)
                _game.Step();
            return gem.LocalScale.X;
        }
    }

    [Fact]
    public void Darkness_covers_the_whole_view()
    {
        var camera = new SceneObject("Camera") { Tag = Camera.MainTag }.Add<Camera>();
        camera.HalfHeight = 5;
        var darkness = new SceneObject("Darkness").Add<SpriteRenderer>();
        (darkness.Sprite, darkness.Size) = (Sprite.White, new Vector2(2, 4));
        darkness.Owner.Add<ScaleToScreenSize>();
        _game.Step();
        Assert.Equal(new Vector2(5f * Screen.Width / Screen.Height, 2.5f), darkness.Owner.LocalScale.AsVector2());
    }

    [Fact]
    public void A_stored_view_starts_its_animation_anew()
    {
        var view = new SceneObject("View");
        var frog = new SceneObject("Frog", view).Add<Skeleton>();
        frog.Data = Assets.Get<SkeletonData>("match3/frog");
        frog.Play("explosion");
        typeof(SpineView).GetField("_resetOnEnable", BindingFlags.Instance | BindingFlags.NonPublic)!.SetValue(view.Add<SpineView>(), true);
        _game.Step(0.1f);
        _game.Step(0.1f);
        Assert.True(frog.PlaybackOf(0)!.Time > 0);
        view.Active = false;
        view.Active = true;
        Assert.Equal(0, frog.PlaybackOf(0)!.Time);
    }

    /// <summary>What is left out would be invisible, and nothing else would tell.</summary>
    [Fact]
    public void The_game_has_a_template_and_a_picture_for_all_that_the_board_shows()
    {
        Assert.Empty(FindMissing(Configuration.ViewPrefabs));

        static IEnumerable<string> FindMissing(object parts) => parts.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public)
            .SelectMany(field => field.GetValue(parts) switch
            {
                null => [field.Name],
                { } group when group.GetType().DeclaringType == typeof(M3ViewPrefabs) => FindMissing(group),
                _ => [],
            });
    }

    [Fact]
    public void An_item_that_cannot_be_shown_hides_no_other()
    {
        var prefabs = Configuration.ViewPrefabs;
        var usual = prefabs.Bomb;
        prefabs.Bomb = null;
        try
        {
            var sample = new LevelSample(3, 3).Layer("items", "special_bomb gem_random gem_random gem_random gem_random gem_random gem_random gem_random gem_random");
            var level = new LevelOnScreen(sample.Record);
            Assert.Equal(8, level.Contexts.items.GetGroup(ItemsMatcher.View).Count);
            Assert.Contains(_faults, fault => fault.Contains("There is no template for Bomb"));
        }
        finally
        {
            prefabs.Bomb = usual;
        }
    }

    [Fact]
    public void A_level_that_cannot_be_set_up_says_so()
    {
        var level = new LevelOnScreen(new LevelSample().Layer("front_items", "front_golem_9 . . . . .").Record);
        Assert.False(level.Controller.IsPlayable);
        Assert.Contains(_faults, fault => fault.Contains("There is no amethyst of shape 9"));
    }

    /// <summary>Wherever the board stands and however large it is.</summary>
    [Fact]
    public void Touches_find_their_cells()
    {
        var level = new LevelOnScreen(new LevelSample(5, 4).Record);
        level.Rest();
        var holder = level.Controller.Board.Parent!;
        (holder.LocalPosition, holder.LocalScale) = (new Vector3(-0.7f, 0.4f, 0), new Vector3(0.6f));
        Game.Current.Step();
        foreach (var cell in (IntVector2[])[new(0, 0), new(4, 3), new(2, 1)])
        {
            level.Tap(cell);
            Game.Current.Step();
            Assert.Equal(cell, level.Contexts.items.GetGroup(ItemsMatcher.Selected).GetSingleEntity()!.position.Value);
        }
    }

    /// <summary>Each finger has its own way, and one that the system takes away has done nothing.</summary>
    [Fact]
    public void Only_what_a_finger_has_done_itself_counts()
    {
        var level = new LevelOnScreen(new LevelSample(5, 4).Record);
        level.Rest();
        var (selected, swaps) = (level.Contexts.items.GetGroup(ItemsMatcher.Selected), 0);
        level.Contexts.reactions.GetGroup(ReactionsMatcher.Swap).EntityAdded += (_, _, _, _) => swaps++;
        Input.Press(BoardPlaces.ToScreen(new(1, 1)));
        Game.Current.Step();
        Input.Cancel(Touch.MouseId);
        Game.Current.Step();
        Assert.Null(selected.GetSingleEntity());

        Input.Press(BoardPlaces.ToScreen(new(0, 0)), id: 1);
        Game.Current.Step();
        Input.Press(BoardPlaces.ToScreen(new(4, 3)), id: 2);
        Input.Move(BoardPlaces.ToScreen(new(0, 0)) + Vector2.One, id: 1);
        Game.Current.Step();
        Assert.Equal(0, swaps);
        Input.Move(BoardPlaces.ToScreen(new(4, 2)), id: 2);
        Game.Current.Step();
        Assert.Equal(1, swaps);
    }

    /// <summary>At the edge of the board nothing gives way; a neighbour changes places, unless a chain holds the gem.</summary>
    [Theory]
    [InlineData(-1, ".", true)]
    [InlineData(1, ".", false)]
    [InlineData(1, "front_chain_1", true)]
    public void What_cannot_go_there_shakes(int side, string cover, bool shakes)
    {
        var sample = new LevelSample(5, 4);
        sample.Layer("front_items", string.Join(' ', Enumerable.Range(0, 20).Select(cell => cell == 10 ? cover : ".")));
        var level = new LevelOnScreen(sample.Record);
        level.Rest();
        var gem = level.Contexts.items.GetItemIn(new(0, 2))!;
        var (cell, view) = (gem.position.Value, gem.view.SceneObject!);
        float home = view.LocalPosition.X, farthest = 0;
        level.Drag(cell, cell + new IntVector2(side, 0));
        for (int frame = 0; frame < 60; frame++)
        {
            farthest = MathF.Max(farthest, MathF.Abs(view.LocalPosition.X - home) / Configuration.ViewHabits.CellSize);
            Game.Current.Step();
        }
        Assert.Equal(shakes, farthest is > 0.05f and < 0.5f);
        Assert.Equal(home, view.LocalPosition.X, 0.01f);
    }

    [Fact]
    public void Two_taps_in_one_frame_use_the_wand_once()
    {
        var level = new LevelOnScreen(new LevelSample(5, 4).Record);
        level.Rest();
        int blows = 0;
        level.Contexts.reactions.GetGroup(ReactionsMatcher.Explosion).EntityAdded += (_, _, _, _) => blows++;
        level.Contexts.state.isWandSelected = true;
        foreach (var cell in (IntVector2[])[new(1, 1), new(3, 2)])
        {
            Input.Press(BoardPlaces.ToScreen(cell));
            Input.Release(BoardPlaces.ToScreen(cell));
        }
        Game.Current.Step();
        Game.Current.Step();
        Assert.Equal(1, blows);
    }

    /// <summary>The last ticks of the frame in which a window opens could begin what nobody ever sees.</summary>
    [Fact]
    public void Nothing_stays_invisible_after_a_pause()
    {
        var sample = new LevelSample(7, 7);
        (sample.Properties.Target1, sample.Properties.MovesCount) = ("gem,999,1", 99);
        var level = new LevelOnScreen(sample.Record);
        var pause = new SceneObject("Pause").Add<Pause>();
        for (int frames = 25; frames < 55; frames++)
        {
            level.Rest();
            var (from, to) = MoveAdviser.Find(level.Contexts)!.Value;
            pause.FramesLeft = frames;
            if (from == to)
                level.Tap(from);
            if (from == to)
                level.Tap(from);
            else
                level.Drag(from, to);
            while (Time.Scale > 0)
                Game.Current.Step();
            Game.Current.Step();
            Time.Scale = 1;
            UIBorder.Instance!.ShowBoard(true);
            level.Rest();
            for (int frame = 0; frame < 30; frame++)
                Game.Current.Step();
            Assert.DoesNotContain(
                level.Contexts.items.GetGroup(ItemsMatcher.AllOf(ItemsMatcher.Gem, ItemsMatcher.View).NoneOf(ItemsMatcher.Moving)),
                static gem => gem.view.SceneObject!.GetInChildren<SpriteRenderer>() is { Enabled: true, Alpha: < 1 });
        }
    }

    [Fact]
    public void The_light_follows_the_selected_gem()
    {
        var level = new LevelOnScreen(new LevelSample(5, 5).Record);
        level.Rest();
        var (cell, items) = (new IntVector2(2, 2), level.Contexts.items);
        level.Tap(cell);
        Game.Current.Step();
        var gem = items.GetGroup(ItemsMatcher.Selected).GetSingleEntity()!;
        level.Contexts.CreateExplosionIn(cell + IntVector2.Down, 1, 2, default);
        for (int frame = 0; frame < 60; frame++)
            Game.Current.Step();
        Assert.NotEqual(cell, gem.position.Value);
        var light = Assert.Single(_game.Scenes.FindAll<SpriteRenderer>(), static picture => picture.Owner.Name == Configuration.ViewPrefabs.SelectionHighlight!.Name);
        Assert.Equal(gem.view.SceneObject!.Position, light.Owner.Position);
    }

    /// <summary>Whatever happens to a booster while it still draws the eye to itself, it is seen in its cell, and so is the next one.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_booster_that_has_just_come_is_seen_where_it_is(bool isUsedAtOnce)
    {
        var level = new LevelOnScreen(new LevelSample(5, 5).Record);
        level.Rest();
        var (cell, items) = (new IntVector2(2, 2), level.Contexts.items);
        level.Contexts.reactions.CreateBoosterInjection(cell, BoosterType.Frog, 1);
        for (int frame = 0; frame < 10; frame++)
            Game.Current.Step();
        items.GetItemIn(isUsedAtOnce ? cell : cell + IntVector2.Down)!.StartDestroy(1);
        if (isUsedAtOnce)
        {
            level.Rest();
            items.RebornToFrog(items.GetRandomFreeGem(new RandomProvider(1), [cell])!);
        }
        for (int frame = 0; frame < 90; frame++)
        {
            Game.Current.Step();
            foreach (var booster in items.GetGroup(ItemsMatcher.AllOf(ItemsMatcher.Booster, ItemsMatcher.View).NoneOf(ItemsMatcher.Moving, ItemsMatcher.Destroying)))
                Assert.InRange(Vector3.Distance(ViewFacade.PositionToBoard(booster.position.Value), booster.view.SceneObject!.LocalPosition), 0, 0.25f);
        }
    }

    [Fact]
    public void A_fault_of_a_view_never_reaches_the_rule_that_changed_its_entity()
    {
        var item = new Contexts().items.CreateEntity();
        var view = new SceneObject("view").Add<FaultyView>();
        view.ConnectEntity(item);
        item.isLocked = true;
        Assert.Contains("A fault in a view", Assert.Single(_faults));
        view.Owner.Destroy();
        _game.Step();
        item.isMatched = true;
        Assert.Single(_faults);
    }

    /// <summary>A frame turns outwards around corners of the board and inwards at its bays; there sides are shorter.</summary>
    [Theory]
    [InlineData("b", "full 4, outer 4")]
    [InlineData("bbb/bbb", "full 10, outer 4")]
    [InlineData("b./.b", "short-left 2, short-right 2, full 4, inner 2, outer 6")]
    [InlineData("b./bb", "short-left 1, short-right 1, full 6, inner 1, outer 5")]
    public void The_frame_follows_the_cells(string cells, string parts)
    {
        var rows = cells.Split('/');
        var sample = new LevelSample(rows[0].Length, rows.Length)
            .Layer("board", string.Join(' ', string.Concat(rows).Select(static cell => cell == 'b' ? "board" : ".")))
            .Layer("items", string.Join(' ', string.Concat(rows).Select(static _ => ".")));
        var level = new LevelOnScreen(sample.Record);
        var pictures = level.Controller.Board.GetAllInChildren<SpriteRenderer>().Select(static picture => picture.Sprite!.Name).ToList();
        foreach (var part in parts.Split(", "))
        {
            var (kind, count) = (part.Split(' ')[0], int.Parse(part.Split(' ')[1]));
            Assert.Equal(count, pictures.Count(name => name.EndsWith($"-{kind}") || name.EndsWith($"corner-{kind}")));
        }
    }

    /// <summary>On a board at rest each item has its own view, which stands in its cell at its usual size.</summary>
    private static void CheckViews(LevelOnScreen level)
    {
        for (int i = 0; i < 90; i++)
            Game.Current.Step(); // springs come to rest
        var views = new HashSet<SceneObject>();
        foreach (var item in level.Contexts.items.GetGroup(ItemsMatcher.Position))
        {
            var view = item.view.SceneObject!;
            Assert.True(views.Add(view) && view.ActiveInTree);
            Assert.Equal(0, Vector3.Distance(ViewFacade.PositionToBoard(item.position.Value), view.LocalPosition with { Z = 0 }), 0.002f);
            Assert.Equal(Vector3.One, view.LocalScale);
        }
    }

    /// <summary>An item that the rules let rest is seen at rest: its view has arrived, give or take the time of a tick.</summary>
    private static void CheckLandings(LevelOnScreen level)
    {
        do
        {
            Game.Current.Step();
            foreach (var item in level.Contexts.items.GetGroup(ItemsMatcher.AllOf(ItemsMatcher.Gem, ItemsMatcher.View)
                .NoneOf(ItemsMatcher.Moving, ItemsMatcher.Falling, ItemsMatcher.Destroying)))
            {
                var placement = item.view.SceneObject!.Get<IItemPlacement>()!;
                Assert.InRange(Vector3.Distance(ViewFacade.PositionToBoard(item.position.Value), placement.Position), 0, 0.25f);
            }
        }
        while (!level.Contexts.IsBoardCalmed());
    }

    private void Hear(LogEntry entry)
    {
        if (entry.Kind != LogKind.Info)
            _faults.Add(entry.Text);
    }

    /// <summary>Hides the board as a window does, in the middle of a frame.</summary>
    private sealed class Pause : Component
    {
        public int FramesLeft { get; set; } = -1;

        protected override void OnFrame()
        {
            if (FramesLeft-- != 0)
                return;
            UIBorder.Instance!.ShowBoard(false);
            Time.Scale = 0;
        }
    }

    private sealed class FaultyView : EntityView<ItemsEntity>
    {
        protected override void OnEntityComponentAdded(IEntity entity, int index, IComponent component) =>
            throw new InvalidOperationException("A fault in a view");
    }
}
