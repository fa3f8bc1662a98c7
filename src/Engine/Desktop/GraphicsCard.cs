/*
 * Draws batches of textured triangles and keeps track of the OpenGL state they need. A frame
 * starts with BeginFrame, then Aim chooses an image, and Clear and Draw work on it. Draw picks a
 * shader by material and parts, binds the textures and appends corners and triangles to two
 * streaming buffers. Between calls the vertex array, the corner buffer and texture unit 0 stay
 * bound. Program, blending and clipping change through Use, SetGlow and SetClipping, which skip
 * what is already set.
 */
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Draws triangles with OpenGL. Together with its other parts this is the only place that calls it.</summary>
internal sealed unsafe partial class GraphicsCard
{
    private readonly GL _gl;
    private readonly ShaderShelf _shaders;
    /// <summary>
    /// This and the two flags below mirror the card's state. A change made past Use, SetGlow or
    /// SetClipping would make them wrong, and later calls would be skipped by mistake.
    /// </summary>
    private Shader? _shader;
    private bool _isClipping;
    private bool _isGlowing;
    private readonly uint _corners;
    private readonly uint _cornerBuffer;
    /// <summary>
    /// Sizes and ends are in bytes. All start at 0, so the first Append allocates.
    /// </summary>
    private nuint _cornerRoom;
    private nuint _triangleRoom;
    private nuint _cornerEnd;
    private nuint _triangleEnd;

    public GraphicsCard(GL gl)
    {
        _gl = gl;
        _shaders = new ShaderShelf(gl);
        // Bound first, because it records the index buffer and attributes that follow. The index
        // buffer is later reached only through it.
        gl.BindVertexArray(_corners = gl.GenVertexArray());
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, _cornerBuffer = gl.GenBuffer());
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, gl.GenBuffer());
        uint size = (uint)sizeof(Corner);
        // The offsets must match the fields of Corner. The four bytes at 16 arrive as 0 to 1, the
        // two shorts at 20 as whole numbers from 0 to 65535.
        gl.VertexAttribPointer(0, 2, VertexAttribPointerType.Float, false, size, (void*)0);
        gl.VertexAttribPointer(1, 2, VertexAttribPointerType.Float, false, size, (void*)8);
        gl.VertexAttribPointer(2, 4, VertexAttribPointerType.UnsignedByte, true, size, (void*)16);
        gl.VertexAttribPointer(3, 2, VertexAttribPointerType.UnsignedShort, false, size, (void*)20);
        gl.VertexAttribPointer(4, 2, VertexAttribPointerType.Float, false, size, (void*)24);
        for (uint i = 0; i < 5; i++)
            gl.EnableVertexAttribArray(i);
        gl.Enable(EnableCap.Blend);
        // Colours are expected premultiplied by their alpha, hence One for the source.
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        // Rows of pixels lie close together, without padding to four bytes.
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        gl.PixelStore(PixelStoreParameter.PackAlignment, 1);
        Window = new RenderImage(Engine.Screen.Width, Engine.Screen.Height);
        Screen = new RenderImage(Engine.Screen.Width, Engine.Screen.Height);
    }

    /// <summary>The window's own picture. It can be drawn into and copied from, but graphics cannot show it.</summary>
    public RenderImage Window { get; private set; }

    /// <summary>An image of the window's size, for frames that are read again.</summary>
    public RenderImage Screen { get; private set; }

    /// <summary>Half the size of the image drawn into, in pixels.</summary>
    public Vector2 HalfSize { get; private set; }

    public void BeginFrame()
    {
        TakeExpected();
        if (Screen.Width == Engine.Screen.Width && Screen.Height == Engine.Screen.Height)
            return;
        // Only Screen owns objects in the card; Window has neither texture nor framebuffer. Both
        // are replaced, so references to the old ones must not be kept beyond this call.
        Free(Screen);
        Window = new RenderImage(Engine.Screen.Width, Engine.Screen.Height);
        Screen = new RenderImage(Engine.Screen.Width, Engine.Screen.Height);
    }

    public void Clear(Color color)
    {
        // Premultiplied like all colours here: white with alpha 0.5 is stored as 0.5 in all four
        // channels.
        _gl.ClearColor(color.R * color.A, color.G * color.A, color.B * color.A, color.A);
        _gl.Clear(ClearBufferMask.ColorBufferBit);
    }

    /// <summary>Only a part of the picture, with a margin for smooth reading.</summary>
    public void Clear(Color color, in Extent part)
    {
        var (left, bottom, right, top) = ToPixels(part);
        _gl.Enable(EnableCap.ScissorTest);
        _gl.Scissor(left, bottom, (uint)(right - left), (uint)(top - bottom));
        Clear(color);
        // Left on, it would also cut later draws and copies between images.
        _gl.Disable(EnableCap.ScissorTest);
    }

    public ShaderNeeds NeedsOf(Material material) => _shaders.NeedsOf(material.Shader);

    public void ReleaseCompiler() => _shaders.ReleaseCompiler();

    /// <param name="clips">The rectangles that corners refer to; the first is never asked for.</param>
    public void Draw(in Surface surface, ReadOnlySpan<Corner> corners, ReadOnlySpan<uint> triangles, ReadOnlySpan<Vector4> clips, ShaderParts parts)
    {
        // Tested before Bind, which would otherwise upload the texture again.
        if (surface.Texture.IsDestroyed)
            return;
        // The shader for shapes always cuts by rectangles, too, and needs at least the first.
        bool isClipped = clips.Length > 1 || surface.Shape.IsAlive();
        if (isClipped)
            parts |= ShaderParts.Clips;
        if (surface.Shape.IsAlive())
            parts |= ShaderParts.Shape;
        if (surface.Material is { } special && _shaders.Shines(special.Shader))
            parts |= ShaderParts.Glow;
        var shader = _shaders.Find(surface.Material?.Shader ?? "", parts);
        // Must precede the settings below, as OpenGL writes uniforms into the program in use.
        Use(shader);
        // Set before the texture is bound, because Open passes a changed wrap to the card. It
        // stays with the texture for later draws.
        if (surface.Material?.Wrap is { } wrap)
            surface.Texture.Wrap = wrap;
        shader.Set("textureMove", surface.Material is { } material
            ? new Vector4(material.TextureOffset, material.TextureScale.X, material.TextureScale.Y)
            : new Vector4(0, 0, 1, 1));
        // One pixel as a share of the image: a width of 800 has a half size of 400 and gives
        // 0.00125.
        shader.Set("pixelSize", new Vector4(0.5f / HalfSize.X, 0.5f / HalfSize.Y, 0, 0));
        if (surface.Material is not null)
            shader.SetAll(surface.Material.Values);
        SetGlow((parts & ShaderParts.Glow) != 0);
        SetClipping(isClipped);
        // Shader.Set leaves arrays out, so the rectangles are sent directly.
        if (isClipped)
            _gl.Uniform4(shader.Place("clips"), MemoryMarshal.Cast<Vector4, float>(clips));
        Bind(surface.Behind, 2);
        Bind(surface.Shape, 1);
        Bind(surface.Texture);
        nuint cornerStart = Append(BufferTargetARB.ArrayBuffer, MemoryMarshal.AsBytes(corners), ref _cornerRoom, ref _cornerEnd, (nuint)sizeof(Corner));
        nuint triangleStart = Append(BufferTargetARB.ElementArrayBuffer, MemoryMarshal.AsBytes(triangles), ref _triangleRoom, ref _triangleEnd, sizeof(uint));
        // Triangles count from this call's own first corner, so the corners appended earlier are
        // added as a base: behind 100 others it is 100. The triangles' start stays a byte offset.
        _gl.DrawElementsBaseVertex(PrimitiveType.Triangles, (uint)triangles.Length, DrawElementsType.UnsignedInt, (void*)triangleStart, (int)(cornerStart / (nuint)sizeof(Corner)));
    }

    private (int Left, int Bottom, int Right, int Top) ToPixels(in Extent part)
    {
        // Turns -1 to 1 into pixels, widened by two and kept inside the image. With a half size of
        // 400 by 300, a part from -0.5 to 0.5 gives left 198, bottom 148, right 602 and top 452.
        // The upper end is never below the lower, so a part outside the image comes out empty and
        // not negative.
        var size = HalfSize * 2;
        var min = Vector2.Max((part.Min + Vector2.One) * HalfSize - new Vector2(2), Vector2.Zero);
        var max = Vector2.Max(Vector2.Min((part.Max + Vector2.One) * HalfSize + new Vector2(2), size), min);
        return ((int)min.X, (int)min.Y, (int)MathF.Ceiling(max.X), (int)MathF.Ceiling(max.Y));
    }

    private void Use(Shader shader)
    {
        if (_shader == shader)
            return;
        shader.Use();
        _shader = shader;
    }

    private void SetGlow(bool on)
    {
        if (on == _isGlowing)
            return;
        _isGlowing = on;
        // With glow, the shader's second output says for each channel how much of the background
        // is taken away; otherwise alpha says it for all.
        _gl.BlendFunc(BlendingFactor.One, on ? BlendingFactor.OneMinusSrc1Color : BlendingFactor.OneMinusSrcAlpha);
    }

    private void SetClipping(bool on)
    {
        if (on == _isClipping)
            return;
        _isClipping = on;
        for (int i = 0; i < 4; i++)
        {
            if (on)
                _gl.Enable(EnableCap.ClipDistance0 + i);
            else
                _gl.Disable(EnableCap.ClipDistance0 + i);
        }
    }

    /// <summary>Copies behind what earlier calls still read; a full buffer is exchanged for a fresh one.</summary>
    private nuint Append(BufferTargetARB buffer, ReadOnlySpan<byte> data, ref nuint room, ref nuint end, nuint step)
    {
        nuint length = (nuint)data.Length;
        if (end + length > room)
        {
            // Room never shrinks and holds at least 32768 corners or indices. New storage leaves
            // the old to draws still reading it, so writing can start at 0 again.
            room = Math.Max(Math.Max(length, room), step << 15);
            _gl.BufferData(buffer, room, null, BufferUsageARB.StreamDraw);
            end = 0;
        }
        // Unsynchronized, so the driver doesn't wait. That holds only because the range lies
        // behind everything written since the storage was made.
        void* target = _gl.MapBufferRange(buffer, (nint)end, length,
            MapBufferAccessMask.WriteBit | MapBufferAccessMask.InvalidateRangeBit | MapBufferAccessMask.UnsynchronizedBit);
        data.CopyTo(new Span<byte>(target, data.Length));
        _gl.UnmapBuffer(buffer);
        nuint start = end;
        end += length;
        return start;
    }
}
