namespace EngineTests;

public class StateAnimatorTests
{
    private const string Cauldron = """
        { "triggers": ["work", "finish"], "values": { "Show": true, "count": 0 },
          "states": { "idle": {}, "work": { "clip": "boil" }, "finish": { "clip": "boil", "speed": 2 }, "hidden": {}, "many": {} },
          "transitions": [["idle", "work", "work"], ["work", "finish", "finish, end"], ["finish", "idle", "end"],
                          ["*", "hidden", "!Show"], ["hidden", "idle", "Show"], ["idle", "many", "count > 2"]] }
        """;

    private static (StateAnimator Animator, List<string> Notices) Create()
    {
        var boil = ClipReader.Read("""{ "length": 0.2, "moments": [[0.2, "Boiled"]] }""", "boil");
        var o = new SceneObject("Cauldron");
        var animator = o.Add<StateAnimator>();
        var notices = new List<string>();
        o.Add<Kitchen>().Notices = notices;
        animator.States = StateMachine.Read(Cauldron, "cauldron", _ => boil);
        animator.StateEntered += state => notices.Add("+" + state);
        animator.StateLeft += state => notices.Add("-" + state);
        return (animator, notices);
    }

    public sealed class Kitchen : Component
    {
        public List<string> Notices = [];

        public void Boiled() => Notices.Add("boiled");
    }

    [Fact]
    public void Triggers_set_together_run_in_turn()
    {
        using var game = new Game();
        var (animator, notices) = Create();
        Assert.Empty(notices);
        game.Step(0.1f);
        animator.SetTrigger("work");
        animator.SetTrigger("finish");
        for (int i = 0; i < 6; i++)
            game.Step(0.1f);
        Assert.Equal("+idle -idle +work boiled -work +finish boiled -finish +idle", string.Join(' ', notices));
    }

    [Fact]
    public void Switches_and_numbers_lead_the_way()
    {
        using var game = new Game();
        var (animator, notices) = Create();
        animator.Set("Show", false);
        for (int i = 0; i < 3; i++)
            game.Step();
        animator.Set("Show", true);
        animator.Set("count", 3);
        game.Step();
        Assert.Equal("idle", animator.State);
        game.Step();
        Assert.Equal("+idle -idle +hidden -hidden +idle -idle +many", string.Join(' ', notices));
    }

    [Fact]
    public void Deactivation_starts_anew_unless_the_state_is_kept_or_restored()
    {
        using var game = new Game();
        var (animator, _) = Create();
        animator.Play("work", 0.5f);
        var moment = animator.Moment;
        Switch();
        Assert.Equal("idle", animator.State);
        animator.Play(moment);
        Assert.Equal(0.5f, animator.NormalizedTime);
        animator.KeepsState = true;
        Switch();
        Assert.Equal(("work", 0.5f), (animator.State, animator.NormalizedTime));

        void Switch()
        {
            animator.Owner.Active = false;
            animator.Owner.Active = true;
        }
    }
}
