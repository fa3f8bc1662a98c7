using System.Numerics;
using System.Reflection;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Compiled shaders by name. Each is a text file that says how a surface looks; the rest is common to all.</summary>
internal sealed class ShaderShelf(GL gl)
{
    private readonly Dictionary<string, Shader> _shaders = [];
    private Shader? _current;

    public void Use(Material? material)
    {
        string name = material is null || material.Shader.Length == 0 ? "plain" : material.Shader;
        if (!_shaders.TryGetValue(name, out var shader))
            _shaders[name] = shader = Load(name);
        if (_current != shader)
        {
            gl.UseProgram(shader.Program);
            _current = shader;
        }
        var move = material is null ? new Vector4(0, 0, 1, 1) : new Vector4(material.TextureOffset, material.TextureScale.X, material.TextureScale.Y);
        Set(shader, "textureMove", move);
        if (material is null)
            return;
        foreach (var (parameter, value) in material.Values)
            Set(shader, parameter, value);
    }

    private void Set(Shader shader, string parameter, Vector4 value)
    {
        if (!shader.Places.TryGetValue(parameter, out int place))
            return;
        if (shader.Values.TryGetValue(parameter, out var known) && known == value)
            return;
        shader.Values[parameter] = value;
        if (shader.Numbers.Contains(parameter))
            gl.Uniform1(place, value.X);
        else
            gl.Uniform4(place, value.X, value.Y, value.Z, value.W);
    }

    private Shader Load(string name)
    {
        string? surface = Read(name);
        if (surface is null)
        {
            EngineLog.Error($"There is no shader \"{name}\".");
            surface = Read("plain");
        }
        uint program = gl.CreateProgram();
        gl.AttachShader(program, Compile(ShaderType.VertexShader, "corner", Read("corner")!));
        gl.AttachShader(program, Compile(ShaderType.FragmentShader, name, Read("pixel") + surface));
        gl.LinkProgram(program);
        if (gl.GetProgram(program, ProgramPropertyARB.LinkStatus) == 0)
            throw new InvalidOperationException($"Shader {name}: {gl.GetProgramInfoLog(program)}");
        var shader = new Shader(program);
        int count = gl.GetProgram(program, ProgramPropertyARB.ActiveUniforms);
        for (uint i = 0; i < count; i++)
        {
            string parameter = gl.GetActiveUniform(program, i, out _, out var type);
            shader.Places[parameter] = gl.GetUniformLocation(program, parameter);
            if (type == UniformType.Float)
                shader.Numbers.Add(parameter);
        }
        return shader;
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

    private sealed record Shader(uint Program)
    {
        public Dictionary<string, int> Places { get; } = [];

        public Dictionary<string, Vector4> Values { get; } = [];

        public HashSet<string> Numbers { get; } = [];
    }
}
