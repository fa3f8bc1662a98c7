/*
 * Finds by reflection which callbacks a component class overrides, its run order and the
 * components it requires, and caches the result by type. Component asks for it in its constructor;
 * the Moments flags then decide which lists of Callbacks it joins and whether OnCreated and
 * OnEnabled are called at all.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

[Flags]
internal enum Moments
{
    None = 0,
    Start = 1,
    Frame = 2,
    LateFrame = 4,
    FixedStep = 8,
    Pause = 16,
    Focus = 32,
    LowMemory = 64,
    Quit = 128,

    /// <summary>Those above are called in rounds; the ones below at once.</summary>
    Rounds = 255,
    Created = 256,
    Enabled = 512,
}

/// <summary>What the engine knows of a component class: the callbacks it overrides and its place among them.</summary>
internal sealed class ComponentKind
{
    private static readonly ConcurrentDictionary<Type, ComponentKind> Kinds = new();

    /// <summary>
    /// OnDisabled and OnDestroyed have no flag, because Component calls them without asking for
    /// one.
    /// </summary>
    private static readonly (Moments Moment, string Method)[] Callbacks =
    [
        (Moments.Start, nameof(Component.OnStart)),
        (Moments.Frame, nameof(Component.OnFrame)),
        (Moments.LateFrame, nameof(Component.OnLateFrame)),
        (Moments.FixedStep, nameof(Component.OnFixedStep)),
        (Moments.Pause, nameof(Component.OnPause)),
        (Moments.Focus, nameof(Component.OnFocus)),
        (Moments.LowMemory, nameof(Component.OnLowMemory)),
        (Moments.Quit, nameof(Component.OnQuit)),
        (Moments.Created, nameof(Component.OnCreated)),
        (Moments.Enabled, nameof(Component.OnEnabled)),
    ];

    private readonly Type _type;

    private ComponentKind(Type type)
    {
        _type = type;
        // The attribute is inherited, so a subclass without its own takes the order of its base
        // class.
        RunOrder = type.GetCustomAttribute<RunOrderAttribute>()?.Order ?? 0;
        Required = [.. type.GetCustomAttributes<RequiresAttribute>().Select(static r => r.Component)];
        foreach (var (moment, method) in Callbacks)
        {
            // GetMethod returns the most derived version, so a declaring type other than Component
            // means that some class on the way overrides it.
            if (type.GetMethod(method, BindingFlags.Instance | BindingFlags.NonPublic)!.DeclaringType != typeof(Component))
                Moments |= moment;
        }
    }

    public int RunOrder { get; }

    public Type[] Required { get; }

    public Moments Moments { get; }

    public Members Members => field ??= Members.Of(_type);

    /// <summary>By name, private ones of base classes as well; null when there is none.</summary>
    public MethodInfo? FindMethod(string name)
    {
        for (var type = _type; type is not null; type = type.BaseType)
        {
            // Reflection on a subclass leaves out private methods of its bases, so each class is
            // searched alone, the most derived first.
            if (type.GetMethod(name, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly) is { } method)
                return method;
        }
        return null;
    }

    /// <summary>
    /// Racing threads may build two, but all get the one that was stored.
    /// </summary>
    public static ComponentKind Of(Type type) => Kinds.GetOrAdd(type, static t => new ComponentKind(t));
}
