namespace Engine;

/// <summary>How a surface is computed: a shader by name, and its parameters.</summary>
public sealed class Material : DataAsset
{
    private readonly Dictionary<string, Vector4> _values = [];

    public Material() { }

    public Material(string shader) => Shader = shader;

    /// <summary>Only what stands behind the last slash counts; empty for plain drawing.</summary>
    [Authored]
    public string Shader { get; set; } = "";

    /// <summary>Multiplies the colours of all that use the material.</summary>
    [Authored]
    public Color Color { get; set; } = Color.White;

    /// <summary>Shown in place of the texture that the graphic itself has.</summary>
    [Authored]
    public Texture? Texture { get; set; }

    /// <summary>Moves the texture, in parts of its size.</summary>
    [Authored]
    public Vector2 TextureOffset { get; set; }

    [Authored]
    public Vector2 TextureScale { get; set; } = Vector2.One;

    /// <summary>What lies beyond the texture's sides; null leaves the texture as it is.</summary>
    [Authored]
    public TextureWrap? Wrap { get; set; }

    [Authored]
    public Dictionary<string, float> Floats
    {
        get => _values.ToDictionary(pair => pair.Key, pair => pair.Value.X);
        set
        {
            foreach (var (name, number) in value)
                SetFloat(name, number);
        }
    }

    [Authored]
    public Dictionary<string, Color> Colors
    {
        get => _values.ToDictionary(pair => pair.Key, pair => Color.FromVector(pair.Value));
        set
        {
            foreach (var (name, color) in value)
                SetColor(name, color);
        }
    }

    internal Dictionary<string, Vector4> Values => _values;

    /// <summary>Nothing but the colour is special, and that lies in the corners: such graphics are drawn together with plain ones.</summary>
    internal bool OnlyTints => Shader.Length == 0 && !Texture.IsAlive() && Wrap is null && TextureOffset == Vector2.Zero && TextureScale == Vector2.One;

    public bool Has(string name) => _values.ContainsKey(name);

    public float GetFloat(string name) => _values.GetValueOrDefault(name).X;

    public void SetFloat(string name, float value) => _values[name] = new Vector4(value);

    public Color GetColor(string name) => Color.FromVector(_values.GetValueOrDefault(name));

    public void SetColor(string name, Color value) => _values[name] = value.ToVector();

    public Material Copy()
    {
        var copy = new Material(Shader) { Name = Name, Color = Color, Texture = Texture, TextureOffset = TextureOffset, TextureScale = TextureScale, Wrap = Wrap };
        foreach (var (name, value) in _values)
            copy._values[name] = value;
        return copy;
    }
}
