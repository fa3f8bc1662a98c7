/*
 * Copies the position of a skeleton's bone, and if wanted its angle, to the owning object each
 * time the game's motion list moves it.
 */
namespace Engine;

/// <summary>Keeps its object on a bone while it is enabled.</summary>
public sealed class BoneFollower : Component, IMoving
{
    [Authored]
    public Skeleton? Skeleton { get; set; }

    [Authored]
    public string Bone { get; set; } = "";

    [Authored]
    public bool FollowsAngle { get; set; } = true;

    void IMoving.Move() => Follow();

    /// <summary>Goes there now.</summary>
    public void Follow()
    {
        if (!Skeleton.IsAlive() || Skeleton.FindBone(Bone) is not (var bone and >= 0))
            return;
        // Only X and Y come from the bone; the owner keeps its own Z.
        Owner.Position = Skeleton.BoneInWorld(bone) with { Z = Owner.Position.Z };
        if (FollowsAngle)
        {
            // The bone's X axis gives its angle within the skeleton's object: (0, 1) makes 90
            // degrees.
            var x = Vector2.TransformNormal(Vector2.UnitX, Skeleton.BoneToObject(bone));
            Owner.Rotation = Skeleton.Owner.Rotation * Angles3D.AboutZ(MathF.Atan2(x.Y, x.X) * (180 / MathF.PI));
        }
    }

    private protected override void Join() => Game.Current.Motion.Add(this);

    private protected override void Leave() => Game.Current.Motion.Remove(this);
}
