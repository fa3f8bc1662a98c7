namespace Engine;

/// <summary>
/// Takes one place in the drawing order for all that lies on its object and below: nothing from outside gets in between.
/// Canvases, 3D models and skeletons with their glow are such units.
/// </summary>
public class DrawUnit : Component
{
    [Authored]
    public string SortingLayer
    {
        get => SortingLayers.NameOf(LayerNumber);
        set => LayerNumber = SortingLayers.Of(value);
    }

    [Authored]
    public int Order { get; set; }

    internal int LayerNumber { get; private set; }

    /// <summary>Inside, the tree alone decides the order, as among the interface.</summary>
    protected internal virtual bool FollowsTree => false;

    /// <summary>Leaves the unit around it and stands in the camera's list by its own order; masks and alpha from above still hold.</summary>
    protected internal virtual bool StandsAlone => false;

    /// <summary>Nothing of it shows while the unit is disabled; otherwise its parts then sort one by one.</summary>
    protected internal virtual bool HidesWhenDisabled => false;

    /// <summary>The only camera that draws it; null for all that see its layer.</summary>
    protected internal virtual Camera? DrawnBy => null;

    /// <summary>Lies over all cameras; its world is the screen in pixels, from the lower left.</summary>
    protected internal virtual bool IsOverlay => false;

    /// <summary>What lies nearer hides what lies farther, point by point, as in 3D models.</summary>
    protected internal virtual bool IsSolid => false;

    private protected override void Join() => Game.Current.NoteTreeChange();

    private protected override void Leave() => Game.Current.NoteTreeChange();
}
