namespace Kernova.UI;

/// <summary>Spreads things over one or more lines, so that few stand in the middle of one and many fill several evenly.</summary>
public sealed class CenteredUIItemsList : Component
{
    [Authored] private int _minItemsForNextLine = 4;
    [Authored] private float _maxElementSizeForMultiLine = 170;
    [Authored] private float _maxElementSize = 230;

    /// <summary>The first line comes first. Each centres its children itself, and gives them the widths they ask for.</summary>
    [Authored] private List<Area> _linesParents = [];

    private readonly List<Area> _elements = [];

    public void SetElements(IReadOnlyList<Area?> elements)
    {
        bool isMultiLine = elements.Count >= _minItemsForNextLine;
        int perLine = isMultiLine ? (elements.Count + _linesParents.Count - 1) / _linesParents.Count : elements.Count;
        for (int i = 0; i < elements.Count; i++)
        {
            if (elements[i].Alive() is not { } element)
            {
                Log.Error(nameof(CenteredUIItemsList), $"element {i} is null in list of {elements.Count}");
                continue;
            }
            element.Owner.SetParent(_linesParents[Math.Min(i / perLine, _linesParents.Count - 1)].Owner);
            element.Owner.GetOrAdd<LayoutElement>().PreferredWidth = isMultiLine ? _maxElementSizeForMultiLine : _maxElementSize;
            _elements.Add(element);
        }
    }

    /// <summary>All become as wide as the first one, once the lines have placed them.</summary>
    public void UpdateLinesSizes()
    {
        if (Owner.ActiveInTree)
            StartRoutine(Equalise());
    }

    /// <summary>Forgets the things; they stay where they are.</summary>
    public void Clear() => _elements.Clear();

    protected override void OnEnabled() => StartRoutine(Equalise());

    private IEnumerator<Wait> Equalise()
    {
        yield return Wait.EndOfFrame;
        yield return Wait.EndOfFrame;
        float width = 0;
        foreach (var element in _elements)
        {
            if (!element.IsAlive())
                continue;
            if (width == 0)
                width = element.Size.X;
            element.Owner.GetOrAdd<LayoutElement>().PreferredWidth = width;
        }
    }
}
