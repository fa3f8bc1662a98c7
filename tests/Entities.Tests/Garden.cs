// A small model of a garden: the generator writes its contexts, as it does for the game.
namespace Entities.Tests;

public sealed class PlantsAttribute() : ContextAttribute("Plants");

public sealed class AnimalsAttribute() : ContextAttribute("Animals");

[Plants, Animals]
public sealed class PlaceComponent : IComponent
{
    [EntityIndex]
    public int Bed;

    public override string ToString() => $"bed {Bed}";
}

[Plants]
public sealed class HeightComponent : IComponent
{
    public float Metres;
    public string? Note;
}

[Plants, Animals]
public sealed class GoneComponent : IComponent;

[Plants]
public sealed class FlowerComponent : IComponent;

[Plants]
public sealed class TreeComponent : IComponent;

[Plants, Unique]
public sealed class SeasonComponent : IComponent
{
    public string Name = "";
}

[Plants, Unique]
public sealed class FrostComponent : IComponent;
