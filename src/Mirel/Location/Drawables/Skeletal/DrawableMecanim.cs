/*
 * Loads a template, copies it under the object and plays the state named by the current tile on
 * the copy's animator, on its rim and on its glow alike. PrepareToStart starts the load and Begin
 * connects the copy when it arrives. Until then the base class only remembers which state was
 * asked for, and ShowInitialState brings that up at the end.
 */
using Bundles;
using Newtonsoft.Json.Linq;

namespace Mirel.Location.Drawables;

/// <summary>An object made of a template whose animator has a state for each of its own. A child named "outline" is its rim.</summary>
public sealed class DrawableMecanim : DrawableSkeletal
{
    private const string OUTLINE_NAME = "outline";

    private StateAnimator? _animator;
    private SpineOutlineGlow? _skeletonOutlineGlow;
    private SceneObject? _outline;

    /// <summary>It may be told before the rim is loaded.</summary>
    private float _outlineAlpha = 1;

    public override JConfigVisualBase Visual => VisualMecanim;

    private JConfigVisualMechanim VisualMecanim { get; set; } = null!;

    [AlwaysAlive]
    private Graphic? OutlineHighlight => _outline.Alive()?.Get<Graphic>();

    public override void PrepareToStart()
    {
        // One copy and one load at a time; a load that brought nothing leaves both conditions
        // false, so a later call tries again.
        if (AnimationObject is not null || IsPreparingInProgress)
            return;
        IsPreparingInProgress = true;
        new LoadPrefabCommand(VisualMecanim.PrefabName ?? "").ExecuteThen(load =>
        {
            IsPreparingInProgress = false;
            // The object may have been destroyed while the template was loading.
            if (this.IsAlive() && load.PrefabAsset.Alive() is { } prefab)
                Begin(prefab.Copy(Owner));
        });
    }

    public override bool HaveOutlineHighlight() => OutlineHighlight is not null;

    public override void SetOutlineHighlight(float alpha)
    {
        _outlineAlpha = alpha;
        OutlineHighlight?.Alpha = alpha;
    }

    protected override void InitInternal(JToken visual) => VisualMecanim = ConfigManager.GetFromRaw<JConfigVisualMechanim>(visual)!;

    protected override float GetLength(string animation) => _animator.Alive()?.LengthOf(animation) ?? 0;

    protected override bool Play(TokenDrawableTile tile)
    {
        string state = tile.Tile ?? "";
        _animator.Alive()?.Play(state);
        if (_outline.Alive() is { } outline)
        {
            outline.Active = tile.IsOutline;
            if (tile.IsOutline)
                outline.Get<StateAnimator>()?.Play(state);
        }
        _skeletonOutlineGlow?.Play(state);
        // Counts as started even without an animator, so the base class does not play the same
        // state again.
        return true;
    }

    private void Begin(SceneObject shown)
    {
        shown.GetOrAdd<DrawUnit>();
        _animator = shown.Get<StateAnimator>();
        _animator.Alive()?.KeepsState = true;
        _outline = shown.Find(OUTLINE_NAME);
        OutlineHighlight?.Alpha = _outlineAlpha;
        AddOutlineGlow(shown);
        // From here on ShowState in the base class reaches Play, so the animator, rim and glow
        // have to be set before.
        AnimationObject = shown;
        ShowInitialState();
    }

    private void AddOutlineGlow(SceneObject shown)
    {
        if (VisualMecanim.Outline is not { Enabled: true } outline)
            return;
        // The glow is a second skeleton made from the same data, and the animator's states let it
        // follow the same state names.
        if (shown.Get<Skeleton>() is { } skeleton)
            _skeletonOutlineGlow = SpineOutlineGlow.Create(outline, shown, skeleton.Data, _animator.Alive()?.States);
        else
            Log.Error(LogSegment.GD, $"The template '{VisualMecanim.PrefabName}' has no skeleton with an animator: its outline glow can't be added");
    }
}
