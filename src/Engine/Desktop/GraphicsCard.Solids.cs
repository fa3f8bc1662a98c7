/*
 * Draws lit meshes with a depth test, from copies of their corners and triangles in the card's own
 * buffers. DrawSolid finds or makes the copy, has Upload fill it when the mesh's version differs,
 * sets the shader's values and draws. The image must have been chosen with Aim, and ClearDepth has
 * to come before the first solid, as it also gives an image its depth buffer. Afterwards the
 * vertex array and corner buffer that flat drawing relies on are bound again.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine;

internal sealed unsafe partial class GraphicsCard
{
    /// <summary>
    /// Weak keys: a copy's entry doesn't keep its mesh alive.
    /// </summary>
    private readonly ConditionalWeakTable<Mesh, SolidCopy> _solids = [];
    private Shader? _solidShader;

    /// <summary>Nothing drawn so far hides a solid any more.</summary>
    public void ClearDepth()
    {
        // The window has framebuffer 0 and is left out. For other images AddDepth attaches to the
        // bound framebuffer, which Aim has set.
        if (_aim is { Framebuffer: not 0, DepthBuffer: 0 } image)
            AddDepth(image);
        _gl.Clear(ClearBufferMask.DepthBufferBit);
    }

    /// <summary>A lit mesh whose near parts hide the far ones. The card keeps a copy until the mesh changes.</summary>
    public void DrawSolid(Mesh mesh, in Matrix4x4 toWorld, in Matrix4x4 toPicture, Material? material, Tint tint, Sunlight light)
    {
        var copy = _solids.GetValue(mesh, static _ => new SolidCopy());
        // Bound before Upload, because the vertex array records the index buffer and the
        // attributes set there.
        _gl.BindVertexArray(copy.Array != 0 ? copy.Array : copy.Array = _gl.GenVertexArray());
        if (copy.Version != mesh.Version)
            Upload(mesh, copy);
        var shader = _solidShader ??= _shaders.LoadOwn("solid");
        Use(shader);
        Set(shader, "toWorld", toWorld);
        Set(shader, "toPicture", toPicture);
        // The lowest byte becomes x: bits 0xFF0000FF give (1, 0, 0, 1).
        shader.Set("tint", new Vector4(tint.Bits & 255, tint.Bits >> 8 & 255, tint.Bits >> 16 & 255, tint.Bits >> 24) / 255);
        shader.Set("sun", new Vector4(light.Towards, 0));
        shader.Set("sunColor", light.Color.ToVector());
        shader.Set("shadeColor", light.Shade.ToVector());
        if (material is not null)
            shader.SetAll(material.Values);
        // An earlier Draw may have left both switched on.
        SetGlow(false);
        SetClipping(false);
        Bind(material?.Texture ?? (mesh.Parts.Length > 0 ? mesh.Parts[0].Texture : Texture.White));
        _gl.Enable(EnableCap.DepthTest);
        // Corners nearer or farther than the depth range are kept, with their depth clamped,
        // instead of being cut off.
        _gl.Enable(EnableCap.DepthClamp);
        _gl.DrawElements(PrimitiveType.Triangles, (uint)mesh.TriangleNumbers, DrawElementsType.UnsignedInt, null);
        _gl.Disable(EnableCap.DepthClamp);
        _gl.Disable(EnableCap.DepthTest);
        // Draw and Append expect this array; without it they would write their indices into the
        // mesh's buffer.
        _gl.BindVertexArray(_corners);
    }

    /// <summary>Most images never show a solid.</summary>
    private void AddDepth(RenderImage image)
    {
        image.DepthBuffer = _gl.GenRenderbuffer();
        _gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, image.DepthBuffer);
        _gl.RenderbufferStorage(RenderbufferTarget.Renderbuffer, InternalFormat.DepthComponent24, (uint)image.Width, (uint)image.Height);
        _gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, RenderbufferTarget.Renderbuffer, image.DepthBuffer);
    }

    /// <summary>
    /// Sent untransposed: the row order of Matrix4x4 in memory reads as columns in OpenGL, which
    /// suits a shader that multiplies matrix by column vector. Shader.Set takes vectors only. The
    /// shader must be in use already.
    /// </summary>
    private void Set(Shader shader, string name, Matrix4x4 matrix) => _gl.UniformMatrix4(shader.Place(name), 1, false, (float*)&matrix);

    private void Upload(Mesh mesh, SolidCopy copy)
    {
        copy.Version = mesh.Version;
        var corners = new SolidCorner[mesh.VertexCount];
        for (int i = 0; i < corners.Length; i++)
        {
            ref readonly var vertex = ref mesh.Vertices[i];
            // Corners beyond the end of the normals get a zero normal.
            corners[i] = new SolidCorner(vertex.Position, i < mesh.Normals.Length ? mesh.Normals[i] : Vector3.Zero, vertex.Uv, vertex.Tint.Bits);
        }
        if (copy.Buffer == 0)
            (copy.Buffer, copy.TriangleBuffer) = (_gl.GenBuffer(), _gl.GenBuffer());
        _gl.BindBuffer(BufferTargetARB.ArrayBuffer, copy.Buffer);
        _gl.BufferData<SolidCorner>(BufferTargetARB.ArrayBuffer, corners, BufferUsageARB.StaticDraw);
        _gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, copy.TriangleBuffer);
        _gl.BufferData(BufferTargetARB.ElementArrayBuffer, mesh.Triangles, BufferUsageARB.StaticDraw);
        // 36 bytes: place at 0, normal at 12, texture place at 24, tint at 32. The offsets must
        // follow SolidCorner's fields.
        uint size = (uint)sizeof(SolidCorner);
        _gl.VertexAttribPointer(0, 3, VertexAttribPointerType.Float, false, size, (void*)0);
        _gl.VertexAttribPointer(1, 3, VertexAttribPointerType.Float, false, size, (void*)12);
        _gl.VertexAttribPointer(2, 2, VertexAttribPointerType.Float, false, size, (void*)24);
        _gl.VertexAttribPointer(3, 4, VertexAttribPointerType.UnsignedByte, true, size, (void*)32);
        for (uint i = 0; i < 4; i++)
            _gl.EnableVertexAttribArray(i);
        // The vertex array doesn't restore this binding, and Append maps whatever buffer is bound
        // here.
        _gl.BindBuffer(BufferTargetARB.ArrayBuffer, _cornerBuffer);
    }

    private sealed class SolidCopy
    {
        public uint Array { get; set; }

        public uint Buffer { get; set; }

        public uint TriangleBuffer { get; set; }

        /// <summary>
        /// Differs from versions counted up from 0, so the first draw uploads.
        /// </summary>
        public int Version { get; set; } = -1;
    }

    [StructLayout(LayoutKind.Sequential)]
    private readonly record struct SolidCorner(Vector3 Place, Vector3 Normal, Vector2 Uv, uint Tint);
}
