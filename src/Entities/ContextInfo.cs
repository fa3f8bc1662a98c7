namespace Entities;

/// <summary>What a context is called and which components its slots hold.</summary>
/// <param name="Flags">The slots whose components have no members.</param>
public sealed record ContextInfo(string Name, string[] ComponentNames, Type[] ComponentTypes, int[] Flags);
