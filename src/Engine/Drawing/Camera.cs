namespace Engine;

/// <summary>Shows a part of the world on the screen or in an image, without perspective. Several draw one after another, by <see cref="Order"/>.</summary>
public sealed class Camera : Component
{
    public const string MainTag = "MainCamera";

    /// <summary>Half the visible height in units; the width follows the screen.</summary>
    [Authored]
    public float HalfHeight { get; set; } = 320;

    [Authored]
    public int Order
    {
        get;
        set
        {
            field = value;
            if (IsRunning)
                Game.Current.Drawing.Place(this);
        }
    }

    /// <summary>Names of the object layers it sees; empty for all.</summary>
    [Authored]
    public List<string> Sees
    {
        get => LayerMask == uint.MaxValue
            ? []
            : [.. Enumerable.Range(0, Layers.Most).Where(layer => (LayerMask >> layer & 1) != 0 && Layers.IsNamed(layer)).Select(Layers.NameOf)];
        set => LayerMask = value.Count == 0 ? uint.MaxValue : Layers.Mask([.. value]);
    }

    public uint LayerMask { get; set; } = uint.MaxValue;

    /// <summary>Fills the picture first; null keeps what earlier cameras drew.</summary>
    [Authored]
    public Color? Background { get; set; }

    /// <summary>Changes the whole picture once the camera has drawn; null for none.</summary>
    [Authored]
    public Material? Effect { get; set; }

    /// <summary>Draws here in place of the screen.</summary>
    [AlwaysAlive]
    public RenderImage? Target { get => field.Alive(); set; }

    internal bool DrawsOnScreen => Target is null;

    /// <summary>The running camera on an object tagged <see cref="MainTag"/>.</summary>
    public static Camera? Main
    {
        get
        {
            foreach (var camera in Game.Current.Drawing.RunningCameras)
            {
                if (camera.Owner.Tag == MainTag)
                    return camera;
            }
            return null;
        }
    }

    public Vector2 PixelSize => Target is null ? Screen.Size : new Vector2(Target.Width, Target.Height);

    public float Aspect => PixelSize.X / PixelSize.Y;

    /// <summary>The part of the world that shows, for a camera that isn't turned.</summary>
    public Rect View
    {
        get
        {
            var center = Owner.Position;
            return Rect.Around(new Vector2(center.X, center.Y), new Vector2(HalfHeight * Aspect, HalfHeight) * 2);
        }
    }

    /// <summary>From the world to −1 … 1 across the picture; z becomes the distance before the camera.</summary>
    public Matrix4x4 ToPicture
    {
        get
        {
            var turn = Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(Owner.Rotation));
            return Matrix4x4.CreateTranslation(-Owner.Position) * turn * Matrix4x4.CreateScale(1 / (HalfHeight * Aspect), 1 / HalfHeight, 1);
        }
    }

    /// <summary>Pixels from the lower left; z is the distance before the camera.</summary>
    public Vector3 WorldToScreen(Vector3 point) => WorldToViewport(point) * new Vector3(PixelSize, 1);

    public Vector3 ScreenToWorld(Vector3 point) => ViewportToWorld(point / new Vector3(PixelSize, 1));

    public Vector3 ScreenToWorld(Vector2 point) => ScreenToWorld(new Vector3(point, 0));

    /// <summary>0 to 1 from the lower left; z is the distance before the camera.</summary>
    public Vector3 WorldToViewport(Vector3 point)
    {
        var picture = Vector3.Transform(point, ToPicture);
        return new Vector3((picture.X + 1) / 2, (picture.Y + 1) / 2, picture.Z);
    }

    public Vector3 ViewportToWorld(Vector3 point)
    {
        var seen = new Vector3((point.X * 2 - 1) * HalfHeight * Aspect, (point.Y * 2 - 1) * HalfHeight, point.Z);
        return Vector3.Transform(seen, Owner.Rotation) + Owner.Position;
    }

    /// <summary>Draws once, now, into <see cref="Target"/>; works for disabled cameras. Without a window nothing happens.</summary>
    public void Render() => Game.Current.Drawing.Render(this);

    private protected override void Join() => Game.Current.Drawing.Place(this);

    private protected override void Leave() => Game.Current.Drawing.Remove(this);
}
