using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>Something that can be destroyed while others still refer to it. Ask <see cref="Mortality.Alive"/> before use.</summary>
public interface IMortal
{
    bool IsDestroyed { get; }
}

public static class Mortality
{
    /// <summary>The object itself, or null once it is destroyed: <c>window.Alive()?.Close()</c>.</summary>
    public static T? Alive<T>(this T? mortal) where T : class, IMortal => mortal is { IsDestroyed: false } ? mortal : null;

    public static bool IsAlive([NotNullWhen(true)] this IMortal? mortal) => mortal is { IsDestroyed: false };
}

/// <summary>This member never hands out what has been destroyed, so plain null tests on it are right.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class AlwaysAliveAttribute : Attribute;
