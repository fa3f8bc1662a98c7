using System.Reflection;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>What has to be drawn before a shader can work.</summary>
internal enum ShaderNeeds
{
    Nothing,

    /// <summary>A copy of what lies behind the graphic.</summary>
    Behind,

    /// <summary>The whole graphic as an image of its own, because the shader also paints around it.</summary>
    Whole,
}

/// <summary>
/// What a call asks of every shader beside the surface itself. Shaders without a part that isn't asked for are faster, but each
/// has to be compiled, and some drivers keep a megabyte for it. So only plain pictures and texts have shaders of just their parts.
/// </summary>
[Flags]
internal enum ShaderParts
{
    None = 0,

    /// <summary>Glyphs and plain colours among the pictures.</summary>
    Ink = 1,

    /// <summary>Rectangles that cut.</summary>
    Clips = 2,

    /// <summary>An image whose alpha cuts.</summary>
    Shape = 4,

    /// <summary>Light that adds to what lies behind.</summary>
    Glow = 8,
}

/// <summary>A compiled shader with its parameters. They start with the values that its text gives them.</summary>
internal sealed class Shader(GL gl, uint program)
{
    private readonly Dictionary<string, Parameter> _parameters = Find(gl, program);
    private readonly Dictionary<string, int> _places = [];
    private bool _isReady;

    public uint Program { get; } = program;

    public int Place(string name)
    {
        if (!_places.TryGetValue(name, out int place))
            _places[name] = place = gl.GetUniformLocation(Program, name);
        return place;
    }

    /// <summary>Makes it the one that draws.</summary>
    public void Use()
    {
        gl.UseProgram(Program);
        if (_isReady)
            return;
        _isReady = true;
        ReadOnlySpan<string> pictures = ["picture", "shape", "behind"];
        for (int i = 0; i < pictures.Length; i++)
            gl.Uniform1(Place(pictures[i]), i);
    }

    public void Set(string name, Vector4 value)
    {
        if (_parameters.TryGetValue(name, out var parameter))
            Set(parameter, value);
    }

    /// <summary>What a material leaves out goes back to its first value.</summary>
    public void SetAll(Dictionary<string, Vector4> values)
    {
        foreach (var (name, parameter) in _parameters)
        {
            if (parameter.IsFree)
                Set(parameter, values.TryGetValue(name, out var value) ? value : parameter.Start);
        }
    }

    private void Set(Parameter parameter, Vector4 value)
    {
        if (parameter.Value == value)
            return;
        parameter.Value = value;
        switch (parameter.Type)
        {
            case UniformType.Float:
                gl.Uniform1(parameter.Place, value.X);
                break;
            case UniformType.FloatVec2:
                gl.Uniform2(parameter.Place, value.X, value.Y);
                break;
            case UniformType.FloatVec3:
                gl.Uniform3(parameter.Place, value.X, value.Y, value.Z);
                break;
            default:
                gl.Uniform4(parameter.Place, value.X, value.Y, value.Z, value.W);
                break;
        }
    }

    private static Dictionary<string, Parameter> Find(GL gl, uint program)
    {
        var parameters = new Dictionary<string, Parameter>();
        int count = gl.GetProgram(program, ProgramPropertyARB.ActiveUniforms);
        Span<float> start = stackalloc float[4];
        for (uint i = 0; i < count; i++)
        {
            string name = gl.GetActiveUniform(program, i, out int length, out var type);
            if (length > 1 || type is not (UniformType.Float or UniformType.FloatVec2 or UniformType.FloatVec3 or UniformType.FloatVec4))
                continue;
            int place = gl.GetUniformLocation(program, name);
            start.Clear();
            gl.GetUniform(program, place, start);
            var value = new Vector4(start);
            parameters[name] = new Parameter(place, type, value, name[0] == '_') { Value = new Vector4(float.NaN) };
        }
        return parameters;
    }

    /// <param name="IsFree">Belongs to materials; the others are set by the card itself.</param>
    private sealed record Parameter(int Place, UniformType Type, Vector4 Start, bool IsFree)
    {
        public required Vector4 Value { get; set; }
    }
}

/// <summary>Shaders by name. Each is a text file that says how a surface looks; the rest is common to all.</summary>
internal sealed class ShaderShelf(GL gl)
{
    private readonly Dictionary<(string Name, ShaderParts Parts), Shader> _shaders = [];
    private readonly Dictionary<string, SurfaceText> _surfaces = [];

    public Shader Find(string name, ShaderParts parts)
    {
        if ((parts & ShaderParts.Shape) != 0)
            parts |= ShaderParts.Clips;
        if (parts != ShaderParts.None)
            parts |= ShaderParts.Ink;
        if (!_shaders.TryGetValue((name, parts), out var shader))
            _shaders[(name, parts)] = shader = Load(name, parts);
        return shader;
    }

    public ShaderNeeds NeedsOf(string name) => FindSurface(name).Needs;

    /// <summary>Whether it makes light of its own, which adds to what lies behind.</summary>
    public bool Shines(string name) => FindSurface(name).Shines;

    /// <summary>One that shares nothing with the others.</summary>
    public Shader LoadOwn(string name) => Link(name, Read(name + "-corner")!, Read(name + "-pixel")!);

    public void ReleaseCompiler()
    {
        if (gl.IsExtensionPresent("GL_ARB_ES2_compatibility"))
            gl.ReleaseShaderCompiler();
    }

    private SurfaceText FindSurface(string name)
    {
        if (!_surfaces.TryGetValue(name, out var surface))
            _surfaces[name] = surface = ReadSurface(name);
        return surface;
    }

    private static SurfaceText ReadSurface(string name)
    {
        string file = name[(name.LastIndexOf('/') + 1)..];
        string? text = Read(file.Length == 0 ? "Default" : file);
        if (text is null)
        {
            EngineLog.Error($"There is no shader \"{name}\".");
            text = Read("Default")!;
        }
        var needs = text.Contains("#define WHOLE") ? ShaderNeeds.Whole
            : text.Contains("sampler2DArray behind") ? ShaderNeeds.Behind : ShaderNeeds.Nothing;
        return new SurfaceText(text, needs, text.Contains("#define SHINES"));
    }

    private Shader Load(string name, ShaderParts parts)
    {
        string defines = (parts.HasFlag(ShaderParts.Ink) ? "#define INK\n" : "")
            + (parts.HasFlag(ShaderParts.Clips) ? "#define CLIPPED\n" : "")
            + (parts.HasFlag(ShaderParts.Glow) ? "#define GLOWING\n" : "")
            + (parts.HasFlag(ShaderParts.Shape) ? "#define SHAPED\n" : "");
        return Link(name, defines + Read("corner"), defines + Read("pixel") + FindSurface(name).Text);
    }

    private Shader Link(string name, string corner, string pixel)
    {
        uint program = gl.CreateProgram();
        ReadOnlySpan<uint> halves = [Compile(ShaderType.VertexShader, name, corner), Compile(ShaderType.FragmentShader, name, pixel)];
        foreach (uint half in halves)
            gl.AttachShader(program, half);
        gl.LinkProgram(program);
        // The program has all that it needs of them.
        foreach (uint half in halves)
        {
            gl.DetachShader(program, half);
            gl.DeleteShader(half);
        }
        if (gl.GetProgram(program, ProgramPropertyARB.LinkStatus) == 0)
            throw new InvalidOperationException($"Shader {name}: {gl.GetProgramInfoLog(program)}");
        return new Shader(gl, program);
    }

    private uint Compile(ShaderType type, string name, string source)
    {
        uint shader = gl.CreateShader(type);
        gl.ShaderSource(shader, "#version 330 core\n" + source);
        gl.CompileShader(shader);
        if (gl.GetShader(shader, ShaderParameterName.CompileStatus) == 0)
            throw new InvalidOperationException($"Shader {name}: {gl.GetShaderInfoLog(shader)}");
        return shader;
    }

    private static string? Read(string name)
    {
        using var stream = Assembly.GetExecutingAssembly().GetManifestResourceStream($"Shaders/{name}.glsl");
        return stream is null ? null : new StreamReader(stream).ReadToEnd();
    }

    private sealed record SurfaceText(string Text, ShaderNeeds Needs, bool Shines);
}
