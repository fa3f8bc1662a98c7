namespace Engine;

/// <summary>Cuts all graphics on its object and below to a rectangle. Masks inside masks leave what both show.</summary>
public abstract class Mask : Component
{
    /// <summary>In the object's own space.</summary>
    protected internal abstract Rect Window { get; }

    private protected override void Join() => Game.Current.NoteTreeChange();

    private protected override void Leave() => Game.Current.NoteTreeChange();
}

/// <summary>Shows what lies on the objects below only where the graphics of its own object have ink.</summary>
public sealed class ShapeMask : Component, ITouchFilter
{
    /// <summary>Among the interface its rectangle also bounds what can be touched.</summary>
    public bool LetsTouch(Vector2 point, Camera? camera) =>
        Owner.Area is not { } area || (Raycaster.ToLocal(Owner, point, camera) is { } local && area.Rect.Contains(local));

    /// <summary>The shape is drawn itself as well, under what it cuts.</summary>
    [Authored]
    public bool ShowsShape
    {
        get;
        set
        {
            field = value;
            Game.Current.NoteTreeChange();
        }
    }

    private protected override void Join() => Game.Current.NoteTreeChange();

    private protected override void Leave() => Game.Current.NoteTreeChange();
}
