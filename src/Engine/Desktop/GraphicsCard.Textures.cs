/*
 * Brings textures into the card and manages the images that are drawn into. Expect starts the
 * reading and queues a texture; TakeExpected, called at the start of a frame, then does one step
 * of the queue. Bind uploads at once whatever is still lacking when a texture is needed for
 * drawing. Both go through Open, which makes the card's texture, and UploadNextLayer. Aim chooses
 * the image for later drawing, and Copy, Show and Read move finished pixels.
 */
using Silk.NET.OpenGL;

namespace Engine;

internal sealed unsafe partial class GraphicsCard
{
    /// <summary>Drivers keep a copy of what they are given at once.</summary>
    private const int StripHeight = 128;

    /// <summary>
    /// An entry with an action is a mark in the queue, and its texture is a mere filler. As the
    /// queue keeps its order, the action's turn comes after the textures queued before it.
    /// </summary>
    private readonly Queue<(Texture Texture, Action? Then)> _expected = [];
    private RenderImage? _aim;

    /// <summary>Has a texture read on other threads and takes it over in the next frames, one layer in each, so that no frame has to wait.</summary>
    public void Expect(Texture texture)
    {
        // A texture may still be queued twice; TakeExpected drops the second entry once the first
        // has been uploaded.
        if (Has(texture))
            return;
        texture.Read();
        _expected.Enqueue((texture, null));
    }

    /// <summary>Comes once the card has all textures that it expects now, and never inside a frame's drawing.</summary>
    public void WhenExpectedAreTaken(Action action)
    {
        // With nothing to wait for, the action runs at once, inside this call.
        if (_expected.Count == 0)
            action();
        else
            _expected.Enqueue((Texture.White, action));
    }

    /// <summary>Draws into an image from now on.</summary>
    public void Aim(RenderImage image)
    {
        // Has to come before the test for a framebuffer: Open sets that to 0 when the image comes
        // from another card.
        if (image != Window)
            Bind(image);
        if (image != Window && image.Framebuffer == 0)
        {
            image.Framebuffer = _gl.GenFramebuffer();
            _gl.BindFramebuffer(FramebufferTarget.Framebuffer, image.Framebuffer);
            _gl.FramebufferTextureLayer(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, image.Handle, 0, 0);
        }
        // Sets the target for both reading and drawing. The window's 0 stands for the window
        // itself.
        _gl.BindFramebuffer(FramebufferTarget.Framebuffer, image.Framebuffer);
        _aim = image;
        _gl.Viewport(0, 0, (uint)image.Width, (uint)image.Height);
        // Draw and ToPixels reckon with this size, so it must change together with the viewport.
        HalfSize = new Vector2(image.Width, image.Height) / 2;
    }

    /// <summary>A part, between images of one size. Drawing goes on where it was.</summary>
    public void Copy(RenderImage from, RenderImage to, in Extent part)
    {
        // Makes the target's framebuffer if it has none and binds it for reading too, so the
        // source is bound after it.
        Aim(to);
        var (left, bottom, right, top) = ToPixels(part);
        _gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, from.Framebuffer);
        _gl.BlitFramebuffer(left, bottom, right, top, left, bottom, right, top, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
        Aim(from);
    }

    /// <summary>Copies an image to the window.</summary>
    public void Show(RenderImage image)
    {
        if (image == Window)
            return;
        // The bindings change here but _aim doesn't, so Aim has to be called before drawing goes
        // on.
        _gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, image.Framebuffer);
        _gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, 0);
        _gl.BlitFramebuffer(0, 0, image.Width, image.Height, 0, 0, image.Width, image.Height, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
    }

    public void Read(RenderImage image, int x, int y, int width, int height, Span<byte> pixels)
    {
        // An image never aimed at has no framebuffer, and the span stays as it was.
        if (image.Framebuffer == 0)
            return;
        _gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, image.Framebuffer);
        // Rows come from the bottom up. The span must hold width * height * 4 bytes, as OpenGL
        // isn't told its length.
        fixed (byte* target = pixels)
            _gl.ReadPixels(x, y, (uint)width, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, target);
    }

    public void Free(Texture texture)
    {
        if (texture is RenderImage { Framebuffer: not 0 } image)
        {
            _gl.DeleteFramebuffer(image.Framebuffer);
            if (image.DepthBuffer != 0)
                _gl.DeleteRenderbuffer(image.DepthBuffer);
            image.Framebuffer = image.DepthBuffer = 0;
        }
        // With the handle at 0, Open makes a new texture when this one is needed again.
        if (texture.Handle != 0)
            _gl.DeleteTexture(texture.Handle);
        (texture.Handle, texture.IsUploaded, texture.WrapInCard) = (0, false, null);
    }

    private void Bind(RenderImage? image, int unit)
    {
        if (image is null)
            return;
        // Unit 0 is made active again because all other binding and uploading counts on it. The
        // units match the numbers that Shader.Use gives to the pictures.
        _gl.ActiveTexture(TextureUnit.Texture0 + unit);
        Bind(image);
        _gl.ActiveTexture(TextureUnit.Texture0);
    }

    private bool Has(Texture texture) => texture.Card == this && texture.IsUploaded;

    private void TakeExpected()
    {
        // The entry stays in front until its texture is complete. One with three layers takes
        // three steps to upload and a fourth to leave the queue. While its next layer isn't read
        // yet, everything behind it waits.
        if (!_expected.TryPeek(out var next))
            return;
        var (texture, then) = next;
        if (then is not null)
        {
            _expected.Dequeue();
            // Posted instead of called, since this runs within BeginFrame.
            MainThread.Post(then);
        }
        else if (!texture.IsBeingRead || Has(texture))
        {
            _expected.Dequeue();
        }
        else if (texture.IsNextLayerRead)
        {
            Open(texture);
            UploadNextLayer(texture);
        }
    }

    private void Bind(Texture texture)
    {
        Open(texture);
        // Ends because UploadNextLayer marks the texture as uploaded after its last layer.
        while (!texture.IsUploaded)
            UploadNextLayer(texture);
    }

    private void Open(Texture texture)
    {
        // Handles of another card mean nothing here, so they are forgotten, not deleted.
        if (texture.Card != this)
        {
            if (texture.TakenLayers > 0)
                texture.EndReading();
            (texture.Card, texture.Handle, texture.IsUploaded, texture.WrapInCard) = (this, 0, false, null);
            if (texture is RenderImage image)
                image.Framebuffer = image.DepthBuffer = 0;
        }
        if (texture.Handle != 0)
        {
            _gl.BindTexture(TextureTarget.Texture2DArray, texture.Handle);
        }
        else
        {
            texture.Handle = _gl.GenTexture();
            _gl.BindTexture(TextureTarget.Texture2DArray, texture.Handle);
            Describe(texture);
        }
        // The wrap may change between two draws. Null, set for new and freed textures, never
        // equals it and so forces the first setting.
        if (texture.WrapInCard != texture.Wrap)
            SetWrap(texture);
    }

    private void Describe(Texture texture)
    {
        // One smaller copy: in further ones the margin of two pixels no longer keeps neighbours apart.
        int levels = texture.Mipmaps ? 2 : 1;
        // Without this limit OpenGL expects smaller copies down to one pixel and treats the
        // texture as incomplete when a mipmap filter is used.
        Set(TextureParameterName.TextureMaxLevel, levels - 1);
        Set(TextureParameterName.TextureMagFilter, (int)(texture.Pixelated ? GLEnum.Nearest : GLEnum.Linear));
        Set(TextureParameterName.TextureMinFilter, (int)(texture.Pixelated ? GLEnum.Nearest : texture.Mipmaps ? GLEnum.LinearMipmapNearest : GLEnum.Linear));
        for (int level = 0; level < levels; level++)
        {
            // Reserves room without pixels. A side never falls below one: 256 by 1 becomes 128 by
            // 1.
            _gl.TexImage3D(TextureTarget.Texture2DArray, level, InternalFormat.Rgba8, (uint)Math.Max(texture.Width >> level, 1), (uint)Math.Max(texture.Height >> level, 1),
                (uint)texture.Layers, 0, PixelFormat.Rgba, PixelType.UnsignedByte, null);
        }
    }

    private void SetWrap(Texture texture)
    {
        texture.WrapInCard = texture.Wrap;
        var wrap = texture.Wrap switch
        {
            TextureWrap.Repeat => GLEnum.Repeat,
            TextureWrap.Mirror => GLEnum.MirroredRepeat,
            _ => GLEnum.ClampToEdge,
        };
        Set(TextureParameterName.TextureWrapS, (int)wrap);
        Set(TextureParameterName.TextureWrapT, (int)wrap);
    }

    private void Set(TextureParameterName name, int value) => _gl.TexParameter(TextureTarget.Texture2DArray, name, value);

    private void UploadNextLayer(Texture texture)
    {
        // Noted first, because TakeNextLayer moves the count on. A layer without pixels is counted
        // but nothing is sent.
        int layer = texture.TakenLayers;
        using (var pixels = texture.TakeNextLayer())
        {
            if (pixels is not null)
                Send(pixels.Full.Pixels, 0, layer, texture.Width, texture.Height);
            if (pixels?.Smaller is { } smaller)
                Send(smaller.Pixels, 1, layer, texture.Width / 2, texture.Height / 2);
        }
        if (texture.TakenLayers < texture.Layers)
            return;
        texture.EndReading();
        texture.IsUploaded = true;
    }

    private void Send(ReadOnlySpan<byte> pixels, int level, int layer, int width, int height)
    {
        fixed (byte* source = pixels)
        {
            // A height of 300 goes in strips of 128, 128 and 44 rows. The offset is reckoned as a
            // long so that big pictures don't overflow it.
            for (int y = 0; y < height; y += StripHeight)
            {
                _gl.TexSubImage3D(TextureTarget.Texture2DArray, level, 0, y, layer, (uint)width, (uint)Math.Min(StripHeight, height - y), 1,
                    PixelFormat.Rgba, PixelType.UnsignedByte, source + (long)y * width * 4);
            }
        }
    }
}
