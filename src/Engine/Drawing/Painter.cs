/*
 * Paint for graphics first lets PrepareMasks work out one clip per scope, then aims at the target
 * and sends each visible item through Add to the batch, to AddSpecial or to AddSolid. The batch
 * holds meshes back, so it is flushed before the card changes target, copies the picture or draws
 * a solid mesh. The picture's coordinates run from -1 to 1 both ways. _toPicture, _target and
 * _solid are set anew by each such Paint, and pooled images go back at its end.
 */
namespace Engine;

/// <summary>Draws lists of graphics: applies groups and masks, and leads the special cases around the plain copying of meshes.</summary>
internal sealed class Painter(GraphicsCard card, DrawOrder order)
{
    private readonly Batch _batch = new(card);
    private readonly ImagePool _images = new();
    private readonly Mesh _quad = new();
    /// <summary>
    /// Indexed by scope number. PrepareMasks refills the part in use; entries beyond the current
    /// scopes are stale.
    /// </summary>
    private Cutout[] _clips = new Cutout[16];
    private bool[] _isNeeded = new bool[16];
    private Matrix4x4 _toPicture;
    private RenderImage _target = null!;
    /// <summary>
    /// The unit whose depths the depth buffer holds. Null at the start of a Paint, so its first
    /// unit clears them.
    /// </summary>
    private DrawUnit? _solid;

    /// <param name="background">Null keeps what the target shows.</param>
    /// <param name="effect">Changes the whole picture once all is drawn.</param>
    public void Paint(ReadOnlySpan<Drawn> drawn, in Matrix4x4 toPicture, RenderImage target, Color? background, Material? effect = null)
    {
        (_toPicture, _target, _solid) = (toPicture, target, null);
        // Mask images take their size from _target and leave the card aimed at themselves, so this
        // stands after the fields are set and before the target is aimed at.
        PrepareMasks(drawn);
        card.Aim(target);
        if (background is { } color)
            card.Clear(color);
        var scopes = order.Scopes;
        foreach (ref readonly var item in drawn)
        {
            float alpha = scopes[item.Scope].Alpha;
            if (alpha > 0 && item.Graphic.Color.A > 0 && !_clips[item.Scope].IsEmpty)
                Add(item, alpha);
        }
        if (effect is not null)
            AddEffect(effect);
        // Waiting draws may still read mask images, so they must reach the card before the pool
        // gets those back.
        _batch.Flush();
        _images.ReturnAll();
    }

    /// <param name="width">In the world's units.</param>
    public void Paint(ReadOnlySpan<DebugLine> lines, in Matrix4x4 toPicture, float width)
    {
        _quad.Clear();
        foreach (ref readonly var line in lines)
            Ribbon.Add(_quad, [new RibbonPoint(line.From, width, line.Color), new RibbonPoint(line.To, width, line.Color)], Sprite.White);
        _batch.Add(_quad, new Projection(Matrix4x4.Identity, toPicture), Cutout.All, Tint.White, null);
        _batch.Flush();
    }

    private void Add(in Drawn item, float alpha)
    {
        var graphic = item.Graphic;
        var mesh = graphic.Mesh;
        if (mesh.TriangleNumbers == 0)
            return;
        var material = graphic.Material;
        // The material's colour is multiplied in here, which is why a material that only tints can
        // be passed on as null below.
        var tint = Tint.From(material is null ? graphic.DrawnColor : graphic.DrawnColor * material.Color, alpha, graphic.Additive);
        ref readonly var space = ref graphic.Space;
        if (item.Unit is { IsSolid: true } unit)
        {
            AddSolid(mesh, space, material, tint, unit);
            return;
        }
        var projection = new Projection(space, _toPicture);
        var clip = _clips[item.Scope];
        if (material is null or { OnlyTints: true })
            _batch.Add(mesh, projection, clip, tint, null);
        else
            AddSpecial(mesh, projection, clip, tint, material);
    }

    private void AddSpecial(Mesh mesh, in Projection projection, in Cutout clip, Tint tint, Material material)
    {
        var needs = card.NeedsOf(material);
        if (needs == ShaderNeeds.Nothing)
        {
            _batch.Add(mesh, projection, clip, tint, material);
            return;
        }
        var reach = ReachOf(material);
        var extent = projection.Place(mesh.Bounds).Grow(reach);
        if (clip.Misses(extent) || extent.Min.X >= extent.Max.X || extent.Min.Y >= extent.Max.Y)
            return;
        // Earlier graphics must be on the target before it is copied or the card aims elsewhere.
        _batch.Flush();
        var image = _images.Take(_target.Width, _target.Height);
        if (needs == ShaderNeeds.Behind)
        {
            card.Copy(_target, image, extent);
            _batch.Add(mesh, projection, clip, tint, material, image);
            _batch.Flush();
            return;
        }
        // The graphic alone first, then its image as one surface that has room for a rim.
        card.Aim(image);
        // The surface ends at the extent, but its shader may look one reach further, so that
        // margin is cleared too.
        card.Clear(Color.Clear, extent.Grow(reach));
        // White and unclipped, because AddImage applies tint and clip to the finished image; here
        // they would count twice.
        _batch.Add(mesh, projection, Cutout.All, Tint.White, null);
        _batch.Flush();
        card.Aim(_target);
        AddImage(image, extent, clip, tint, material);
    }

    /// <summary>How far a shader may look or paint beyond the graphic.</summary>
    private Vector2 ReachOf(Material material)
    {
        // The result is in picture units. With _outline 0.1, a smaller _Size and a target of 800
        // by 400, height is 0.2 and width 0.1, which is 40 pixels both ways. The floor of 0.05
        // gives a height of at least 0.1.
        float height = Math.Max(0.05f, Math.Max(material.GetFloat("_outline"), material.GetFloat("_Size"))) * 2;
        return new Vector2(height * _target.Height / _target.Width, height);
    }

    private void AddEffect(Material effect)
    {
        _batch.Flush();
        var image = _images.Take(_target.Width, _target.Height);
        card.Copy(_target, image, Extent.All);
        AddImage(image, Extent.All, Cutout.All, Tint.White, effect);
    }

    /// <summary>Part of an image of the target's size, back where it came from.</summary>
    private void AddImage(RenderImage image, in Extent part, in Cutout clip, Tint tint, Material material)
    {
        var size = new Vector2(image.Width, image.Height) / 2;
        _quad.Clear();
        // The first rectangle is in the image's pixels, the second in picture units. At a width of
        // 800, a Min.X of -0.5 becomes (-0.5 + 1) * 400 = 200.
        _quad.Add(image.Sprite, Rect.FromCorners((part.Min + Vector2.One) * size, (part.Max + Vector2.One) * size), Rect.FromCorners(part.Min, part.Max), Tint.White);
        _batch.Add(_quad, new Projection(Matrix4x4.Identity, Matrix4x4.Identity), clip, tint, material);
        _batch.Flush();
    }

    private void AddSolid(Mesh mesh, in Matrix4x4 space, Material? material, Tint tint, DrawUnit unit)
    {
        _batch.Flush();
        // Meshes of one unit hide each other by depth, even with flat graphics drawn between them.
        // Another unit starts with fresh depths, so it covers what came before.
        if (_solid != unit)
            card.ClearDepth();
        _solid = unit;
        card.DrawSolid(mesh, space, _toPicture, material, tint, Sunlight.Current);
    }

    /// <summary>Upright rectangles become clips; all other masks are drawn into images of their own before anything else.</summary>
    private void PrepareMasks(ReadOnlySpan<Drawn> drawn)
    {
        var scopes = order.Scopes;
        if (_clips.Length < scopes.Length)
        {
            _clips = new Cutout[scopes.Length * 2];
            _isNeeded = new bool[scopes.Length * 2];
        }
        MarkNeeded(drawn, scopes);
        _clips[0] = Cutout.All;
        // Reads the parent's finished clip, so a parent must have a lower number than its
        // children.
        for (int i = 1; i < scopes.Length; i++)
        {
            ref readonly var scope = ref scopes[i];
            var above = _clips[scope.Parent];
            // Scopes without a mask, or that nothing drawn needs, keep the parent's clip and cost
            // no image.
            _clips[i] = above;
            if (!_isNeeded[i] || above.IsEmpty)
                continue;
            if (scope.Shape is { } shape)
                _clips[i] = DrawShape(shape.Owner, above);
            else if (scope.Mask is { } mask)
                _clips[i] = Cut(mask, above);
        }
    }

    private void MarkNeeded(ReadOnlySpan<Drawn> drawn, ReadOnlySpan<DrawScope> scopes)
    {
        Array.Clear(_isNeeded, 0, scopes.Length);
        if (scopes.Length == 1)
            return;
        foreach (ref readonly var item in drawn)
        {
            // Stops at the first marked scope, since whoever marked it went on to mark its parents
            // as well.
            for (int scope = item.Scope; scope > 0 && !_isNeeded[scope]; scope = scopes[scope].Parent)
                _isNeeded[scope] = true;
        }
    }

    private Cutout Cut(Mask mask, in Cutout above)
    {
        var window = mask.Window;
        var projection = new Projection(mask.Owner.ToWorld, _toPicture);
        var extent = projection.Place(new Bounds(new Vector3(window.Min, 0), new Vector3(window.Max, 0)));
        // An upright window fills its extent exactly, so cutting the corners is enough and no
        // image is needed.
        if (projection.IsUpright)
            return above.Cut(extent.Min, extent.Max);
        _quad.Clear();
        _quad.Add(window, Tint.White);
        var image = OpenShape(extent);
        // The new image replaces the outer one in the returned clip. Drawing it through the outer
        // clip carries the outer mask's shape over into it.
        _batch.Add(_quad, projection, above, Tint.White, null);
        _batch.Flush();
        return above.Cut(extent.Min, extent.Max) with { Shape = image };
    }

    private Cutout DrawShape(SceneObject owner, in Cutout above)
    {
        // Starts with crossed corners that each graphic widens. Without a drawable graphic they
        // stay crossed and leave no area.
        var (min, max) = (new Vector2(1), new Vector2(-1));
        var components = owner.Components;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is not Graphic { IsRunning: true } graphic || graphic.Mesh.TriangleNumbers == 0)
                continue;
            var extent = new Projection(graphic.Space, _toPicture).Place(graphic.Mesh.Bounds);
            (min, max) = (Vector2.Min(min, extent.Min), Vector2.Max(max, extent.Max));
        }
        var shaped = above.Cut(min, max);
        if (shaped.IsEmpty)
            return shaped;
        var image = OpenShape(new Extent(shaped.Min, shaped.Max));
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is Graphic { IsRunning: true } graphic)
                _batch.Add(graphic.Mesh, new Projection(graphic.Space, _toPicture), above, Tint.From(graphic.DrawnColor), null);
        }
        _batch.Flush();
        return shaped with { Shape = image };
    }

    /// <summary>
    /// Leaves the card aimed at the image. The caller must draw and flush before the next image is
    /// opened.
    /// </summary>
    private RenderImage OpenShape(in Extent extent)
    {
        var image = _images.Take(_target.Width, _target.Height);
        card.Aim(image);
        card.Clear(Color.Clear, extent);
        return image;
    }
}
