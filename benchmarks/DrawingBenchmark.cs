/*
 * Compares the engine's drawing with a minimal OpenGL loop. Run builds the sprites as scene
 * objects and once more in BareLoop, with places, colours and picture from the same helpers, then
 * times both in turn through Time. They share one OpenGL context, so BareLoop wraps its work in a
 * State, which puts the engine's program, vertex array and buffer bindings back. The lowest time
 * of each side is kept, and their ratio tells what the engine adds.
 */
using System.Diagnostics;
using System.Numerics;
using System.Runtime.InteropServices;
using Engine;
using SDL;
using Silk.NET.OpenGL;
using Texture = Engine.Texture;

namespace Benchmarks;

/// <summary>3,000 turning sprites through scene objects, cameras and sorting, against a bare loop that draws the same ones.</summary>
internal static class DrawingBenchmark
{
    private const int Sprites = 3000;
    private const int Rounds = 150;
    private const int FramesARound = 3;

    public static void Run()
    {
        // The hint has to be set before SDL starts its video part, which reads it then. The
        // offscreen driver needs no display.
        SDL3.SDL_SetHint(SDL3.SDL_HINT_VIDEO_DRIVER, "offscreen");
        using var game = new Game();
        var window = game.OpenWindow("Drawing", 1280, 720);
        var picture = new Texture(32, 32, Dot());
        // Half of 720 makes one unit one pixel, the same scale as the division by (640, 360) in
        // the bare shader.
        new SceneObject("Camera") { Tag = Camera.MainTag }.Add<Camera>().HalfHeight = 360;
        for (int i = 0; i < Sprites; i++)
        {
            // Seven depths, 0 to 6, are mixed through the sprites, so the order of creation is not
            // the order of depth.
            var sprite = new SceneObject("Sprite") { LocalPosition = new Vector3(PlaceOf(i), i % 7) }.Add<SpriteRenderer>();
            sprite.Sprite = new Sprite(picture);
            sprite.Color = ColorOf(i);
            sprite.Owner.Add<Turning>().Number = i;
        }
        // Needs the window's OpenGL. Being declared after the game, it is disposed before it,
        // while the context still exists.
        using var bare = new BareLoop(window.Gl, Dot());

        double engineBest = double.MaxValue, bareBest = double.MaxValue;
        // The 30 rounds below zero only warm up. Engine and bare loop take turns within a round,
        // so a slow spell of the machine tends to hit both.
        for (int round = -30; round < Rounds; round++)
        {
            double engineTime = Time(() => game.Step(), window.Gl);
            double bareTime = bare.Time(Time);
            if (round < 0)
                continue;
            (engineBest, bareBest) = (Math.Min(engineBest, engineTime), Math.Min(bareBest, bareTime));
        }
        Measure.Print("drawing.frame", engineBest, "ms");
        Measure.Print("drawing.bare", bareBest, "ms");
        Measure.Print("drawing.ratio", engineBest / bareBest, "times");
        Measure.Print("drawing.alloc", Measure.AllocatedBytes(100, steps =>
        {
            for (int i = 0; i < steps; i++)
                game.Step();
        }), "bytes");
    }

    private static double Time(Action frame, GL gl)
    {
        // Work still queued on the graphics card is finished first, or it would be charged to this
        // measurement. The Finish after each frame makes the card's own work count.
        gl.Finish();
        long start = Stopwatch.GetTimestamp();
        for (int i = 0; i < FramesARound; i++)
        {
            frame();
            gl.Finish();
        }
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds / FramesARound;
    }

    /// <summary>
    /// Scatters the sprites over 1280 x 720 around the centre: i = 20 gives 740 - 640 = 100 and 340
    /// - 360 = -20.
    /// </summary>
    private static Vector2 PlaceOf(int i) => new(i * 37 % 1280 - 640, i * 53 % 720 - 360);

    /// <summary>
    /// The + 1 keeps each channel above zero: red runs from 1/11 to 1, so no sprite turns black.
    /// </summary>
    private static Color ColorOf(int i) => new((i * 7 % 11 + 1) / 11f, (i * 5 % 13 + 1) / 13f, (i * 3 % 17 + 1) / 17f);

    private static byte[] Dot()
    {
        var pixels = new byte[32 * 32 * 4];
        for (int i = 0; i < 32 * 32; i++)
        {
            // Distance from the pixel's middle to the picture's centre, where 1 is the rim. The
            // dot is solid up to 0.8 and fades out towards 1; at 0.9 about half is left. All four
            // bytes get the same value, so the colour is already multiplied by its alpha.
            float away = Vector2.Distance(new Vector2(i % 32 + 0.5f, i / 32 + 0.5f), new Vector2(16)) / 16;
            pixels.AsSpan(i * 4, 4).Fill((byte)(Math.Clamp((1 - away) * 5, 0, 1) * 255));
        }
        return pixels;
    }

    private sealed class Turning : Component
    {
        private float _turn;

        public int Number { get; set; }

        /// <summary>
        /// The same 0.02 a frame as in BareLoop.Draw; Number gives each sprite its own starting
        /// angle, in radians.
        /// </summary>
        protected override void OnFrame() => Owner.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, (_turn += 0.02f) + Number);
    }

    /// <summary>As little as it takes: corners into a buffer, one call.</summary>
    private sealed unsafe class BareLoop : IDisposable
    {
        private readonly GL _gl;
        private readonly Corner[] _corners = new Corner[Sprites * 4];
        private readonly uint _array, _buffer, _program, _texture;
        private float _turn;

        /// <summary>
        /// The attribute pointers rely on this order: Place at byte 0, Uv at 8, Tint at 16, 20
        /// bytes in all. A changed field means changed offsets there.
        /// </summary>
        [StructLayout(LayoutKind.Sequential)]
        private readonly record struct Corner(Vector2 Place, Vector2 Uv, uint Tint);

        public BareLoop(GL gl, byte[] pixels)
        {
            _gl = gl;
            // Taken before the first binding below, so that leaving the constructor restores what
            // the engine had bound.
            using var state = new State(gl);
            gl.BindVertexArray(_array = gl.GenVertexArray());
            gl.BindBuffer(BufferTargetARB.ArrayBuffer, _buffer = gl.GenBuffer());
            // Null only reserves the room, 3,000 x 4 x 20 = 240,000 bytes; Draw fills it each
            // frame.
            gl.BufferData(BufferTargetARB.ArrayBuffer, (nuint)(_corners.Length * sizeof(Corner)), null, BufferUsageARB.StreamDraw);
            // The vertex array bound above remembers this buffer, so Time binds only the array to
            // get the indices back.
            gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, gl.GenBuffer());
            // Two triangles a sprite that share a diagonal; sprite 1 gets 4, 5, 6 and 4, 6, 7.
            uint[] triangles = [.. Enumerable.Range(0, Sprites).SelectMany(i => new[] { 0, 1, 2, 0, 2, 3 }.Select(corner => (uint)(i * 4 + corner)))];
            gl.BufferData<uint>(BufferTargetARB.ElementArrayBuffer, triangles, BufferUsageARB.StaticDraw);
            gl.VertexAttribPointer(0, 2, VertexAttribPointerType.Float, false, (uint)sizeof(Corner), (void*)0);
            gl.VertexAttribPointer(1, 2, VertexAttribPointerType.Float, false, (uint)sizeof(Corner), (void*)8);
            // Normalized: the shader sees bytes 0 to 255 as 0 to 1.
            gl.VertexAttribPointer(2, 4, VertexAttribPointerType.UnsignedByte, true, (uint)sizeof(Corner), (void*)16);
            for (uint i = 0; i < 3; i++)
                gl.EnableVertexAttribArray(i);
            // Must exist before Attach, which adds its shaders to this field; linking comes after
            // both.
            _program = gl.CreateProgram();
            Attach(ShaderType.VertexShader, """
                #version 330 core
                layout(location = 0) in vec2 place; layout(location = 1) in vec2 uv; layout(location = 2) in vec4 tint;
                out vec2 at; out vec4 light;
                void main() { gl_Position = vec4(place / vec2(640, 360), 0, 1); at = uv; light = tint; }
                """);
            Attach(ShaderType.FragmentShader, """
                #version 330 core
                in vec2 at; in vec4 light; uniform sampler2D picture; out vec4 pixel;
                void main() { pixel = texture(picture, at) * light; }
                """);
            gl.LinkProgram(_program);
            gl.BindTexture(TextureTarget.Texture2D, _texture = gl.GenTexture());
            fixed (byte* source = pixels)
                gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba8, 32, 32, 0, PixelFormat.Rgba, PixelType.UnsignedByte, source);
            // The default filter for shrinking wants smaller mipmap levels. Only level 0 is
            // uploaded, so without this line the texture would be incomplete.
            gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)GLEnum.Linear);
        }

        /// <summary>
        /// Binds everything before calling the given timer, which starts its clock only inside; the
        /// set-up is therefore not timed. The bindings go back after the result is known.
        /// </summary>
        public double Time(Func<Action, GL, double> time)
        {
            using var state = new State(_gl);
            _gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
            _gl.Viewport(0, 0, 1280, 720);
            _gl.UseProgram(_program);
            _gl.BindVertexArray(_array);
            _gl.BindBuffer(BufferTargetARB.ArrayBuffer, _buffer);
            _gl.BindTexture(TextureTarget.Texture2D, _texture);
            return time(Draw, _gl);
        }

        private void Draw()
        {
            _turn += 0.02f;
            for (int i = 0; i < Sprites; i++)
            {
                var (sin, cos) = MathF.SinCos(_turn + i);
                // Half the sprite's turned width and height. At angle 0 they are (16, 0) and (0,
                // 16), which gives a square of 32 x 32.
                var (x, y) = (new Vector2(cos, sin) * 16, new Vector2(-sin, cos) * 16);
                var (center, color) = (PlaceOf(i), ColorOf(i));
                // Red sits in the lowest byte, which comes first in memory on a little-endian
                // machine, as the attribute of four bytes expects. Alpha is full.
                uint tint = (uint)(color.R * 255) | (uint)(color.G * 255) << 8 | (uint)(color.B * 255) << 16 | 0xFF000000;
                _corners[i * 4] = new(center - x - y, new(0, 0), tint);
                _corners[i * 4 + 1] = new(center + x - y, new(1, 0), tint);
                _corners[i * 4 + 2] = new(center + x + y, new(1, 1), tint);
                _corners[i * 4 + 3] = new(center - x + y, new(0, 1), tint);
            }
            _gl.BufferSubData<Corner>(BufferTargetARB.ArrayBuffer, 0, _corners);
            _gl.ClearColor(0, 0, 0, 1);
            _gl.Clear(ClearBufferMask.ColorBufferBit);
            _gl.DrawElements(PrimitiveType.Triangles, Sprites * 6, DrawElementsType.UnsignedInt, null);
        }

        private void Attach(ShaderType type, string source)
        {
            uint shader = _gl.CreateShader(type);
            _gl.ShaderSource(shader, source);
            _gl.CompileShader(shader);
            _gl.AttachShader(_program, shader);
        }

        public void Dispose() => _gl.DeleteProgram(_program);
    }

    /// <summary>Leaves OpenGL as the engine had it.</summary>
    private readonly struct State(GL gl) : IDisposable
    {
        /// <summary>
        /// The initialisers read the bindings when the State is made, so it has to be made before
        /// anything is bound.
        /// </summary>
        private readonly int _program = gl.GetInteger(GetPName.CurrentProgram);
        private readonly int _array = gl.GetInteger(GetPName.VertexArrayBinding);
        private readonly int _buffer = gl.GetInteger(GetPName.ArrayBufferBinding);

        public void Dispose()
        {
            gl.UseProgram((uint)_program);
            gl.BindVertexArray((uint)_array);
            gl.BindBuffer(BufferTargetARB.ArrayBuffer, (uint)_buffer);
        }
    }
}
