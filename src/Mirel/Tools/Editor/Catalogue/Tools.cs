namespace LevelEditor;

public enum Instrument
{
    Selection = 0,
    Paintbrush = 1,
    Fill = 2,
    Erase = 3,
}

/// <summary>The part of the toolbar that shows a tool.</summary>
public enum ToolbarGroup
{
    Instruments = 0,
    MiddleItems = 1,
    FrontItems = 2,
    Other = 3,
    Board = 4,
}

/// <summary>Something to choose from the toolbar.</summary>
public abstract class Tool
{
    [Authored] public Sprite? Icon { get; set; }

    /// <summary>Chooses it.</summary>
    [Authored] public Key KeyCode { get; set; }

    [Authored] public ToolbarGroup Group { get; set; } = ToolbarGroup.Other;
}

public sealed class ToolbarInstrument : Tool
{
    public ToolbarInstrument() => Group = ToolbarGroup.Instruments;

    [Authored] public Instrument Type { get; set; }

    /// <summary>How it is used.</summary>
    [Authored] public string Hint { get; set; } = "";
}

/// <summary>A kind of element with its variants.</summary>
public sealed class ToolbarItem : Tool
{
    [Authored] public ElementType Type { get; set; }

    [Authored] public Layer Layer { get; set; }

    /// <summary>Its variants are <see cref="DirectionElement"/>s.</summary>
    [Authored] public bool HasDirection { get; set; }

    /// <summary>A number from 1 on stands at the end of its ids.</summary>
    [Authored] public bool HasNumber { get; set; }

    [Authored] public int MaxNumber { get; set; }

    [Authored] public List<Element> Elements { get; set; } = [];
}
