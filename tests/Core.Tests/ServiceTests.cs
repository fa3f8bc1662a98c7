using Kernova;
using Kernova.BugTracking;
using Kernova.Services;
using Microsoft.Extensions.DependencyInjection;

namespace Core.Tests;

public sealed class ServiceTests : IDisposable
{
    private static readonly List<string> Created = [];

    private readonly Game _game = new();

    public ServiceTests() => Created.Clear();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Eager_services_start_in_order_after_the_log()
    {
        var services = new ServiceCollection();
        services.AddSingleton<IBugTracker, Tracker>();
        services.AddEager<Saves>();
        services.AddEager<Files>(StartOrder.Files);
        services.AddWithInterfaces<Engine>();
        KernovaBindInstaller.InstallBindings(services);
        using var provider = services.BuildServiceProvider();
        provider.StartServices();

        Assert.Equal(["Tracker", "Files", "Saves", "Engine"], Created);
        Assert.Same(provider.GetRequiredService<Saves>(), Saves.Instance);
        SignalBusFacade.Fire(new UserIdUpdatedSignal("me"));
        _game.Step();
        _game.Step();
        Assert.Equal(["user me", "tick", "tick"], Created[4..]);
        (Log.Instance, BugTrack.Instance) = (null!, null!);
    }

    [Fact]
    public void A_scene_singleton_is_found_or_created_once_in_each_game()
    {
        var placed = new SceneObject("Placed").Add<Camera>();
        Assert.False(Camera.HasInstance());
        Assert.Same(placed, Camera.Instance);

        placed.Destroy();
        var created = Camera.Instance;
        Assert.Equal((typeof(Camera).FullName, _game.Scenes.Persistent), (created.Owner.Name, created.Owner.Scene));
        Assert.Same(created, Camera.Instance);

        using var next = new Game();
        Assert.False(Camera.HasInstance());
        next.Quit();
        Assert.Null(Camera.Instance);
    }

    [Fact]
    public void Plain_singletons_come_to_life_on_first_use()
    {
        Assert.Same(Plain.Instance, Plain.GetInstance());
        Assert.Same(Auto.Instance, Auto.Instance);
        var replaced = new Auto();
        Assert.Same(replaced, Auto.Instance);
    }

    [Fact]
    public void Players_get_the_shipped_value_of_a_switch()
    {
        var stays = new TransEditorBool("test.switch", defaultEditorValue: true, defaultPlayerValue: false);
        stays.Value = true;
        Assert.False(stays);
        Assert.Equal(5, new TransEditorInt("test.number", 5).Value);
    }

    private sealed class Saves : Inst<Saves>
    {
        public Saves()
        {
            Assert.NotNull(Log.Instance);
            Created.Add("Saves");
        }
    }

    private sealed class Files
    {
        public Files() => Created.Add("Files");
    }

    private sealed class Engine : ITickable
    {
        public Engine() => Created.Add("Engine");

        public void Tick() => Created.Add("tick");
    }

    private sealed class Camera : MBSingleton<Camera>;

    private sealed class Plain : Singleton<Plain>;

    private sealed class Auto : InstAuto<Auto>;

    private sealed class Tracker : ReportBook
    {
        public Tracker() => Created.Add("Tracker");

        public override void SetUserId(string userId) => Created.Add("user " + userId);
    }
}
