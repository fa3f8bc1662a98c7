/*
 * Shows a highlight on the item that enters the Selected group and hides it when an item leaves.
 * The group's events switch the marker on and off, and the late frame moves it along with the
 * remembered view. One marker is made from the template and reused.
 */
namespace Match3.ECS.View;

/// <summary>Lights up the selected item, wherever it falls.</summary>
public sealed class BoardSelectionView : Component
{
    private Group<ItemsEntity>? _selected;

    [AlwaysAlive]
    private SceneObject? Marker { get => field.Alive(); set; }

    /// <summary>The selected item's view.</summary>
    [AlwaysAlive]
    private SceneObject? Lit { get => field.Alive(); set; }

    public SceneObject? SelectionHighlightPrefab { get; set; }

    /// <summary>Made when it is first needed.</summary>
    [AlwaysAlive]
    private SceneObject? SelectionHighlight
    {
        get
        {
            if (Marker is not null || SelectionHighlightPrefab.Alive() is not { } template)
                return Marker;
            Marker = template.Copy(Owner);
            // Hidden until OnSelectedGroupEntityAdded has given it a place.
            Marker!.Active = false;
            return Marker;
        }
    }

    protected override void OnStart()
    {
        _selected = Contexts.sharedInstance.items.GetGroup(ItemsMatcher.Selected);
        _selected.EntityAdded += OnSelectedGroupEntityAdded;
        _selected.EntityRemoved += OnSelectedGroupEntityRemoved;
    }

    protected override void OnLateFrame()
    {
        // Reads Marker and not SelectionHighlight, so that waiting for a selection creates
        // nothing.
        if (Marker is { Active: true } marker && Lit is { } view)
            marker.Position = view.Position;
    }

    protected override void OnDestroyed()
    {
        // Null if OnStart never ran; there is nothing to unsubscribe then.
        if (_selected is null)
            return;
        _selected.EntityAdded -= OnSelectedGroupEntityAdded;
        _selected.EntityRemoved -= OnSelectedGroupEntityRemoved;
    }

    private void OnSelectedGroupEntityAdded(Group<ItemsEntity> group, ItemsEntity item, int index, IComponent component)
    {
        if (SelectionHighlight is not { } marker || !item.hasView || item.view.SceneObject.Alive() is not { } view)
            return;
        marker.Active = true;
        // Placed at once, so it doesn't show at its former place before the next late frame.
        marker.Position = view.Position;
        Lit = view;
    }

    private void OnSelectedGroupEntityRemoved(Group<ItemsEntity> group, ItemsEntity item, int index, IComponent component)
    {
        // Lit may keep the old view, since an inactive marker is not moved.
        Marker?.Active = false;
    }
}
