namespace Mirel.Location;

/// <summary>
/// Can draw the floor into a picture of its own, which then stands behind the objects and is made anew only when the view
/// or the floor changes. Worth it where drawing many tiles costs more than one large picture.
/// </summary>
public sealed class LocationFloorCamera : RootObject
{
    private const string Objects = "Default";
    private const string Floor = "Floor";
    private const string TopFloor = "TopFloor";

    [Authored] private bool _useFloorPrerendering;

    private Camera _renderCam = null!;
    [AlwaysAlive]
    private PlaneBuilder? _planeBuilder;

    [AlwaysAlive]
    private RenderImage? _currRenderTexture;

    private bool _isDirty;

    /// <summary>Shows the floor's picture.</summary>
    public SceneObject? FloorObject => _planeBuilder?.Owner;

    /// <summary>The floor comes to the screen as one picture.</summary>
    public bool IsPrerendering
    {
        get => _useFloorPrerendering;
        set
        {
            _useFloorPrerendering = value;
            CreateView();
        }
    }

    public void CreateView()
    {
        CameraController.Instance?.SetCullingLayers(_useFloorPrerendering ? [Objects] : [Objects, Floor, TopFloor]);
        _planeBuilder?.Owner.Active = _useFloorPrerendering;
        if (!_useFloorPrerendering || _planeBuilder is not null)
            return;
        _renderCam = Owner.GetOrAdd<Camera>();
        _renderCam.Enabled = false;
        _renderCam.LayerMask = Layers.Mask(Floor, TopFloor);
        _planeBuilder = new SceneObject("FloorPlane", Owner.Parent).Add<PlaneBuilder>();
        (_planeBuilder.Facing, _planeBuilder.CreateOnStart) = (PlaneBuilder.Orientation.Vertical, false);
        CreateImage();
        Screen.Changed += CreateImage;
    }

    /// <param name="orthoSize">Half the visible height; 0 keeps it.</param>
    public void Render(Vector3 position, float orthoSize)
    {
        if (_planeBuilder is null)
            return;
        Owner.Position = position;
        _planeBuilder.Owner.Position = position with { Z = ObjectsZSorter.FLOOR_PLANE_Z };
        if (orthoSize > 0)
            _renderCam.HalfHeight = orthoSize;
        _isDirty = true;
    }

    public void SetDirty() => _isDirty = true;

    /// <summary>Once a frame at most, before the main camera draws.</summary>
    protected override void OnLateFrame()
    {
        if (!_isDirty || _planeBuilder is null)
            return;
        _isDirty = false;
        (_planeBuilder.Width, _planeBuilder.Length) = (_renderCam.View.Size.X, _renderCam.View.Size.Y);
        _planeBuilder.BuildPlane();
        _renderCam.Render();
    }

    protected override void OnDestroyed() => Screen.Changed -= CreateImage;

    private void CreateImage()
    {
        _currRenderTexture?.Destroy();
        _renderCam.Target = _currRenderTexture = new RenderImage(Screen.Width, Screen.Height);
        _planeBuilder!.Owner.GetOrAdd<MeshRenderer>().Texture = _currRenderTexture;
        _isDirty = true;
    }
}
