namespace Mirel.Location.Drawables;

/// <summary>A copy of a skeleton behind it, of which only a coloured rim can be seen, and a soft light behind both.</summary>
public sealed class SpineOutlineGlow
{
    private const string OutlineShader = "Unlit/OutlineBorderShader";
    private const string GlowSprite = "Glowing/characters_glow";

    /// <summary>The bone by which an animation leads the figure away from its place, where it has one.</summary>
    private const string WayBone = "way";

    private readonly Skeleton _skeletonRenderer;
    private readonly StateAnimator? _animator;
    private readonly SpriteRenderer? _light;

    private SpineOutlineGlow(TokenOutlineGlow record, SceneObject parent, SkeletonData? data, StateMachine? states)
    {
        var outline = new SceneObject("spine_outline", parent) { LocalPosition = new Vector3(0, 0, 1) };
        _skeletonRenderer = outline.Add<Skeleton>();
        (_skeletonRenderer.Data, _skeletonRenderer.Material) = (data, new Material(OutlineShader));
        _skeletonRenderer.Material.SetFloat("_outline", record.Thickness);
        _skeletonRenderer.Material.SetColor("_color", record.Color);
        if (states is not null)
        {
            _animator = outline.Add<StateAnimator>();
            (_animator.KeepsState, _animator.States) = (true, states);
        }
        if (Assets.Get<Sprite>(GlowSprite) is not { } sprite)
            return;
        var way = new SceneObject("character_way", parent);
        var follower = way.Add<BoneFollower>();
        (follower.Skeleton, follower.Bone, follower.FollowsAngle) = (_skeletonRenderer, WayBone, false);
        var glow = new SceneObject("character_glow", way)
        {
            LocalPosition = new Vector3(record.GlowPosition.X, record.GlowPosition.Y, 2),
            LocalScale = new Vector3(record.GlowScale),
        };
        _light = glow.Add<SpriteRenderer>();
        _light.Sprite = sprite;
    }

    /// <param name="states">Of the animator that moves the skeleton before it; null where it plays its animations itself.</param>
    /// <returns>Null when the record wants none.</returns>
    public static SpineOutlineGlow? Create(TokenOutlineGlow? record, SceneObject parent, SkeletonData? data, StateMachine? states = null) =>
        record is { Enabled: true } ? new SpineOutlineGlow(record, parent, data, states) : null;

    /// <param name="animation">Or a state of the animator.</param>
    public void Play(string animation)
    {
        if (_animator.Alive() is { } animator)
            animator.Play(animation);
        else
            _skeletonRenderer.Play(animation, loop: true);
    }

    public void SetSkin(string skin) => _skeletonRenderer.Skin = skin;

    /// <summary>A figure that fades takes both along: the rim is as solid as the figure, and would shine through it.</summary>
    public void SetAlpha(float alpha)
    {
        _skeletonRenderer.Alpha = alpha;
        _light.Alive()?.Alpha = alpha;
    }
}
