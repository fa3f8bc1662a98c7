using Newtonsoft.Json.Linq;

namespace Mirel.Location.Drawables;

/// <summary>An object made of pictures.</summary>
public sealed class JConfigVisualStatic : JConfigVisualBase
{
    public const string VISUAL_TYPE = nameof(TypeObject.STATIC);

    /// <summary>Seconds in which one state fades into the next.</summary>
    [JsonProperty("transition_timeout")]
    public float TransitionTimeout { get; private set; }

    /// <summary>A plant leans so many degrees to either side, as if it breathed.</summary>
    [JsonProperty("sway")]
    public float Sway { get; private set; }

    /// <summary>A boat goes so many pixels up and down.</summary>
    [JsonProperty("swell")]
    public float Swell { get; private set; }

    protected override string ToStringWithoutParenthesis(EToString flags)
    {
        string text = base.ToStringWithoutParenthesis(flags);
        return TransitionTimeout == 0 ? text : text.AddProperty("transition_timeout", TransitionTimeout, flags) ?? "";
    }
}

/// <summary>An object made of clips, one for each frame.</summary>
public sealed class JConfigVisualGAF : JConfigVisualBase
{
    public const string VISUAL_TYPE = $"{nameof(TypeObject.GAFCHAR)}|{nameof(TypeObject.GAFASSEMBLY)}|{nameof(TypeObject.GAFAVATAR)}";

    /// <summary>Dusk doesn't dim it, as it doesn't dim the avatar.</summary>
    [JsonProperty("bright")]
    public bool IsBright { get; private set; }

    [JsonProperty("anims")]
    public List<string> AnimsList { get; private set; } = [];

    /// <summary>Of a figure that walks, in place of the clips: see <see cref="TokenCharacterAnimations"/>.</summary>
    [JsonProperty("animations")]
    public JToken? Animations { get; private set; }

    /// <summary>One for each clip.</summary>
    [JsonProperty("colliders")]
    public List<TokenColliderParameters> AnimsColliderParameters { get; private set; } = [];

    public override void RemoveCollidersData()
    {
        base.RemoveCollidersData();
        AnimsColliderParameters = [];
    }
}

/// <summary>An object that a skeleton moves.</summary>
public sealed class JConfigVisualSpine : JConfigVisualBase
{
    public const string VISUAL_TYPE = nameof(TypeObject.SPINE);

    [JsonProperty("anim")]
    public string? AnimationName { get; set; }

    [JsonProperty("highlight_outline_anim")]
    public string? HighlightAnimationName { get; set; }

    [JsonProperty("outline")]
    public TokenOutlineGlow? Outline { get; set; }
}

/// <summary>An object made of a template with an animator.</summary>
public sealed class JConfigVisualMechanim : JConfigVisualBase
{
    public const string VISUAL_TYPE = nameof(TypeObject.MECHANIM);

    [JsonProperty("prefab")]
    public string? PrefabName { get; set; }

    [JsonProperty("outline")]
    public TokenOutlineGlow? Outline { get; set; }
}

public sealed class JConfigVisual3DModel : JConfigVisualBase
{
    public const string VISUAL_TYPE = nameof(TypeObject.MODEL_3D);

    [JsonProperty("model")]
    public string? ModelName { get; set; }
}
