using System.Numerics;

namespace Engine;

/// <summary>How a graphic's surface is computed: a shader by name, and its parameters.</summary>
public sealed class Material
{
    private readonly Dictionary<string, Vector4> _values = [];

    public Material(string shader = "") => Shader = shader;

    /// <summary>Empty for plain drawing.</summary>
    public string Shader { get; set; }

    /// <summary>Moves the texture, in parts of its size.</summary>
    public Vector2 TextureOffset { get; set; }

    public Vector2 TextureScale { get; set; } = Vector2.One;

    internal Dictionary<string, Vector4> Values => _values;

    public bool Has(string name) => _values.ContainsKey(name);

    public float GetFloat(string name) => _values.GetValueOrDefault(name).X;

    public void SetFloat(string name, float value) => _values[name] = new Vector4(value);

    public Color GetColor(string name) => Color.FromVector(_values.GetValueOrDefault(name));

    public void SetColor(string name, Color value) => _values[name] = value.ToVector();

    public Material Copy()
    {
        var copy = new Material(Shader) { TextureOffset = TextureOffset, TextureScale = TextureScale };
        foreach (var (name, value) in _values)
            copy._values[name] = value;
        return copy;
    }
}
