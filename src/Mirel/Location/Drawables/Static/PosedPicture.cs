namespace Mirel.Location.Drawables;

/// <summary>A picture that shows in a pose. Whatever asks for its object's place finds it unmoved.</summary>
public class PosedPicture : SpriteRenderer
{
    private Matrix4x4 _space;

    public PicturePose? Pose { get; set; }

    protected override ref readonly Matrix4x4 Space
    {
        get
        {
            if (Pose is not { IsPlain: false } pose)
                return ref base.Space;
            _space = base.Space * pose.Matrix;
            return ref _space;
        }
    }
}

/// <summary>Trees around a place, in the same wind as its own.</summary>
public sealed class SwayingPicture : PosedPicture
{
    /// <summary>In degrees. Many trees in one picture lean less than a single one.</summary>
    [Authored] private float _sway = 0.8f;

    protected override void OnCreated() => Pose = new PicturePose(_sway, swell: 0);

    protected override void OnFrame() => Pose!.Update(Owner.Position.AsVector2());
}
