/*
 * Calls the method that a clip's moment names on the first of an object's components that has a
 * fitting one. CanCall makes the same search without calling, so that a binding can report a
 * missing method early. Both go through Find, which looks up each pair of component type and name
 * by reflection and keeps the result for all objects.
 */
using System.Collections.Concurrent;
using System.Globalization;
using System.Reflection;

namespace Engine;

/// <summary>Calls public methods of components by name, without arguments or with one number.</summary>
internal static class MomentCalls
{
    /// <summary>
    /// Null is kept for a type without a fitting method, so that misses aren't searched for again.
    /// </summary>
    private static readonly ConcurrentDictionary<(Type Type, string Name), Action<object, float>?> Methods = new();

    public static bool CanCall(SceneObject target, string name)
    {
        foreach (var component in target.Components)
        {
            if (Find(component, name) is not null)
                return true;
        }
        return false;
    }

    public static void Call(SceneObject target, ClipMoment moment)
    {
        var components = target.Components;
        for (int i = 0; i < components.Count; i++)
        {
            if (Find(components[i], moment.Name) is not { } call)
                continue;
            try
            {
                call(components[i], moment.Number ?? 0);
            }
            catch (Exception e)
            {
                // A method that throws still counts as called: the error is logged and no other
                // component is tried.
                EngineLog.Exception(e);
            }
            return;
        }
        EngineLog.Error($"{target.Path} has no public method {moment.Name} for a moment of its clip");
    }

    private static Action<object, float>? Find(Component component, string name) =>
        Methods.GetOrAdd((component.GetType(), name), static key => Bind(key.Type, key.Name));

    private static Action<object, float>? Bind(Type type, string name)
    {
        // More parameters come first, so of Show() and Show(int) the latter is taken, and gets 0
        // if the moment has no number.
        var method = type.GetMethods(BindingFlags.Instance | BindingFlags.Public)
            .Where(m => m.Name == name && m.DeclaringType != typeof(object) && !m.IsGenericMethod)
            .OrderByDescending(m => m.GetParameters().Length)
            .FirstOrDefault(m => m.GetParameters() is [] or [{ ParameterType.IsPrimitive: true }]);
        if (method is null)
            return null;
        var invoker = MethodInvoker.Create(method);
        // A method without parameters drops the number. Otherwise it is converted to the
        // parameter's type, so 2.6 reaches an int as 3.
        if (method.GetParameters() is not [var parameter])
            return (target, _) => invoker.Invoke(target);
        // What is no 0 stands for yes.
        return (target, number) => invoker.Invoke(target, Convert.ChangeType(number, parameter.ParameterType, CultureInfo.InvariantCulture));
    }
}
