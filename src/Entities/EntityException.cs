namespace Entities;

/// <summary>Entities, groups or contexts were used wrongly.</summary>
public sealed class EntityException(string message, string hint) : Exception(message)
{
    /// <summary>What the caller should have done.</summary>
    public string Hint { get; } = hint;

    public override string ToString() => $"{base.ToString()}{Environment.NewLine}{Hint}";
}
