/*
 * Builds one DrawableStaticState for each state in the record and shows one at a time, crossing
 * over between them by fades. ActivateState is the one place that changes the shown state; it also
 * drops the cached measure, on which the bounds, heights and foot point depend. OnFrame advances
 * the fades only while _isFading is set, so whatever starts one has to set it. The pictures share
 * one pose for sway, tilt and stretch, which floors do without.
 */
using System.Runtime.CompilerServices;
using Newtonsoft.Json.Linq;

namespace Mirel.Location.Drawables;

/// <summary>An object made of pictures: a group of them for each state, one of which shows.</summary>
public sealed class DrawableStatic : DrawableBase
{
    private const float DefaultFade = 0.5f;

    /// <summary>Objects of one kind share their record.</summary>
    private static readonly ConditionalWeakTable<JToken, JConfigVisualStatic> Records = [];

    private JConfigVisualStatic _visual = null!;
    private DrawableStaticState[] _states = [];
    private DrawableStaticState? _shown;
    private Bounds? _measured;
    private float _mainAlpha = 1;
    private float _outlineAlpha;
    private bool _isFading;
    private PicturePose? _pose;

    public override JConfigVisualBase Visual => _visual;

    /// <summary>
    /// Takes in the object's own point as well, so there is a place to report even when no picture
    /// shows.
    /// </summary>
    public override Rect CurrentBounds => InWorld(Measured.Join(Vector3.Zero));

    public override Rect PictureBounds => Measured.IsEmpty ? default : InWorld(Measured);

    protected override float PicturesMiddle => Measured.IsEmpty ? 0 : Measured.Center.X;

    /// <summary>The middle of its lower edge.</summary>
    private Vector2 Foot => Owner.Position.AsVector2() + (Measured.IsEmpty ? Vector2.Zero : new Vector2(Measured.Center.X, Measured.Min.Y));

    /// <summary>
    /// Measured on first use and kept; null means to measure again, after a change of state or
    /// flip.
    /// </summary>
    private Bounds Measured => _measured ??= _shown?.Measure() ?? Bounds.None;

    private float VisualTimeout => _visual.TransitionTimeout > 0 ? _visual.TransitionTimeout : DefaultFade;

    /// <summary>Where its pictures show something, unless the record describes a collider.</summary>
    public override void GenerateCollider()
    {
        if (_visual.ColliderParameters.GetColliderType() != ColliderType.Null)
        {
            base.GenerateCollider();
            return;
        }
        foreach (var state in _states)
            state.GenerateCollider(state == _shown);
    }

    public override void PrepareToStart() { }

    public override bool HaveOutlineHighlight() => _shown?.OutlineRenderer is not null;

    public override void SetOutlineHighlight(float alpha)
    {
        _outlineAlpha = alpha;
        foreach (var state in _states)
        {
            // Fades with the object: a highlight of 0.8 on an object at 0.5 gives 0.4.
            state.OutlineRenderer?.Alpha = alpha * _mainAlpha;
        }
    }

    public override bool HaveGlowHighlight() => _shown?.GlowRenderer is not null;

    public override void SetGlowHighlight(float alpha)
    {
        foreach (var state in _states)
        {
            state.GlowRenderer?.Alpha = alpha;
        }
    }

    public override void TransitAlpha(float alpha, float duration)
    {
        _mainAlpha = alpha;
        _shown?.TransitAlpha(alpha, duration);
        _isFading = true;
        // Applies the same highlight again, now multiplied by the new alpha.
        SetOutlineHighlight(_outlineAlpha);
    }

    public override void SetFlip(bool flip)
    {
        base.SetFlip(flip);
        _measured = null;
        foreach (var state in _states)
            state.Place(flip);
    }

    public override void Tilt(float angle)
    {
        _pose?.Tilt = angle;
        _pose?.Update(Foot);
    }

    public override void Stretch(Vector2 size)
    {
        _pose?.Stretch = size;
        _pose?.Update(Foot);
    }

    public override bool SetState(string name, bool instant) => GetFrameByStateName(name) is { } frame && SetFrame(frame, instant);

    /// <summary>A number beyond the last state shows the first.</summary>
    public override bool SetFrame(int frame, bool instant)
    {
        // With three states, frame 3 shows index 2 and frame 4 shows index 0, while 0 and below
        // are refused.
        if (frame < 1 || _visual.StateList.Count == 0)
            return false;
        ActivateState(frame > _visual.StateList.Count ? 0 : frame - 1, instant);
        return true;
    }

    public override float StartDestroying()
    {
        _isFading = true;
        // The longest time among the states counts; without states it is 0.
        return _states.Select(state => state.Activate(active: false, _mainAlpha, VisualTimeout, instant: false)).DefaultIfEmpty().Max();
    }

    public override string GetFrameName(int frame) => _visual.GetStateForIndex(frame - 1)?.Id ?? "";

    public override int GetShadowHeight() => (int)GetRenderersMaxHeight();

    /// <summary>
    /// Never below zero: a place at -50 with pictures up to 30 gives 0, not -20.
    /// </summary>
    public override float GetRenderersMaxY() => Measured.IsEmpty ? 0 : Math.Max(0, Owner.Position.Y + Measured.Max.Y);

    public override float GetRenderersMaxHeight() => Measured.IsEmpty ? 0 : Math.Max(0, Measured.Max.Y);

    protected override void InitInternal(JToken visual)
    {
        // The table compares tokens by identity, so equal tokens that are separate objects get
        // separate records.
        _visual = Records.GetValue(visual, static token => ConfigManager.GetFromRaw<JConfigVisualStatic>(token)!);
        _pose = Layer == LayerEnum.FLOORS ? null : new PicturePose(_visual.Sway, _visual.Swell);
        // Takes the pose and the timeout, so the record and the pose have to be set first.
        _states = [.. _visual.StateList.Select((state, index) => new DrawableStaticState(state, index, Owner, _pose, VisualTimeout))];
        if (_states.Length > 0)
            ActivateState(0, instant: true);
    }

    protected override void OnFrame()
    {
        if (_pose is { IsBreathing: true } pose)
            pose.Update(Foot);
        if (!_isFading)
            return;
        // Cleared, then raised again by any state still on its way, so the loop stops by itself
        // after the last step.
        _isFading = false;
        foreach (var state in _states)
        {
            state.UpdateColorTransition();
            _isFading |= state.IsFading;
        }
    }

    /// <summary>Moves with the object.</summary>
    private Rect InWorld(Bounds around)
    {
        var (rect, place) = (around.Rect, Owner.Position);
        return rect with { X = rect.X + place.X, Y = rect.Y + place.Y };
    }

    private void ActivateState(int index, bool instant)
    {
        // Asked before the shown state changes. Only going from no glow to a glow announces the
        // object; from one glowing state to another it does not.
        bool hadGlow = HaveGlowHighlight();
        // The others are told too, so that the one shown until now goes out as the new one comes
        // in.
        foreach (var state in _states)
            state.Activate(state.Index == index, _mainAlpha, VisualTimeout, instant);
        CurrentStateIndex = index;
        (_shown, _measured, _isFading) = (_states[index], null, !instant);
        if (!hadGlow && HaveGlowHighlight())
            DrawableOutlineController.AddHotGlowingDrawable(this);
    }
}
