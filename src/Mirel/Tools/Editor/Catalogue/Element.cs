using Match3;

namespace LevelEditor;

/// <summary>One look of an element and the name that it has in level files.</summary>
public class Element
{
    [Authored] public virtual string Id { get; set; } = "";

    /// <summary>On its button, and where it would be laid.</summary>
    [Authored] public virtual Sprite? Icon { get; set; }

    /// <summary>On the board, where it is another one.</summary>
    [Authored] public Sprite? Picture { get; set; }

    /// <summary>Of both pictures; what lies below shows through on the board when it is no full one.</summary>
    [Authored] public Color Color { get; set; } = Color.White;

    /// <summary>Of its picture on the board, from the middle of the cell.</summary>
    [Authored] public Vector2 Place { get; set; }

    /// <summary>How far its pictures are turned, in degrees.</summary>
    [Authored] public float Angle { get; set; }

    /// <summary>A second picture: what is inside, or where it points.</summary>
    [Authored] public ElementDetail? Detail { get; set; }

    [Authored] public int Width { get; set; } = 1;

    [Authored] public int Height { get; set; } = 1;

    /// <summary>In cells.</summary>
    public IntVector2 Size => new(Width, Height);

    public virtual string Name => Id;
}

public sealed class ElementDetail
{
    [Authored] public Sprite? Sprite { get; set; }

    [Authored] public Color Color { get; set; } = Color.White;

    [Authored] public Vector2 Place { get; set; }

    [Authored] public float Angle { get; set; }

    [Authored] public bool IsBehind { get; set; }
}

/// <summary>An element that points somewhere.</summary>
public sealed class DirectionElement : Element
{
    [Authored] public string ElementName { get; set; } = "";

    [Authored] public List<DirectionElementData> Elements { get; set; } = [];

    public override string Name => ElementName;

    public override string Id => Elements[0].Element.Id;

    public override Sprite? Icon => Elements[0].Element.Icon;

    /// <summary>−1 when it can't point there.</summary>
    public int GetElementIndexByDirection(IntVector2 direction) => Elements.FindIndex(data => data.Direction == direction);
}

/// <summary>Here y grows upwards.</summary>
public sealed class DirectionElementData
{
    [Authored] public int X { get; set; }

    [Authored] public int Y { get; set; }

    [Authored] public Element Element { get; set; } = new();

    public IntVector2 Direction => new(X, Y);
}
