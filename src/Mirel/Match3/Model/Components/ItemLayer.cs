namespace Match3.ECS.Components;

/// <summary>Where in a cell an item lies, and so which context holds it.</summary>
public enum ItemLayer
{
    Front = 0,
    ItemState = 1,
    Middle = 2,
    Back = 3,
}
