using System.Numerics;

namespace EngineTests;

public class SkeletonTests
{
    private const string Arm = """
        { "bones": { "upper": { "at": [10, 0] }, "lower": { "on": "upper", "at": [10, 0] } },
          "pictures": { "hand": { "bone": "lower", "sprite": "hand" } },
          "skins": { "glove": { "hand": "glove" } },
          "animations": {
            "lift": { "wrap": "loop", "length": 0.2, "tracks": { "upper": { "angle": [[0, 90]] }, "lower": { "x": [[0, 5]] } }, "moments": [[0.1, "open"]] },
            "stretch": { "length": 0.1, "tracks": { "upper": { "scale": [[0, 2]] }, "lower": { "x": [[0, 0]] } } } } }
        """;

    private static Skeleton Create() =>
        new SceneObject("Arm").Add<Skeleton>() is var skeleton && (skeleton.Data = SkeletonReader.Read(Arm, "arm", name => new Sprite(Texture.White) { Name = name })) is not null
            ? skeleton
            : throw new InvalidOperationException();

    private static void AssertHand(Skeleton skeleton, float x, float y) =>
        Assert.True((skeleton.BoneInWorld(1) - new Vector3(x, y, 0)).Length() < 0.001f, skeleton.BoneInWorld(1).ToString());

    [Fact]
    public void Each_frame_starts_from_the_rest_pose_then_track_0_then_track_1()
    {
        using var game = new Game();
        var skeleton = Create();
        AssertHand(skeleton, 20, 0);
        skeleton.Play("lift");
        skeleton.Update(0);
        AssertHand(skeleton, 10, 15);
        skeleton.Play("stretch", track: 1);
        game.Step();
        AssertHand(skeleton, 10, 20);
        skeleton.Clear(0);
        skeleton.Play("stretch", track: 1);
        game.Step();
        AssertHand(skeleton, 30, 0);
        skeleton.Clear();
        game.Step();
        AssertHand(skeleton, 30, 0);
        skeleton.ShowRestPose();
        AssertHand(skeleton, 20, 0);
    }

    [Fact]
    public void Tells_of_moments_and_ends_and_bones_carry_objects()
    {
        using var game = new Game();
        var skeleton = Create();
        var notices = new List<string>();
        skeleton.MomentPassed += (sender, moment) => notices.Add($"{sender.Owner.Name} {moment.Name}");
        skeleton.Completed += (_, playback) => notices.Add($"{playback.Clip} {playback.Rounds}");
        var ring = new SceneObject("Ring").Add<BoneFollower>();
        (ring.Skeleton, ring.Bone) = (skeleton, "lower");
        skeleton.Play("lift");
        for (int i = 0; i < 4; i++)
            game.Step(0.1f);
        Assert.Equal("Arm open,lift 1,Arm open,lift 2", string.Join(',', notices));
        Assert.Equal(90, ring.Owner.Angles.Z, 0.01f);
        Assert.Equal(15, ring.Owner.Position.Y, 0.01f);
        ring.Enabled = false;
        skeleton.TimeScale = 0;
        skeleton.Owner.LocalPosition = new Vector3(100, 0, 0);
        game.Step(0.1f);
        Assert.Equal(10, ring.Owner.Position.X, 0.01f);
        Assert.Equal(4, notices.Count);
    }
}
