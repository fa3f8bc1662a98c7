using System.Collections.Concurrent;
using System.Linq.Expressions;
using System.Reflection;

namespace Engine;

/// <summary>Calls public methods of components by name, without arguments or with one number.</summary>
internal static class MomentCalls
{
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
                EngineLog.Exception(e);
            }
            return;
        }
        EngineLog.Error($"{target.Path} has no public method {moment.Name} for a moment of its clip");
    }

    private static Action<object, float>? Find(Component component, string name) =>
        Methods.GetOrAdd((component.GetType(), name), static key => Compile(key.Type, key.Name));

    private static Action<object, float>? Compile(Type type, string name)
    {
        var method = type.GetMethods(BindingFlags.Instance | BindingFlags.Public)
            .Where(m => m.Name == name && m.DeclaringType != typeof(object) && !m.IsGenericMethod)
            .OrderByDescending(m => m.GetParameters().Length)
            .FirstOrDefault(m => m.GetParameters() is [] or [{ ParameterType.IsPrimitive: true }]);
        if (method is null)
            return null;
        var target = Expression.Parameter(typeof(object));
        var number = Expression.Parameter(typeof(float));
        var arguments = method.GetParameters().Select(p => p.ParameterType == typeof(bool)
            ? (Expression)Expression.NotEqual(number, Expression.Constant(0f))
            : Expression.Convert(number, p.ParameterType));
        return Expression.Lambda<Action<object, float>>(
            Expression.Call(Expression.Convert(target, method.DeclaringType!), method, arguments), target, number).Compile();
    }
}
