namespace Engine;

/// <summary>
/// Draws the interface below it in the order of the tree. Every canvas on the screen has the same units: 960 × 640 of them
/// always fit, whatever the window. Bound to the interface's camera its origin is the screen's centre and its units are
/// those of the world; without a camera it lies over everything. One in the world has the size its rectangle says.
/// </summary>
[Requires(typeof(Area))]
public class Canvas : DrawUnit, IRealTimeArea
{
    private int _treeVersion = -1;
    private (Vector2, Vector3, float) _frame;
    [AlwaysAlive]
    private Canvas? _root;
    [AlwaysAlive]
    private Raycaster? _raycaster;

    /// <summary>Shows it, and turns touches into its units. A nested canvas has its root's.</summary>
    [Authored]
    [AlwaysAlive]
    public Camera? Camera
    {
        get => Root == this ? field.Alive() : Root.Camera;
        set
        {
            field = value;
            Refit();
            Game.Current.NoteTreeChange();
        }
    }

    /// <summary>Stands in the world like any object there.</summary>
    [Authored]
    public bool InWorld
    {
        get;
        set
        {
            field = value;
            Refit();
        }
    }

    /// <summary>A nested canvas takes its own place by layer and order, not that in the tree.</summary>
    [Authored]
    public bool HasOwnOrder { get; set; }

    /// <summary>So many units always fit on the screen.</summary>
    [Authored]
    public Vector2 Reference
    {
        get;
        set
        {
            field = value;
            Refit();
        }
    } = InterfaceCamera.Reference;

    /// <summary>Pixels of the screen for each unit.</summary>
    public float PixelsPerUnit => Root.InWorld
        ? Screen.Height / (2 * (Root.Camera ?? Camera.Main)?.HalfHeight ?? Screen.Height)
        : InterfaceCamera.PixelsPerUnit(Root.Reference);

    [AlwaysAlive]
    public Canvas Root
    {
        get
        {
            LookUp();
            return _root!;
        }
    }

    public bool IsRoot => Root == this;

    /// <summary>Who finds out what is touched on it; null for the plain way.</summary>
    [AlwaysAlive]
    public Raycaster? Raycaster
    {
        get
        {
            LookUp();
            return _raycaster;
        }
    }

    /// <summary>The screen decides on its rectangle.</summary>
    internal bool FillsScreen => !InWorld && IsRoot;

    /// <summary>Null for a canvas that lies over all cameras.</summary>
    public Camera? TouchCamera => Root.InWorld ? Camera ?? Camera.Main : Camera;

    /// <summary>Size in units, place and scale of a canvas that fills the screen.</summary>
    internal (Vector2 Size, Vector3 Place, float Scale) Frame
    {
        get
        {
            float pixels = InterfaceCamera.PixelsPerUnit(Reference);
            var size = Screen.Size / pixels;
            if (Camera is not { } camera)
                return (size, new Vector3(Screen.Size / 2, 0), pixels);
            var place = camera.Owner.Position;
            return (size, new Vector3(place.X, place.Y, Owner.Area!.Depth), camera.HalfHeight * 2 / size.Y);
        }
    }

    protected internal override bool FollowsTree => true;

    protected internal override bool StandsAlone => HasOwnOrder && !IsRoot;

    protected internal override bool HidesWhenDisabled => true;

    protected internal override Camera? DrawnBy => Root.InWorld ? null : Camera;

    protected internal override bool IsOverlay => !Root.InWorld && Camera is null;

    /// <summary>The nearest canvas around an object.</summary>
    public static Canvas? Around(SceneObject? sceneObject) => sceneObject?.GetInParents<Canvas>();

    /// <summary>The camera may have moved or zoomed.</summary>
    internal void FollowCamera()
    {
        if (!FillsScreen || _frame == Frame)
            return;
        _frame = Frame;
        Refit();
    }

    internal void Refit() => Owner.Area?.MarkStale();

    private protected override void OnAttached()
    {
        Owner.Area?.Canvas = this;
    }

    private protected override void Join()
    {
        base.Join();
        Owner.Area!.Canvas = this;
        Refit();
        Game.Current.Layout.Add(this);
    }

    private protected override void Leave()
    {
        base.Leave();
        Game.Current.Layout.Remove(this);
    }

    private void LookUp()
    {
        if (_treeVersion == Game.Current.TreeVersion && _root is not null)
            return;
        _treeVersion = Game.Current.TreeVersion;
        (_root, _raycaster) = (this, Owner.GetInParents<Raycaster>());
        for (var above = Owner.Parent; above is not null; above = above.Parent)
            _root = above.Get<Canvas>() ?? _root;
    }
}
