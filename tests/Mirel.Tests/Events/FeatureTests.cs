/*
 * Follows UIFeatureManager as it tells activators when a feature unlocks and locks. Settings go
 * into the static JConfigFeatures, Init judges them against the current state, and later
 * dispatches move the feature on. A Lamp stands in for the interface element and records each call
 * until Take empties it, so every step sees only its own news.
 */
namespace Mirel.Tests;

public sealed class FeatureTests : IDisposable
{
    private readonly World _world = new();
    private readonly UIFeatureManager _features = new();

    public void Dispose()
    {
        // Init works from the configured features, so the settings are reset first, and the World
        // goes last because it holds the services.
        JConfigFeatures.Reset();
        _features.Init();
        _world.Dispose();
    }

    /// <summary>
    /// A step is the event to dispatch and, after the colon, what the lamp must hear. Completion is
    /// final: after B, a later A does nothing, even if the feature was never unlocked. Completion
    /// that already holds at Init stays silent, and a feature without any settings unlocks without
    /// animation.
    /// </summary>
    [Theory]
    [InlineData("""{"activation_events":{"event":"A"},"completion_events":{"event":"B"}}""", "", "A:unlocked B:locked A:")]
    [InlineData("""{"activation_events":{"event":"A"},"completion_events":{"event":"B"}}""", "", "B:locked A:")]
    [InlineData("""{"activation_events":{"event":"A"},"animated":false}""", "", "A:unlocked-still")]
    [InlineData("""{"activation_events":{"event":"CurrentSceneType","item":"unknown"},"completion_events":{"event":"B"}}""", "unlocked", "B:locked")]
    [InlineData("""{"completion_events":{"event":"CurrentSceneType","item":"unknown"}}""", "", "A:")]
    [InlineData("{}", "unlocked", "A:")]
    [InlineData(null, "unlocked-still", "A:")]
    public void A_feature_comes_and_goes_with_its_events(string? settings, string atStart, string course)
    {
        _world.IsReady = true;
        JConfigFeatures.Instance.MainUi = settings is null ? [] : new() { ["Lamp"] = World.Read<TokenMainUiFeatures>(settings) };
        var lamp = new Lamp();
        _features.AddFeatureActivator("Lamp", lamp);
        Assert.Equal("", lamp.Take());
        _features.Init();
        Assert.Equal(atStart, lamp.Take());
        foreach (string step in course.Split(' '))
        {
            SignalsContext.Dispatch(step.Split(':')[0]);
            Assert.Equal(step.Split(':')[1], lamp.Take());
        }
    }

    [Fact]
    public void Who_comes_late_is_told_at_once_and_who_has_left_no_more()
    {
        JConfigFeatures.Instance.MainUi = new() { ["Lamp"] = new() { CompletionEvents = [World.Leaf("""{"event":"B"}""")] } };
        _features.Init();
        var lamp = new Lamp();
        _features.AddFeatureActivator("Lamp", lamp);
        Assert.Equal("unlocked-still", lamp.Take()); // the game is not ready yet
        _features.RemoveFeatureActivator(lamp);
        SignalsContext.Dispatch("B");
        Assert.Equal("", lamp.Take());
        // Removing an activator a second time is logged as a fault and does not throw.
        _features.RemoveFeatureActivator(lamp);
        Assert.Single(_world.Faults);
    }

    private sealed class Lamp : IFeatureActivator
    {
        private string _heard = "";

        public void OnUnlocked(bool withAnimation) => _heard += withAnimation ? "unlocked" : "unlocked-still";

        public void OnLocked() => _heard += "locked";

        public string Take()
        {
            string heard = _heard;
            _heard = "";
            return heard;
        }
    }
}
