/*
 * Lets callers invoke callbacks that may be null, in which case nothing happens; exceptions thrown
 * by a callback still reach the caller.
 */
namespace Kernova.Extensions;

public static class ActionExtention
{
    public static void InvokeSafe(this Action? callback) => callback?.Invoke();

    public static void InvokeSafe<T>(this Action<T>? callback, T argument) => callback?.Invoke(argument);

    public static void InvokeSafe<T, U>(this Action<T, U>? callback, T first, U second) => callback?.Invoke(first, second);

    public static void InvokeSafe<T, U, V>(this Action<T, U, V>? callback, T first, U second, V third) => callback?.Invoke(first, second, third);
}
