using Newtonsoft.Json.Linq;

namespace Mirel.Location.Drawables;

/// <summary>An object with a single clip that bears its name and always plays.</summary>
public sealed class DrawableGAFCharacter : DrawableGAFBase
{
    private const string GafName = "gaf_char";
    private const string MaskName = "mask";

    /// <summary>In this state a figure takes its mask off.</summary>
    private const string StateWithoutMask = "stand";

    private FigureClip _clip = null!;
    private string? _currentStateName;

    public override void PrepareToStart() => _clip.LoadClip(Owner.Name, isLoaded =>
    {
        if (!isLoaded || !this.IsAlive())
            return;
        UpdateMask();
        // Two of a kind don't move in step.
        _clip.Play(Random.Shared.NextSingle());
        ShowClip(_clip);
    });

    public override bool SetState(string name, bool instant)
    {
        _currentStateName = name;
        UpdateMask();
        return true;
    }

    public override bool SetFrame(int frame, bool instant) => frame == 1;

    public override void SetFlip(bool flip)
    {
        base.SetFlip(flip);
        _clip.Owner.LocalScale = ScaleTransform;
    }

    protected override void InitInternal(JToken visual)
    {
        base.InitInternal(visual);
        _clip = FigureClip.Create(GafName, Owner, loops: true, Light);
        _clip.Owner.LocalPosition = ClipPosition;
    }

    private void UpdateMask() => _clip.ShowPicture(MaskName, _currentStateName != StateWithoutMask);
}
