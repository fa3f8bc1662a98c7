namespace Engine;

/// <summary>A field or property that template files fill, copies carry over and clips can move.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class AuthoredAttribute : Attribute;

/// <summary>Moves a component class before (negative) or behind (positive) all others in every kind of callback.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class RunOrderAttribute(int order) : Attribute
{
    public int Order { get; } = order;
}
