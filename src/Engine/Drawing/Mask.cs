using System.Numerics;

namespace Engine;

/// <summary>Cuts all graphics on its object and below to a rectangle of the object's own space. Masks inside masks leave what both show.</summary>
public abstract class Mask : Component
{
    /// <summary>In the object's own space.</summary>
    protected internal abstract Rect Window { get; }

    private protected override void Join() => Game.Current.NoteTreeChange();

    private protected override void Leave() => Game.Current.NoteTreeChange();
}
