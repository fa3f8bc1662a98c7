/*
 * Checks the type search and the monitor that tells live objects from collected ones. The monitor
 * test depends on a forced collection and on which references the test method still holds.
 */
using System.Runtime.CompilerServices;
using Kernova.Utils.Math;
using Kernova.Utils.Reflection;

namespace Core.Tests;

public class ReflectionTests
{
    private sealed class Window
    {
        public override string ToString() => "the window";
    }

    private sealed class Model;

    [Fact]
    public void Finds_types_by_what_they_are()
    {
        Assert.Contains(typeof(Vector2IntSys), ReflectHelper.GetDerivedTypes(typeof(IVector2<int>)));
        Assert.DoesNotContain(typeof(IVector2<int>), ReflectHelper.GetDerivedTypes(typeof(IVector2<int>)));
        Assert.Equal([typeof(FloatMathProvider)], ReflectHelper.GetHeirs(typeof(MathProvider<float>)));
        Assert.Empty(ReflectHelper.GetHeirs(typeof(IVector2<int>)));
    }

    [Fact]
    public void Tells_the_living_from_the_dead()
    {
        var window = new Window();
        ReferencesMonitor.Watch(window);
        ReferencesMonitor.Watch(window);
        // The model is created in a separate method, never inlined, so that no reference to it
        // lingers in this frame.
        WatchAndForget();
        GC.Collect();

        string name = typeof(ReflectionTests).FullName!;
        Assert.Equal($" {name}+Model (1 dead)\n {name}+Window: 1 alive\n\n> Window\n - the window\n", ReferencesMonitor.GetDesc());
        // The dead are reported once and then forgotten, while the window, watched twice, still
        // counts once.
        Assert.Equal($" {name}+Window: 1 alive\n\n> Window\n - the window\n", ReferencesMonitor.GetDesc());
        GC.KeepAlive(window);
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    private static void WatchAndForget() => ReferencesMonitor.Watch(new Model());
}
