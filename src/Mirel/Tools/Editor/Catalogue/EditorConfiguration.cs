/*
 * Holds the level editor's instruments and elements and turns ids from level files into
 * BoardElement values. Find walks the items, their variants and directions, and lets Matches
 * compare each id; GetBoardElementById wraps it and throws where Find gives null. Init must hand
 * this configuration to ElementsCompatibility.
 */
using System.Globalization;

namespace LevelEditor;

/// <summary>Everything that can be drawn, and with what.</summary>
public sealed class EditorConfiguration : DataAsset
{
    [Authored] public List<ToolbarInstrument> ToolbarInstruments { get; set; } = [];

    [Authored] public List<ToolbarItem> ToolbarItems { get; set; } = [];

    [Authored] public ElementsCompatibility ElementsCompatibility { get; set; } = new();

    public void Init() => ElementsCompatibility.Init(this);

    public IEnumerable<Tool> GetTools() => ToolbarInstruments.Concat<Tool>(ToolbarItems);

    public ToolbarInstrument? GetInstrument(Instrument type) => ToolbarInstruments.Find(tool => tool.Type == type);

    public ToolbarItem? GetElementOfType(ElementType type) => ToolbarItems.Find(item => item.Type == type);

    /// <exception cref="ArgumentException">Nothing has this id.</exception>
    public BoardElement GetBoardElementById(string id) =>
        string.IsNullOrEmpty(id) ? throw new ArgumentException("Try to get empty object!")
        : Find(id) ?? throw new ArgumentException($"Can't find element with id: {id}");

    /// <summary>Null when nothing has this id.</summary>
    public BoardElement? Find(string id)
    {
        foreach (var item in ToolbarItems)
        {
            for (int index = 0; index < item.Elements.Count; index++)
            {
                if (item.Elements[index] is not DirectionElement turned)
                {
                    // The first match in list order wins. −1 stands for no direction.
                    if (Matches(id, item.Elements[index].Id, item.HasNumber, out int number))
                        return new BoardElement(item, index, number, -1);
                    continue;
                }
                for (int direction = 0; direction < turned.Elements.Count; direction++)
                {
                    if (Matches(id, turned.Elements[direction].Element.Id, item.HasNumber, out int number))
                        return new BoardElement(item, index, number, direction);
                }
            }
        }
        return null;
    }

    private static bool Matches(string id, string elementId, bool hasNumber, out int number)
    {
        number = -1;
        // An empty id marks a direction the element lacks, which BoardElement.Rotate skips, too.
        // Without this check it would pass StartsWith for any id.
        if (elementId.Length == 0 || !id.StartsWith(elementId, StringComparison.Ordinal))
            return false;
        if (!hasNumber)
            return id == elementId;
        // Only digits may follow the underscore: for "box", "box_3" gives 3, while "box",
        // "boxes_3" and "box_-1" fail. The number isn't checked against MaxNumber here;
        // HasKnownNumber tells that later.
        return id.Length > elementId.Length && id[elementId.Length] == '_'
            && int.TryParse(id.AsSpan(elementId.Length + 1), NumberStyles.None, CultureInfo.InvariantCulture, out number);
    }
}
