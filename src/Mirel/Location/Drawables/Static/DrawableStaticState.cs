using System.Globalization;

namespace Mirel.Location.Drawables;

/// <summary>The pictures of one state, which come and go together.</summary>
internal sealed class DrawableStaticState
{
    private const float AlphaSpeed = 6;

    private static readonly Color Hidden = Color.White with { A = 0 };

    private readonly StaticTile[] _tiles;
    private readonly ColorTransition _colorTransition;

    public DrawableStaticState(TokenDrawableState token, int index, SceneObject drawable, PicturePose? pose, float fadeSeconds)
    {
        Index = index;
        MainObject = new SceneObject(token.Id ?? index.ToString(CultureInfo.InvariantCulture), drawable) { Layer = drawable.Layer, Active = false };
        _tiles = [.. token.FrameList.Select((tile, number) => StaticTile.Create(tile, number, MainObject, pose)).OfType<StaticTile>()];
        GlowRenderer = Array.FindLast(_tiles, static tile => tile.IsGlow)?.Renderer;
        OutlineRenderer = Array.Find(_tiles, static tile => tile.IsOutline)?.Renderer;
        _colorTransition = new ColorTransition(Hidden, fadeSeconds, AlphaSpeed);
        foreach (var tile in _tiles)
            tile.Renderer.Color = Hidden;
    }

    public SceneObject MainObject { get; }

    /// <summary>Its place among the states of the record.</summary>
    public int Index { get; }

    [AlwaysAlive]
    public Graphic? GlowRenderer { get; }

    [AlwaysAlive]
    public Graphic? OutlineRenderer { get; }

    public bool IsFading => !_colorTransition.IsFinished;

    /// <summary>What its pictures cover, from the object's place; empty without any.</summary>
    public Bounds Measure()
    {
        var bounds = Bounds.None;
        foreach (var tile in _tiles)
        {
            if (tile.IsBody)
                bounds = bounds.Join(new Bounds(new(tile.Bounds.Min, 0), new(tile.Bounds.Max, 0)));
        }
        return bounds;
    }

    public void Place(bool flip)
    {
        foreach (var tile in _tiles)
            tile.Place(flip);
    }

    /// <returns>The seconds until the state shows, or has gone.</returns>
    public float Activate(bool active, float alpha, float fadeSeconds, bool instant)
    {
        _colorTransition.SetTimeout(fadeSeconds);
        SetCollidersState(active);
        return active
            ? SetColor(Color.White with { A = alpha }, withDelay: false, instant)
            : SetColor(Hidden, withDelay: true, instant);
    }

    /// <summary>Fades the shown state to an alpha, at once without a duration.</summary>
    public void TransitAlpha(float alpha, float duration)
    {
        _colorTransition.SetTimeout(duration);
        SetColor(Color.White with { A = alpha }, withDelay: false, instant: duration <= 0);
    }

    public void UpdateColorTransition()
    {
        if (_colorTransition.Update())
            ApplyColor();
    }

    /// <summary>Every picture can be tapped where it shows something.</summary>
    public void GenerateCollider(bool isShown)
    {
        foreach (var tile in _tiles)
        {
            if (!tile.IsBody || tile.Outlines.Length == 0 || tile.Renderer.Get<PolygonCollider>() is not null)
                continue;
            var collider = tile.Renderer.Owner.Add<PolygonCollider>();
            collider.Outlines = tile.Outlines;
            if (collider.Outlines.Count > 1)
                ColliderBuilder.RoundCollider(collider);
            collider.Enabled = isShown;
        }
    }

    private void SetCollidersState(bool isEnabled)
    {
        foreach (var tile in _tiles)
        {
            tile.Renderer.Get<PolygonCollider>()?.Enabled = isEnabled;
        }
    }

    private float SetColor(Color color, bool withDelay, bool instant)
    {
        float seconds = _colorTransition.LerpToColorDurable(color, withDelay, instant);
        ApplyColor();
        return seconds;
    }

    /// <summary>Rims and glows have an alpha of their own.</summary>
    private void ApplyColor()
    {
        var color = _colorTransition.Current;
        foreach (var tile in _tiles)
        {
            if (!tile.IsOutline && !tile.IsGlow)
                tile.Renderer.Color = color;
        }
        MainObject.Active = color.A > 0;
    }
}
