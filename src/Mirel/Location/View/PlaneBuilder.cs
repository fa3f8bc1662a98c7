/*
 * Builds a rectangular mesh and hands it to the object's MeshRenderer, on request with a
 * BoxCollider of the same size. BuildPlane runs by itself at the start if CreateOnStart is set;
 * otherwise the user sets the sizes and calls it, as LocationFloorCamera does before it renders.
 * GetAnchorOffset moves the mesh so that the chosen anchor lies at the object's origin.
 */
namespace Mirel.Location;

/// <summary>Gives the mesh renderer beside it a flat rectangle, of as many parts as one wants.</summary>
public sealed class PlaneBuilder : Component
{
    public enum Orientation
    {
        Horizontal = 0,

        /// <summary>Faces the viewer.</summary>
        Vertical = 1,
    }

    /// <summary>Which point of the rectangle lies at the object's place.</summary>
    public enum AnchorPoint
    {
        TopLeft = 0,
        TopHalf = 1,
        TopRight = 2,
        RightHalf = 3,
        BottomRight = 4,
        BottomHalf = 5,
        BottomLeft = 6,
        LeftHalf = 7,
        Center = 8,
    }

    private Vector2 _builtSize;

    /// <summary>
    /// At least 1, like LengthSegments: with 0, ResizeMesh divides 0 by 0 and adds no triangles.
    /// </summary>
    [Authored]
    public int WidthSegments { get; set; } = 1;

    [Authored]
    public int LengthSegments { get; set; } = 1;

    [Authored]
    public float Width { get; set; } = 1;

    [Authored]
    public float Length { get; set; } = 1;

    [Authored]
    public Orientation Facing { get; set; }

    [Authored]
    public AnchorPoint Anchor { get; set; } = AnchorPoint.Center;

    [Authored]
    public bool AddCollider { get; set; }

    [Authored]
    public bool CreateOnStart { get; set; } = true;

    /// <summary>Only another size makes it build again.</summary>
    public void BuildPlane()
    {
        var size = new Vector2(Width, Length);
        // A change of segments, Facing, Anchor or AddCollider alone builds nothing, so set them
        // before the first build. _builtSize starts at zero, so a plane of 0 by 0 stays without a
        // mesh.
        if (size == _builtSize)
            return;
        _builtSize = size;
        Owner.GetOrAdd<MeshRenderer>().Shape = ResizeMesh(size);
        if (!AddCollider)
            return;
        var box = Owner.GetOrAdd<BoxCollider>();
        (box.Size, box.Offset) = (size, -GetAnchorOffset(size));
    }

    protected override void OnStart()
    {
        if (CreateOnStart)
            BuildPlane();
    }

    private Mesh ResizeMesh(Vector2 size)
    {
        var mesh = new Mesh();
        // Width 4 and Length 2 at TopLeft: the offset is (-2, 1) and the corner (0, -2), so the
        // rectangle spans 0 to 4 and -2 to 0.
        var corner = -size / 2 - GetAnchorOffset(size);
        for (int row = 0; row <= LengthSegments; row++)
        {
            for (int column = 0; column <= WidthSegments; column++)
            {
                var part = new Vector2((float)column / WidthSegments, (float)row / LengthSegments);
                var place = corner + part * size;
                mesh.Add(Facing == Orientation.Vertical ? new Vector3(place, 0) : new Vector3(place.X, 0, place.Y), part, Color.White);
            }
        }
        for (int row = 0; row < LengthSegments; row++)
        {
            for (int column = 0; column < WidthSegments; column++)
            {
                // Vertices lie row after row, WidthSegments + 1 in each. With 2 segments across,
                // row 0 and column 1 give low 1 and high 4, hence the triangles 1-4-2 and 4-5-2.
                int low = row * (WidthSegments + 1) + column;
                int high = low + WidthSegments + 1;
                mesh.AddTriangle(low, high, low + 1);
                mesh.AddTriangle(high, high + 1, low + 1);
            }
        }
        return mesh;
    }

    private Vector2 GetAnchorOffset(Vector2 size) => size / 2 * Anchor switch
    {
        AnchorPoint.TopLeft => new Vector2(-1, 1),
        AnchorPoint.TopHalf => new Vector2(0, 1),
        AnchorPoint.TopRight => new Vector2(1, 1),
        AnchorPoint.RightHalf => new Vector2(1, 0),
        AnchorPoint.BottomRight => new Vector2(1, -1),
        AnchorPoint.BottomHalf => new Vector2(0, -1),
        AnchorPoint.BottomLeft => new Vector2(-1, -1),
        AnchorPoint.LeftHalf => new Vector2(-1, 0),
        _ => Vector2.Zero,
    };
}
