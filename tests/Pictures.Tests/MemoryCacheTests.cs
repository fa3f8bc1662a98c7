using Microsoft.Extensions.Time.Testing;
using Mirel.Content;

namespace Pictures.Tests;

public sealed class MemoryCacheTests : IDisposable
{
    private readonly Game _game = new();
    private readonly FakeTimeProvider _clock = new();
    private readonly ImageMemoryCache _cache = new();

    public MemoryCacheTests() => Time.Clock = _clock;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Room_is_made_by_what_nobody_shows_the_longest_unused_first()
    {
        // Five pictures of a million pixels; the first one is still shown.
        var shown = Add("0");
        for (int i = 1; i < 5; i++)
            Add($"{i}").Dispose();
        _clock.Advance(TimeSpan.FromSeconds(1));
        Assert.True(_cache.TryGetFromCache("1", out var used));
        used.Dispose();
        Add("new");
        Assert.Equal(["0", "1", "new"], new[] { "0", "1", "2", "3", "4", "new" }.Where(_cache.Exists));

        shown.Dispose();
        shown.Dispose();
        _clock.Advance(TimeSpan.FromSeconds(61));
        _cache.RemoveObsoleteSprites();
        Assert.Equal(["new"], new[] { "0", "1", "new" }.Where(_cache.Exists));
    }

    [Fact]
    public void A_handle_that_was_lost_is_found()
    {
        Lose();
        GC.Collect();
        GC.WaitForPendingFinalizers();
        _game.Step();
        _clock.Advance(TimeSpan.FromSeconds(61));
        _cache.RemoveObsoleteSprites();
        Assert.False(_cache.HasAnything);

        [System.Runtime.CompilerServices.MethodImpl(System.Runtime.CompilerServices.MethodImplOptions.NoInlining)]
        void Lose() => Add("lost");
    }

    private IDisposableSprite Add(string path)
    {
        _clock.Advance(TimeSpan.FromSeconds(1));
        var texture = new Texture(1000, 1000, 1, null);
        Assert.True(_cache.AddSpriteToCache(path, new Sprite(texture), EImageSource.InternetWWW, out var handle));
        return handle;
    }
}
