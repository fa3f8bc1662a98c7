namespace Match3.ECS;

/// <summary>Which way items fall, in which order, and how long they take.</summary>
public sealed class FallingModel
{
    public Direction4 GravityIn(IntVector2 position) => throw new NotImplementedException();

    public int GetFlyTicks(float fromDistance, float toDistance) => throw new NotImplementedException();
}
