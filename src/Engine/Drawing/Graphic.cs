namespace Engine;

/// <summary>
/// Something visible. It keeps a mesh in its object's own space and builds it anew only after <see cref="MarkChanged"/>;
/// place, colour and the alpha of groups above are applied while drawing.
/// </summary>
public abstract class Graphic : Component, IFaded
{
    private readonly Mesh _mesh = new();
    private bool _isStale = true;
    private Rect _builtFor;
    private Material? _ownMaterial;

    [Authored]
    public string SortingLayer
    {
        get => SortingLayers.NameOf(LayerNumber);
        set => LayerNumber = SortingLayers.Of(value);
    }

    /// <summary>Within the sorting layer; higher ones lie in front.</summary>
    [Authored]
    public int Order { get; set; }

    /// <summary>Multiplies the picture's own colours.</summary>
    [Authored]
    public virtual Color Color { get; set; } = Color.White;

    /// <summary>What the mesh is multiplied by while drawing.</summary>
    protected internal virtual Color DrawnColor => Color;

    [Authored]
    public float Alpha
    {
        get => Color.A;
        set => Color = Color with { A = value };
    }

    /// <summary>Among the interface: what is touched here is not touched behind it, even where nothing shows.</summary>
    [Authored]
    public bool CatchesTouches { get; set; } = true;

    /// <summary>Adds its light to what lies behind, as glows do.</summary>
    [Authored]
    public bool Additive { get; set; }

    /// <summary>Null for plain drawing. All that use the same material see its changes.</summary>
    [Authored]
    public Material? Material
    {
        get => _ownMaterial ?? field;
        set
        {
            field = value;
            _ownMaterial = null;
        }
    }

    /// <summary>A copy of the material that only this graphic uses; made when first asked for.</summary>
    public Material OwnMaterial => _ownMaterial ??= Material?.Copy() ?? new Material();

    public Mesh Mesh
    {
        get
        {
            var room = Owner.Area?.Rect ?? default;
            if (_isStale || room != _builtFor)
            {
                _isStale = false;
                _builtFor = room;
                _mesh.Clear();
                Build(_mesh);
            }
            return _mesh;
        }
    }

    /// <summary>The box around it in the world; inactive ones have it too.</summary>
    public Bounds Bounds => Mesh.Bounds.Transform(Space);

    /// <summary>From the mesh to the world.</summary>
    protected internal virtual ref readonly Matrix4x4 Space => ref Owner.ToWorld;

    /// <summary>The z it is sorted by.</summary>
    protected internal virtual float Depth => Owner.ToWorld.M43;

    internal int LayerNumber { get; private set; }

    /// <summary>The mesh no longer fits and is built before it is next needed.</summary>
    public void MarkChanged() => _isStale = true;

    /// <summary>Fills the empty mesh.</summary>
    protected abstract void Build(Mesh mesh);

    private protected override void Join() => Game.Current.NoteTreeChange();

    private protected override void Leave() => Game.Current.NoteTreeChange();
}
