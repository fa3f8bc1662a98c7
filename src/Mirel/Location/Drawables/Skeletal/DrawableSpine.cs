/*
 * Shows an object by a skeleton loaded at run time, with a highlight rim and an optional glow that
 * repeat its animation. PrepareToStart loads the rim first and the skeleton after it, then Begin
 * joins them and lets the base class show the state asked for meanwhile. Fades run apart from
 * this: a colour transition advances each frame, and ApplyColor copies its colour to the skeleton
 * and its alpha to the glow.
 */
using Bundles;
using Newtonsoft.Json.Linq;

namespace Mirel.Location.Drawables;

/// <summary>An object whose skeleton plays one animation in each state.</summary>
public sealed class DrawableSpine : DrawableSkeletal
{
    private const float FadeSeconds = 0.3f;
    private const float AlphaSpeed = 6;

    /// <summary>
    /// White without alpha, so a fade to or from it changes only how solid the figure is and not
    /// its tint.
    /// </summary>
    private static readonly Color Gone = Color.White with { A = 0 };

    private readonly ColorTransition _colorTransition = new(Gone, FadeSeconds, AlphaSpeed);
    private Skeleton? _skeleton;
    private SpineOutlineGlow? _skeletonOutline;
    private SpineHighlightOutline? _highlightOutline;

    /// <summary>It may be told before the rim is loaded.</summary>
    private float _outlineAlpha = 1;

    public override JConfigVisualBase Visual => VisualSpine;

    private JConfigVisualSpine VisualSpine { get; set; } = null!;

    public override void PrepareToStart()
    {
        _colorTransition.SetColor(Color.White);
        ApplyColor();
        // The rim object is made before the loads begin, so it also marks that they were started;
        // later calls only set the colour.
        if (_highlightOutline is not null)
            return;
        IsPreparingInProgress = true;
        // One place in depth for the skeleton and all that lies around it.
        var owner = new SceneObject("spine_" + VisualSpine.AnimationName, Owner);
        owner.Add<DrawUnit>();
        _highlightOutline = new SpineHighlightOutline(owner, VisualSpine.HighlightAnimationName);
        _highlightOutline.LoadAnimation(() => new LoadSkeletonCommand(VisualSpine.AnimationName ?? "").ExecuteThen(load =>
        {
            IsPreparingInProgress = false;
            if (this.IsAlive() && load.SkeletonAsset is { } data)
                Begin(owner, data);
        }));
    }

    public override void SetOutlineHighlight(float alpha)
    {
        _outlineAlpha = alpha;
        _highlightOutline?.SetAlpha(alpha);
    }

    public override void TransitAlpha(float alpha, float duration)
    {
        _colorTransition.SetTimeout(duration);
        // A duration of zero or less sets the alpha at once.
        _colorTransition.LerpToColorDurable(Color.White with { A = alpha }, withDelay: false, instant: duration <= 0);
        ApplyColor();
    }

    public override float StartDestroying() => _colorTransition.LerpToColorDurable(Gone, withDelay: false, instant: false);

    protected override void InitInternal(JToken visual) => VisualSpine = ConfigManager.GetFromRaw<JConfigVisualSpine>(visual)!;

    protected override void OnFrame()
    {
        if (_colorTransition.Update())
            ApplyColor();
    }

    protected override float GetLength(string animation) => _skeleton.Alive()?.Data?.Find(animation)?.Length ?? 0;

    protected override bool Play(TokenDrawableTile tile)
    {
        if (_skeleton.Alive() is not { } skeleton)
            return true;
        string animation = tile.Tile ?? "";
        // False leaves the state unstarted in the base class, so asking for the same state again
        // gets here again instead of being skipped.
        if (skeleton.Data?.Find(animation) is null)
        {
            Log.Error(this, $"Can't find spine animation '{animation}' for drawable {Owner.Name}!");
            return false;
        }
        skeleton.Play(animation, loop: true);
        // The rim object exists by now, since Play is reached only after Begin has set
        // AnimationObject. If its own skeleton is absent, both calls do nothing.
        if (tile.IsOutline)
            _highlightOutline!.SetAnimation(animation);
        else
            _highlightOutline!.TurnOff();
        _skeletonOutline?.Play(animation);
        skeleton.Skin = tile.Skin ?? "";
        _skeletonOutline?.SetSkin(skeleton.Skin);
        return true;
    }

    private void Begin(SceneObject owner, SkeletonData data)
    {
        _skeleton = owner.Add<Skeleton>();
        (_skeleton.Data, _skeleton.Material) = (data, LocationLight.Things);
        _skeletonOutline = SpineOutlineGlow.Create(VisualSpine.Outline, owner, data);
        _highlightOutline!.SetAlpha(_outlineAlpha);
        // ShowState only remembers the index while this is null, so it is set once all that Play
        // uses is ready.
        AnimationObject = owner;
        ShowInitialState();
        // ApplyColor had no skeleton to colour during the load, so the present colour of the
        // transition is given to it now.
        ApplyColor();
    }

    private void ApplyColor()
    {
        if (_skeleton.Alive() is not { } skeleton)
            return;
        skeleton.Color = _colorTransition.Current;
        _skeletonOutline?.SetAlpha(skeleton.Alpha);
    }
}
