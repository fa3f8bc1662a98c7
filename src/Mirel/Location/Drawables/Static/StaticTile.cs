namespace Mirel.Location.Drawables;

/// <summary>One picture of a state: its record and what shows it, kept together so that both turn when the object does.</summary>
internal sealed class StaticTile
{
    /// <summary>Later pictures of a state lie nearer.</summary>
    private const float DELTA_BETWEEN_RENDERERS = -0.01f;

    private readonly TokenDrawableTile _token;
    private readonly TilePicture _picture;
    private readonly float _depth;

    private StaticTile(TokenDrawableTile token, TilePicture picture, int number, SceneObject parent, PicturePose? pose)
    {
        (_token, _picture, _depth) = (token, picture, number * DELTA_BETWEEN_RENDERERS);
        var owner = new SceneObject(token.Tile!, parent) { Layer = parent.Layer };
        Renderer = pose is null && LozengeMesh.Fits(picture.Source.Size) ? owner.Add<MeshRenderer>()
            : token.IsLight ? owner.Add<ShineRenderer>()
            : owner.Add<PosedPicture>();
        switch (Renderer)
        {
            case MeshRenderer:
                Renderer.Material = LocationLight.Floor;
                break;
            case ShineRenderer shine:
                shine.Sprite = picture.Sprite;
                break;
            case PosedPicture sprite:
                (sprite.Sprite, sprite.Pose) = (picture.Sprite, pose);
                sprite.Material = token.IsBright || !IsBody ? null : LocationLight.Things;
                break;
        }
    }

    public Graphic Renderer { get; }

    /// <summary>Around what the picture shows, from the renderer's place.</summary>
    public Vector2[][] Outlines => _picture.Outlines;

    public bool IsOutline => _token.IsOutline;

    public bool IsGlow => _token.IsGlow;

    /// <summary>Rims, glows and lights lie around an object; its body is the rest.</summary>
    public bool IsBody => !IsOutline && !IsGlow && !_token.IsLight;

    /// <summary>From the object's place.</summary>
    public Rect Bounds
    {
        get
        {
            var place = Renderer.Owner.LocalPosition;
            return Rect.Around(new Vector2(place.X, place.Y), _picture.Source.Size);
        }
    }

    /// <param name="number">Of the tile in its state.</param>
    /// <param name="pose">Null for floors, which lie still.</param>
    /// <returns>Null when the picture is missing.</returns>
    public static StaticTile? Create(TokenDrawableTile token, int number, SceneObject parent, PicturePose? pose) =>
        TilePicture.Find(token.Tile) is { } picture ? new StaticTile(token, picture, number, parent, pose) : null;

    /// <summary>Puts the picture where it belongs on an object that is mirrored or not.</summary>
    public void Place(bool flip)
    {
        var (source, size) = (_picture.Source, _picture.Size);
        var middle = source.Center;
        float x = _token.X + (_token.Fx ? size.X - middle.X : middle.X);
        float y = _token.Y + (_token.Fy ? size.Y - middle.Y : middle.Y);
        Renderer.Owner.LocalPosition = new Vector3(flip ? -x : x, -y, _depth);
        if (Renderer is MeshRenderer floor)
            floor.Shape = LozengeMesh.Get(_picture.Sprite, flip != _token.Fx, _token.Fy);
        else
            Renderer.Owner.LocalAngles = new Vector3(_token.Fy ? 180 : 0, flip != _token.Fx ? 180 : 0, 0);
    }
}
