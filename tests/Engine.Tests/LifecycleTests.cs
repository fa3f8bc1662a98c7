using Engine;

namespace EngineTests;

public class LifecycleTests
{
    private sealed class Diary : Component
    {
        public static readonly List<string> Lines = [];

        private void Note(string moment) => Lines.Add($"{Owner.Name} {moment}");

        protected override void OnCreated() => Note("created");
        protected override void OnEnabled() => Note("enabled");
        protected override void OnStart() => Note("start");
        protected override void OnFrame() => Note("frame");
        protected override void OnLateFrame() => Note("late");
        protected override void OnDisabled() => Note("disabled");
        protected override void OnDestroyed() => Note("destroyed");
    }

    [Fact]
    public void MomentsComeInOrder()
    {
        using var game = new Game();
        Diary.Lines.Clear();
        var a = new SceneObject("a");
        a.Add<Diary>();
        game.Step();
        a.Destroy();
        Assert.True(a.Get<Diary>().Alive() is null);
        Diary.Lines.Add("-");
        game.Step();
        Assert.Equal(["a created", "a enabled", "a start", "a frame", "a late", "-", "a disabled", "a destroyed"], Diary.Lines);
    }
}
