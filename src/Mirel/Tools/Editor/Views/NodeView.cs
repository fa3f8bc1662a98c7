/*
 * Shows one board cell as copies of a template item view, one for each occupied layer, kept in a
 * dictionary by layer. Setting an item replaces whatever held that layer, and the later calls for
 * removal, grouping and conflict marks look the views up there. The edit marker is built by the
 * same method but held apart, so clearing the items leaves it alone. Selection, note and flash are
 * objects that are already there and are only switched or written to.
 */
namespace LevelEditor;

/// <summary>One cell with what lies in it, layer over layer.</summary>
public sealed class NodeView : Component
{
    private const float MarkerStrength = 0.65f;

    /// <summary>Over all elements.</summary>
    private const int MarkerLayer = 7;

    /// <summary>Between the ground and the items, so that fog doesn't hide them from the designer.</summary>
    private const int MasksLayer = 0;

    /// <summary>All that is no part of the level.</summary>
    [Authored] private SceneObject _marks;

    [Authored] private SceneObject _selection;
    [Authored] private SceneObject _markerFrame;
    [Authored] private SceneObject _flash;
    [Authored] private Text _note;
    [Authored] private ItemView _item;

    private readonly Dictionary<Layer, ItemView> _items = [];
    private ItemView? _marker;

    public bool IsPainted
    {
        set
        {
            // The marks give way while the cell is painted, and the items are told so that they
            // can adapt too.
            _marks.Active = !value;
            foreach (var view in _items.Values)
                view.IsPainted = value;
        }
    }

    public bool Selected { set => _selection.Active = value; }

    /// <summary>What lies here that can't be drawn. Blanks let long names take several lines.</summary>
    public string Note { set => _note.Value = value.Replace('_', ' '); }

    public void SetItem(BoardElement element)
    {
        var layer = element.ToolbarItem.Layer;
        // The layer must be free before the new view is added, since Add throws on a key that is
        // already there.
        RemoveItem(layer);
        // An element without a picture of its own is drawn with its icon. Masks get their fixed
        // sorting layer, the others the number of their own.
        var view = Make(element, element.Element.Picture ?? element.Element.Icon, layer == Layer.Masks ? MasksLayer : (int)layer);
        view.Group = element.ToolbarItem.Group;
        _items.Add(layer, view);
    }

    public void RemoveItem(Layer layer)
    {
        // Auto is no single layer here: it empties the whole cell. For other layers, an empty one
        // is left as it is.
        if (layer == Layer.Auto)
            ClearItems();
        else if (_items.Remove(layer, out var view))
            view.Owner.Destroy();
    }

    public void ClearItems()
    {
        foreach (var view in _items.Values)
            view.Owner.Destroy();
        _items.Clear();
    }

    public IEnumerable<ItemView> GetItemsViewsByGroup(ToolbarGroup group) => _items.Values.Where(view => view.Group == group);

    public void SetEditMarker(BoardElement element)
    {
        RemoveEditMarker();
        _marker = Make(element, element.Element.Icon, MarkerLayer);
        _marker.Alpha = MarkerStrength;
        var size = element.Element.Size;
        // The frame is centred on the cell, so it moves by half of what exceeds one cell: a 2 by 3
        // element gives (0.5, 1), a 1 by 1 element gives no shift.
        _markerFrame.LocalPosition = new Vector3(size.x - 1, size.y - 1, 0) / 2;
        _markerFrame.Get<SpriteRenderer>()!.Size = new(size.x, size.y);
        _markerFrame.Active = true;
    }

    public void RemoveEditMarker()
    {
        _marker.Alive()?.Owner.Destroy();
        _marker = null;
        _markerFrame.Active = false;
    }

    public void MarkElementAsConflict(Layer layer) => _items.GetValueOrDefault(layer)?.IsMarkedAsConflict = true;

    public void UnmarkConflictElement(Layer layer) => _items.GetValueOrDefault(layer)?.IsMarkedAsConflict = false;

    /// <summary>Shines for a moment: something has changed here.</summary>
    public void Flash(float seconds = 0.4f)
    {
        _flash.Active = true;
        // An earlier flash may still be running. Its end would switch the new one off too soon, so
        // it is stopped first.
        StopRoutines();
        StartRoutine(EndFlash(seconds));
    }

    private IEnumerator<Wait> EndFlash(float seconds)
    {
        yield return Wait.RealSeconds(seconds);
        _flash.Active = false;
    }

    private ItemView Make(BoardElement element, Sprite? picture, int layer)
    {
        // The template stays as it is; only the copy is switched on and filled. The number is
        // written just for tools that have one.
        var view = _item.Copy(Owner);
        view.Owner.Active = true;
        view.Show(element.Element, picture);
        view.Size = element.Element.Size;
        view.SortingLayer = layer;
        if (element.ToolbarItem.HasNumber)
            view.Number = element.Number;
        return view;
    }
}
