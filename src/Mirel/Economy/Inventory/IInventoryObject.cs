namespace GameCore.Scripting;

/// <summary>An item that the player has.</summary>
public interface IInventoryObject
{
    string? Name { get; }

    int Count { get; }
}
