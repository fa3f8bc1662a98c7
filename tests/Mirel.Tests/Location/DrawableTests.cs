/*
 * Tests how location objects are drawn and touched: states and their frames, fades, mirroring,
 * swaying, colliders, outlines, and the choice of animations and directions. Most tests build a
 * small place from inline JSON, open it, change an object's state or step the time, and then read
 * the scene tree. Others parse config records or call a builder directly, with no object placed.
 * Shown and Look reduce a drawable to plain values, so that its look before and after a change can
 * be compared, with Near allowing for rounding in the bounds.
 */
using System.Numerics;
using Kernova.Configs;
using Kernova.Utils.Math;
using Match3.Infrastructure;
using Mirel.Location.Drawables;
using Newtonsoft.Json.Linq;

namespace Mirel.Tests.Location;

public class DrawableTests
{
    /// <summary>
    /// Shows both accepted forms of a state: "start" is a list of parts, "low" a single part
    /// without a list. The benches stand off centre, so mirroring them gives a visible change.
    /// </summary>
    private const string TwoBenches = """
        { "state_frames": {
            "start": [{ "tile": "place/bench", "x": 10, "y": -60 }, { "tile": "nowhere" }, { "tile": "place/bench", "x": 200, "y": -60, "fx": true }, { "tile": "place/glow", "x": 40, "is_glow": true }],
            "low": { "tile": "place/rock", "x": -42, "y": -42 } } }
        """;

    [Fact]
    public void Parts_of_a_model_show_in_the_states_that_name_them()
    {
        using var place = new PlaceUnderTest()
            .Kind("toy", """{ "active": true, "state": { "start": { "frame": 1 }, "spins": { "frame": 5, "extra_visuals": ["sparks"] } } }""",
                """{ "type": "MODEL_3D", "model": "whirligig" }""")
            .Put("toy", 4, 4)
            .Open();
        var toy = place.Find("toy");
        Assert.False(AreSparksSeen());
        toy.ChangeState("spins");
        Assert.True(AreSparksSeen());
        toy.ChangeState("start");
        Assert.False(AreSparksSeen());

        // Inactive children are searched too, so the sparks are found while hidden and Single
        // holds in both states; whether they show is told by ActiveInTree.
        bool AreSparksSeen() => toy.SceneObject!.GetAllInChildren<Particles>(inactive: true).Single().Owner.ActiveInTree;
    }

    [Fact]
    public void A_model_is_joined_by_another_one_until_its_next_animation()
    {
        using var place = new PlaceUnderTest()
            .Kind("toy", """{ "active": true, "state": { "start": { "frame": 1 }, "spins": { "frame": "use", "extra_visuals": ["sparks"] }, "guest": { "frame": "guest" } } }""",
                """{ "type": "MODEL_3D", "model": "whirligig" }""")
            .Put("toy", 4, 4)
            .Open();
        // The state is set before the place is opened again, so the guest must also appear when
        // the toy is restored in that state. The toy is looked up anew afterwards, because
        // reopening may leave the earlier reference stale.
        place.Find("toy").ChangeState("guest");
        place.Open();
        var toy = place.Find("toy");
        place.Step(3);
        Assert.NotNull(FindGuest());
        var wheel = toy.SceneObject!.GetAllInChildren<ShaderParametersAnimationState>().Single().Get<MeshRenderer>()!;
        // Assert.Same compares references: in this state the wheel must use the shared material
        // itself, not an equal copy.
        Assert.Same(LocationLight.Things, wheel.Material);

        toy.ChangeState("spins");
        Assert.Equal(1, wheel.Material!.GetFloat("_Shine"));
        place.Step(0.5f);
        // The guest outlives the change of state for a while: it is still there after 0.5 seconds
        // and gone after 2.5.
        Assert.NotNull(FindGuest());
        place.Step(2);
        Assert.Null(FindGuest());

        toy.ChangeState("guest");
        Assert.NotNull(FindGuest());
        Assert.Same(LocationLight.Things, wheel.Material);

        SceneObject? FindGuest() => toy.SceneObject!.GetAllInChildren<ModelAnimator>().Find(static model => model.Owner.Name == "Butterfly").Alive()?.Owner;
    }

    /// <summary>Pictures, what can be tapped and what depth is judged by must turn and move as one.</summary>
    [Fact]
    public void A_mirrored_object_is_mirrored_in_all_its_parts()
    {
        using var place = new PlaceUnderTest()
            .Kind("benches", """{ "active": true, "state": { "start": {} } }""", TwoBenches)
            .Kind("box", """{ "active": true, "state": { "start": {} } }""", """{ "collider": { "size": [40, 20], "center": [15, 10] } }""")
            .Kind("corner", """{ "active": true, "state": { "start": {} } }""", """{ "collider": { "points": "-4,-4,36,-4,36,27" } }""")
            .Put("benches", 4, 4).Put("box", 8, 8).Put("corner", 2, 9)
            .Open();
        // The second value is the cell, used for both x and y, to which the object is moved once
        // it has been mirrored.
        foreach (var (name, x) in new[] { ("benches", 0), ("box", 5), ("corner", 11) })
        {
            var obj = place.Find(name);
            var before = Look(obj);
            // Without this check two empty sets of taps would compare equal and the mirroring
            // would go untested.
            Assert.NotEmpty(before.Taps);

            obj.SetFlip(true);
            var mirrored = Look(obj);
            // Both lists are sorted, because negating the values reverses their order from left to
            // right.
            Assert.Equal(before.Pictures.Select(static x => -x).Order(), mirrored.Pictures.Order());
            Assert.Equal(before.Taps.Select(static tap => tap with { X = -tap.X }).ToHashSet(), mirrored.Taps);
            // Mirroring turns the right edge into the left one: bounds from 10 to 30 become -30 to
            // -10, so the new X is the old Right negated.
            Assert.Equal((-before.Bounds.Right, before.Bounds.Y), (mirrored.Bounds.X, mirrored.Bounds.Y), new Near());
            Assert.Equal((-before.Tip.X, before.Tip.Y), (mirrored.Tip.X, mirrored.Tip.Y), new Near());

            obj.SetPosition(new Vector2IntSys(x, x));
            // Look measures from the object's own place, so a move to another cell must leave the
            // values as they were.
            Assert.Equal(mirrored.Taps, Look(obj).Taps);
            Assert.Equal((mirrored.Bounds.X, mirrored.Bounds.Y), (Look(obj).Bounds.X, Look(obj).Bounds.Y), new Near());
        }
        Assert.Equal(-0.02f, place.Find("benches").SceneObject!.Find("start")!.Children[1].LocalPosition.Z, 3);
    }

    [Fact]
    public void States_come_by_name_and_by_number_and_fade_in_their_time()
    {
        using var place = new PlaceUnderTest().Kind("benches", visual: TwoBenches).Put("benches", 4, 4).Open();
        var drawable = place.Find("benches").Drawable;

        // Numbers count from 1. There are two states, so 3 lies past the last one and shows the
        // first again, while 0 is refused. Names must match in case, so "Low" is refused too.
        Assert.True(drawable.SetFrame(2, instant: true));
        Assert.Equal("low", Shown(drawable));
        Assert.True(drawable.SetFrame(3, instant: true));
        Assert.Equal("start", Shown(drawable));
        Assert.False(drawable.SetFrame(0, instant: true) || drawable.SetState("Low", instant: true));
        // Looking up a name is stricter than showing a frame: 3 gives an empty name here, although
        // SetFrame accepted it.
        Assert.Equal(("start", "low", "", 2), (drawable.GetFrameName(1), drawable.GetFrameName(2), drawable.GetFrameName(3), drawable.GetFrameByStateName("low")));

        // The fade runs evenly from 1 to 0.5 in one second, so half way it stands at 1 - 0.25 =
        // 0.75. The second step goes past the end, at 1.1 seconds, and the alpha must stay at 0.5.
        drawable.TransitAlpha(0.5f, 1);
        place.Step(0.5f);
        Assert.Equal(0.75f, drawable.Owner.Find("start")!.GetInChildren<SpriteRenderer>()!.Alpha, 2);
        place.Step(0.6f);
        Assert.Equal(0.5f, drawable.Owner.Find("start")!.GetInChildren<SpriteRenderer>()!.Alpha, 2);

        // It stays for one fade and goes during the next.
        Assert.Equal(1, drawable.StartDestroying());
        place.Step(0.45f);
        Assert.Equal("start", Shown(drawable));
        place.Step(0.6f);
        Assert.Equal("", Shown(drawable));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_plant_leans_and_a_boat_swings_but_both_are_touched_where_they_stand(bool isWeakDevice)
    {
        // The setting is static and would leak into other tests, hence the finally block. It is
        // set before the place is built, so that the drawables are created under it.
        Configuration.Settings.IsWeakDevice = isWeakDevice;
        try
        {
            using var place = new PlaceUnderTest()
                .Kind("fir", visual: """{ "sway": 2 }""", picture: "place/fir").Kind("boat", visual: """{ "swell": 4 }""", picture: "place/boat")
                .Put("fir", 4, 4).Put("boat", 8, 8)
                .Open();
            foreach (string name in new[] { "fir", "boat" })
            {
                var obj = place.Find(name);
                var picture = obj.SceneObject!.GetInChildren<SpriteRenderer>()!;
                var (shown, tip) = (new HashSet<Vector2>(), Look(obj).Tip);
                var taps = Look(obj).Taps;
                // Thirty steps of 0.15 seconds cover 4.5 seconds. A moving picture must show more
                // than 20 different centres in that time, and on a weak device it must not.
                for (int i = 0; i < 30; i++)
                {
                    place.Step(0.15f);
                    shown.Add(picture.Bounds.Center.AsVector2());
                }
                Assert.Equal(!isWeakDevice, shown.Count > 20);
                // The motion belongs to the picture alone: after it the tip and the touchable
                // points must be exactly where they were at the start.
                Assert.Equal(tip, Look(obj).Tip);
                Assert.Equal(taps, Look(obj).Taps);
            }
        }
        finally
        {
            Configuration.Settings.IsWeakDevice = false;
        }
    }

    /// <summary>
    /// Three points make a polygon, and the size beside them is then ignored. With two points the
    /// size decides: [5, 5] gives a box, while the zero height in [5, 0] gives no collider. In the
    /// text form the pair "x,5" can't be read and is dropped, which leaves two points of three.
    /// </summary>
    [Theory]
    [InlineData("""{ "points": [[0, 0], [10, 0]], "size": [5, 5] }""", ColliderType.Box, 2)]
    [InlineData("""{ "points": [[0, 0], [10, 0], [5, 5]], "size": [5, 5] }""", ColliderType.Polygon, 3)]
    [InlineData("""{ "points": "0,0,10,0,x,5", "size": [5, 0] }""", ColliderType.Null, 2)]
    public void Collider_records_tell_their_form(string json, ColliderType type, int points)
    {
        using var place = new PlaceUnderTest();
        var collider = ConfigManager.GetFromRaw<TokenColliderParameters>(JToken.Parse(json))!;
        Assert.Equal((type, points), (collider.GetColliderType(), collider.Points.Count));
    }

    [Fact]
    public void Visual_records_read_all_their_forms()
    {
        using var place = new PlaceUnderTest();
        // Mixes spellings on purpose: a type in lower case, "X" beside "y", a state given as a
        // list or as one part, and an old "states" list that must yield to "state_frames".
        var one = ConfigManager.GetFromRaw<JConfigVisualStatic>(JToken.Parse("""
            { "type": "spine", "colliderSize": { "X": 3, "y": 4 }, "bubbleOffset": { "X": 0, "Y": 50 }, "states": [{ "id": "never" }],
              "state_frames": { "open": [{ "tile": "placeholder_default", "x": 10.7, "y": 20.2 }, { "tile": "a" }], "shut": { "tile": "b" } } }
            """))!;
        // The first state has one frame left of two, because the placeholder is taken out of the
        // pictures and kept as a position.
        Assert.Equal((TypeObject.SPINE, 3, 50, 2, 1), (one.Type, one.ColliderParameters.ColliderSize!.X, one.GetBubbleOffset().Y, one.StateList.Count, one.StateList[0].FrameList.Length));
        // The placeholder's fractions are cut off and its y changes sign: (10.7, 20.2) becomes
        // (10, -20).
        Assert.Equal((new Vector2(10, -20), new Vector3(10, -20, 0), "shut"), (one.StateList[0].GetBubblePlaceholder(), one.StateList[0].GetTipPlaceholder(), one.StateList[1].Id));

        // A collider that comes later replaces what stood before it.
        var other = ConfigManager.GetFromRaw<JConfigVisualSpine>(JToken.Parse("""{ "colliderSize": { "X": 3, "Y": 4 }, "collider": { "center": [1, 2] } }"""))!;
        // The later "collider" names no size, and the earlier one is not carried over, so the size
        // is null.
        Assert.Equal((null, 2, 0), (other.ColliderParameters.ColliderSize, other.ColliderParameters.ColliderCenter!.Y, other.StateList.Count));

        // In this form the two sources are merged: "colliderSize" wins over the size [9, 9] in
        // "colliderParameters", while the centre is still taken from the latter.
        var older = ConfigManager.GetFromRaw<JConfigVisualGAF>(JToken.Parse("""
            { "colliderSize": { "X": 3, "Y": 4 }, "colliderParameters": { "size": [9, 9], "center": [1, 2] }, "colliders": [{ "size": [1, 1] }], "bubbleOffset": { "X": 1, "Y": 2 } }
            """))!;
        Assert.Equal((3, 2), (older.ColliderParameters.ColliderSize!.X, older.ColliderParameters.ColliderCenter!.Y));
        older.RemoveCollidersData();
        older.RemoveBubbleOffsetData();
        Assert.Equal((ColliderType.Null, 0, Vector2IntSys.Zero), (older.ColliderParameters.GetColliderType(), older.AnimsColliderParameters.Count, older.GetBubbleOffset()));
    }

    [Theory]
    [InlineData("""{ "size": [40, 20], "center": [15, 10] }""")]
    [InlineData("""{ "points": [[0, 0], [10, 0], [5, 5]] }""")]
    public void A_collider_can_be_written_down_again(string json)
    {
        using var place = new PlaceUnderTest();
        var described = ConfigManager.GetFromRaw<TokenColliderParameters>(JToken.Parse(json))!;
        var thing = new SceneObject("Thing");
        // An object without a collider gives null, so what is read further down can come from
        // nothing but the generated one.
        Assert.Null(ColliderBuilder.GetTokenColliderFromGameObject(thing));
        ColliderBuilder.GenerateColliderByParameters(described, flip: false, thing);
        // The records are compared by their text, so the test depends on ToString writing out what
        // matters in them.
        Assert.Equal(described.ToString(), ColliderBuilder.GetTokenColliderFromGameObject(thing)!.ToString());
    }

    /// <summary>
    /// The walks are found by their left or right side: UpperLeft takes "walk_left_down", although
    /// its vertical half differs. "idle" names no direction and serves for UpperRight. "use" has no
    /// animation in the list and gives null; it does not fall back to "idle".
    /// </summary>
    [Theory]
    [InlineData(CharacterAnimation.walk, DirectionEnum.UpperLeft, "{walk_left_down (False, True)}")]
    [InlineData(CharacterAnimation.walk, DirectionEnum.LowerRight, "{walk_right_up (False, True)}")]
    [InlineData(CharacterAnimation.idle, DirectionEnum.UpperRight, "{idle (True, True)}")]
    [InlineData(CharacterAnimation.use, DirectionEnum.UpperRight, null)]
    public void A_figure_shows_the_animation_that_fits_best(CharacterAnimation animation, DirectionEnum direction, string? expected)
    {
        var names = new AnimationsNamesCollection(["walk_right_up", "walk_left_down", "idle"]);
        Assert.Equal(expected, names.GetStateNameForAnimation(animation, direction)?.ToString());
    }

    /// <summary>
    /// Growing x leads to the upper left and growing y to the upper right. No movement at all gives
    /// LowerLeft, the same as going down along y.
    /// </summary>
    [Theory]
    [InlineData(1, 0, DirectionEnum.UpperLeft)]
    [InlineData(-1, 0, DirectionEnum.LowerRight)]
    [InlineData(1, 1, DirectionEnum.UpperRight)]
    [InlineData(0, -1, DirectionEnum.LowerLeft)]
    [InlineData(0, 0, DirectionEnum.LowerLeft)]
    public void Figures_look_where_they_go(int x, int y, DirectionEnum direction) =>
        Assert.Equal(direction, DrawableBase.GetAxisDirection(new Vector2IntSys(x, y)));

    /// <summary>An animator has names of its own for what its skeleton does.</summary>
    [Fact]
    public void The_rim_of_a_figure_with_an_animator_follows_its_states()
    {
        using var game = new Game();
        var data = Assets.Get<SkeletonData>("shared/lily")!;
        var states = StateMachine.Read("""{ "states": { "still": {}, "swims": { "animation": "drift" } } }""", "lily", static _ => null);
        var figure = new SceneObject("Figure");
        var rim = SpineOutlineGlow.Create(new TokenOutlineGlow { Enabled = true }, figure, data, states)!;

        // The rim is given the state's name, "swims", and must come to the animation "drift"
        // through the state machine. A playback on track 0 shows that one was found.
        rim.Play("swims");

        Assert.NotNull(figure.GetInChildren<Skeleton>()!.PlaybackOf(0));
    }

    [Fact]
    public void The_rim_and_the_light_of_a_figure_fade_with_it()
    {
        using var place = new PlaceUnderTest()
            .Kind("goose", visual: """{ "type": "SPINE", "anim": "mill_goose", "outline": { "enabled": true }, "states": [{ "id": "start", "frames": [[{ "tile": "stand" }]] }] }""")
            .Put("goose", 4, 4);
        // The package is opened before the place, so that its assets are available when the goose
        // is built.
        PlacePackage.Open("ml_1_07_carl");
        place.Open();
        place.Step(0.5f);
        var goose = place.Find("goose");

        // A duration of zero applies the alpha at once, so no step is needed before it is read.
        goose.Drawable.TransitAlpha(0.4f, 0);

        // Comparing whole lists also fixes the count: the figure must have exactly three graphics,
        // and all must have faded.
        Assert.Equal([0.4f, 0.4f, 0.4f], goose.SceneObject!.GetAllInChildren<Graphic>().Select(static part => part.Alpha));
    }

    [Fact]
    public void Outlines_of_one_picture_are_joined()
    {
        using var game = new Game();
        var collider = new SceneObject("Picture").Add<PolygonCollider>();
        // Two squares with a gap from x 10 to 20. The joined outline covers the gap and keeps just
        // the four outer corners, so a tap between the parts counts as well.
        collider.Outlines = [[new(0, 10), new(10, 10), new(10, 0), new(0, 0)], [new(20, 10), new(30, 10), new(30, 0), new(20, 0)]];

        ColliderBuilder.RoundCollider(collider);

        Assert.Equal([new(0, 10), new(30, 10), new(30, 0), new(0, 0)], Assert.Single(collider.Outlines));
    }

    /// <summary>
    /// Joins the names of all active states. Two shown at once would give "startlow", so comparing
    /// with one name also proves that the other is hidden; an empty string means that nothing
    /// shows.
    /// </summary>
    private static string Shown(DrawableBase drawable)
    {
        string shown = "";
        foreach (var state in drawable.Owner.Children)
            shown += state.Active ? state.Name : "";
        return shown;
    }

    /// <summary>Everything from the object's own place.</summary>
    private static (List<float> Pictures, HashSet<Vector2> Taps, Rect Bounds, Vector3 Tip) Look(LocationObject obj)
    {
        var owner = obj.SceneObject!;
        var place = new Vector2(owner.Position.X, owner.Position.Y);
        // Rounding to two decimals lets the centres be compared exactly after the sign is changed.
        var pictures = owner.GetAllInChildren<SpriteRenderer>(inactive: false).Select(picture => MathF.Round(picture.Bounds.Center.X - place.X, 2)).ToList();
        var taps = new HashSet<Vector2>();
        for (int x = -300; x <= 300; x += 10)
        {
            for (int y = -100; y <= 100; y += 10)
            {
                // The probe is shifted by half a unit to keep it off edges at whole numbers. The
                // shift along x turns with the flip: tap 10 is probed at 10.5, and its mirror
                // image -10 at -10.5. A hit counts if it belongs to this very object, so a
                // neighbour's collider adds nothing.
                if (Physics.Find(place + new Vector2(x + 0.5f * (obj.Flip ? -1 : 1), y + 0.5f))?.Owner.GetInParents<LocationObjectSerialized>()?.Identifier == obj.Identifier)
                    taps.Add(new Vector2(x, y));
            }
        }
        var bounds = obj.GetRenderersBounds();
        return (pictures, taps, bounds with { X = bounds.X - place.X, Y = bounds.Y - place.Y }, obj.Drawable.GetTipOffset());
    }

    private sealed class Near : IEqualityComparer<(float, float)>
    {
        /// <summary>
        /// The differences of both numbers are added, so together they must stay below 0.1.
        /// </summary>
        public bool Equals((float, float) a, (float, float) b) => MathF.Abs(a.Item1 - b.Item1) + MathF.Abs(a.Item2 - b.Item2) < 0.1f;

        /// <summary>
        /// Values that count as equal must share a hash, and near ones would hash differently, so
        /// one constant serves for all.
        /// </summary>
        public int GetHashCode((float, float) pair) => 0;
    }
}
