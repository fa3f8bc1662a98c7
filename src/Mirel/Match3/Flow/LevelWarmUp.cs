using System.Reflection;
using System.Runtime.CompilerServices;

namespace Match3.Infrastructure;

/// <summary>
/// Gets ready what levels need while the player still looks at a place. Otherwise the curtain before the first board stands still
/// for a third of a second, and the first explosion stutters.
/// </summary>
public static class LevelWarmUp
{
    private const string Templates = "match3/";

    /// <summary>What every level runs through. The rest would take memory for nothing.</summary>
    private const string Rules = "Match3.ECS";

    private static Game? _ready;

    // Once for the whole process.
    private static readonly Task Code = Task.Run(static () => EngineLog.Guard(CompileRules));

    /// <summary>Only the first time in a game: what is ready stays so.</summary>
    public static void Begin()
    {
        if (_ready == Game.Current)
            return;
        _ready = Game.Current;
        _ = Code;
        Loom.QueueOnMainThread(ReadTemplates());
    }

    /// <summary>One in each frame, with their skeletons. The package keeps them.</summary>
    private static IEnumerator<Wait> ReadTemplates()
    {
        foreach (var file in Assets.BuiltIn.Files)
        {
            if (file.Extension != ".xml" || !file.Path.StartsWith(Templates, StringComparison.Ordinal))
                continue;
            Assets.Get<SceneObject>(file.Path[..^file.Extension.Length]);
            yield return Wait.NextFrame;
        }
    }

    private static void CompileRules()
    {
        var done = new HashSet<Type>();
        foreach (var top in typeof(LevelWarmUp).Assembly.GetTypes())
        {
            if (top.Namespace?.StartsWith(Rules, StringComparison.Ordinal) != true || top.ContainsGenericParameters || top.IsSubclassOf(typeof(Delegate)))
                continue;
            for (var type = top; type is not null && type != typeof(object) && done.Add(type); type = type.BaseType)
                Compile(type);
        }
    }

    private static void Compile(Type type)
    {
        const BindingFlags Own = BindingFlags.DeclaredOnly | BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;
        RuntimeTypeHandle[] arguments = [.. type.GetGenericArguments().Select(static argument => argument.TypeHandle)];
        foreach (var method in type.GetMethods(Own).Concat<MethodBase>(type.GetConstructors(Own)))
        {
            if (!method.IsAbstract && !method.ContainsGenericParameters)
                RuntimeHelpers.PrepareMethod(method.MethodHandle, arguments);
        }
    }
}
