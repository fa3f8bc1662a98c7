namespace Engine;

public enum Axis
{
    X,
    Y,
}

/// <summary>What something wishes for along one axis; −1 leaves the matter to others.</summary>
/// <param name="Flexible">Its share of room that is left over.</param>
public readonly record struct Lengths(float Min = -1, float Preferred = -1, float Flexible = -1)
{
    public static readonly Lengths None = new();

    /// <summary>What both together need: the greater of each.</summary>
    public Lengths Join(in Lengths other) =>
        new(MathF.Max(Min, other.Min), MathF.Max(Preferred, other.Preferred), MathF.Max(Flexible, other.Flexible));

    /// <summary>These, and the other's where these leave the matter open.</summary>
    public Lengths Else(in Lengths other) =>
        new(Min < 0 ? other.Min : Min, Preferred < 0 ? other.Preferred : Preferred, Flexible < 0 ? other.Flexible : Flexible);
}

/// <summary>A component that knows how large its object would like to be, such as a text or a layout group.</summary>
public interface IGivesSizes
{
    /// <summary>Where several on one object say something, the higher ones are heard.</summary>
    int Priority => 0;

    /// <summary>Heights are asked for when the widths are settled.</summary>
    Lengths Measure(Axis axis);
}

/// <summary>A component that places the children of its object.</summary>
public interface IPlacesChildren
{
    void PlaceChildren(Axis axis);
}

/// <summary>A component that sets its own object's size, before anything places the children.</summary>
public interface ISizesItself
{
    void SizeItself(Axis axis);
}
