using System.Numerics;

namespace EngineTests;

public class ClipTests
{
    public sealed class Diary : Component
    {
        public readonly List<string> Lines = [];

        [Authored]
        public string Text { get; set; } = "";

        public void Note() => Lines.Add($"{Owner.LocalPosition.X:0}");

        public void Count(int number) => Lines.Add($"#{number}");
    }

    private const string Moments = """ "moments": [[0, "Count", 0], [0.5, "Count", 1], [0.5, "Note"], [1, "Count", 2]] """;

    private static (Diary Diary, ClipPlayer Player) Play(string json)
    {
        var o = new SceneObject("o");
        new SceneObject("Part", o);
        var diary = o.Add<Diary>();
        var player = o.Add<ClipPlayer>();
        player.Play(ClipReader.Read(json, "clip"));
        return (diary, player);
    }

    [Theory]
    [InlineData("once", new[] { 0.4f, 0.4f, 0.4f }, "#0,#1,8,#2")]
    [InlineData("once", new[] { 9f }, "#0,#1,10,#2")]
    [InlineData("loop", new[] { 1.2f, 0.4f }, "#0,#1,2,#2,#0,#1,6")]
    [InlineData("loop", new[] { 2.6f }, "#0,#1,6,#2,#0,#1,6,#2,#0,#1,6")]
    [InlineData("pingpong", new[] { 1.2f, 0.4f, 0.5f }, "#0,#1,8,#2,4,#1,#0")]
    public void Every_moment_passed_is_called_once_in_order_after_the_pose(string wrap, float[] frames, string calls)
    {
        using var game = new Game();
        string track = """ "tracks": { "": { "position.x": [[0, 0], [1, 10, "Linear"]] } } """;
        var (diary, player) = Play($$"""{ "wrap": "{{wrap}}", {{track}}, {{Moments}} }""");
        foreach (float seconds in frames)
        {
            // Frames are cut at 0.3 s; a fast clip makes up for it.
            player.Speed = seconds / 0.1f;
            game.Step(0.1f);
        }
        Assert.Equal(calls, string.Join(',', diary.Lines));
    }

    [Fact]
    public void A_clip_writes_only_its_tracks_and_nothing_once_it_has_ended()
    {
        using var game = new Game();
        var (diary, player) = Play("""
            { "wrap": "hold", "tracks": {
                "": { "position": [[0, [0, 0]], [0.2, [10, 20]]], "text": [[0, "a"], [0.1, "b"]] },
                "Part": { "active": [[0, true], [0.1, false]], "scale": [[0, 1], [0.2, 3]] } } }
            """);
        diary.Owner.LocalPosition = new Vector3(5, 5, 7);
        for (int i = 0; i < 2; i++)
            game.Step(0.1f);
        Assert.Equal((new Vector3(10, 20, 7), "b"), (diary.Owner.LocalPosition, diary.Text));
        Assert.False(diary.Owner.Find("Part")!.Active);
        Assert.Equal(new Vector3(3), diary.Owner.Find("Part")!.LocalScale);
        diary.Owner.LocalPosition = default;
        game.Step(0.1f);
        Assert.True(player.IsPlaying && player.Playback!.HasEnded);
        Assert.Equal(default, diary.Owner.LocalPosition);
        player.Sample(0.1f);
        Assert.Equal(5, diary.Owner.LocalPosition.X, 0.01f);
    }

    [Fact]
    public void Faults_are_found_before_the_game_runs()
    {
        using var game = new Game();
        var o = new SceneObject("o");
        var player = o.Add<ClipPlayer>();
        player.Clips = [ClipReader.Read("""{ "tracks": { "Gone": { "scale": [[0, 1]] }, "": { "colour": [[0, 1]] } }, "moments": [[0, "Nobody"]] }""", "clip")];
        Assert.Equal(3, player.FindFaults().Count());
        Assert.Throws<FormatException>(() => ClipReader.Read("""{ "tracks": { "": { "scale": [[1, 1], [0, 2]] } } }""", "clip"));
        Assert.Throws<FormatException>(() => ClipReader.Read("""{ "tracks": { "": { "scale": [[1]] } } }""", "clip"));
    }

    [Fact]
    public void Interface_moves_while_the_game_is_paused()
    {
        using var game = new Game();
        var (diary, player) = Play("""{ "tracks": { "": { "position.x": [[0, 0], [1, 10, "Linear"]] } } }""");
        Time.Scale = 0;
        game.Step(0.1f);
        Assert.Equal(0, diary.Owner.LocalPosition.X);
        diary.Owner.SetParent(new SceneObject("Canvas"));
        diary.Owner.Parent!.Add<Canvas>();
        game.Step(0.1f);
        Assert.Equal(1, diary.Owner.LocalPosition.X, 0.01f);
        player.Clock = Clock.Game;
        game.Step(0.1f);
        Assert.Equal(1, diary.Owner.LocalPosition.X, 0.01f);
    }

    public sealed class Canvas : Component, IRealTimeArea;
}
