using Mirel.Tests.Crafting;

namespace Mirel.Tests.Location;

/// <summary>What people say beside the game.</summary>
public sealed class TalkTests : IDisposable
{
    private readonly CraftingPlace _place = new();

    private static TalkAsyncController Talks => TalkAsyncController.Instance;

    public void Dispose() => _place.Dispose();

    private static LocationObject Find(string name) => LocationController.Current!.Objects.First(one => one.ShortName == name);

    [Fact]
    public void Everybody_says_one_thing_after_the_other()
    {
        var (ilvie, cat) = (Find("ilvie"), Find("cat"));
        Talks.EnqueueTalk(ilvie, "shop.take", 1);
        Talks.EnqueueTalk(ilvie, "ui.chest.garden", 1);
        Talks.EnqueueTalk(cat, "shop.take", 0.5f);
        _place.Step(0.3f);
        Assert.Equal((true, true, true), (Talks.IsSpeaking(ilvie), Talks.IsSpeaking(cat), Talks.IsTalkKnown(ilvie, "ui.chest.garden")));
        _place.Step(1);
        Assert.Equal((true, false, false), (Talks.IsSpeaking(ilvie), Talks.IsSpeaking(cat), Talks.IsTalkKnown(ilvie, "shop.take")));
        _place.Step(1);
        Assert.False(Talks.IsSpeaking(ilvie));
        Assert.Empty(_place.Faults);
    }
}
