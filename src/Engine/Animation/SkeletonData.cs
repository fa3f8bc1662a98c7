namespace Engine;

/// <summary>Place of a bone within the one it hangs on.</summary>
internal struct BonePose
{
    public Vector2 Position;
    public float Angle;
    public Vector2 Scale;

    public readonly Matrix3x2 ToMatrix()
    {
        var (sin, cos) = MathF.SinCos(Angle * (MathF.PI / 180));
        return new Matrix3x2(cos * Scale.X, sin * Scale.X, -sin * Scale.Y, cos * Scale.Y, Position.X, Position.Y);
    }
}

/// <param name="Parent">−1 for those that hang on the skeleton itself.</param>
internal sealed record Bone(string Name, int Parent);

/// <param name="Place">From the picture's pivot to its bone.</param>
internal sealed record BonePicture(string Name, int Bone, Matrix3x2 Place, bool Additive);

/// <summary>What a picture of a skeleton looks like right now.</summary>
internal struct PictureLook
{
    public Sprite? Sprite;
    public Vector4 Color;

    /// <summary>
    /// Only a streak of light of the picture shows: at 0 it is about to enter at the upper left, at 1 it has left. Null shows
    /// the whole picture.
    /// </summary>
    public float? Gleam;
}

/// <summary>Bones, the pictures on them, skins and animations. One is shared by all skeletons that show it.</summary>
public sealed class SkeletonData
{
    public required string Name { get; init; }

    public IReadOnlyList<Clip> Animations { get; internal init; } = [];

    public IReadOnlyCollection<string> Skins => SkinPictures.Keys;

    /// <summary>Parents stand before their children.</summary>
    internal Bone[] Bones { get; init; } = [];

    /// <summary>How the bones rest.</summary>
    internal BonePose[] Setup { get; init; } = [];

    /// <summary>From back to front.</summary>
    internal BonePicture[] Pictures { get; init; } = [];

    internal PictureLook[] Looks { get; init; } = [];

    internal Dictionary<string, Dictionary<int, Sprite?>> SkinPictures { get; init; } = [];

    internal Dictionary<string, SkeletonClip> Clips { get; init; } = [];

    public Clip? Find(string animation) => Clips.GetValueOrDefault(animation)?.Clip;

    /// <summary>−1 for an unknown one. Whatever follows a bone asks in each frame.</summary>
    public int FindBone(string name)
    {
        for (int i = 0; i < Bones.Length; i++)
        {
            if (Bones[i].Name == name)
                return i;
        }
        return -1;
    }

    public override string ToString() => Name;
}

internal enum BoneMember
{
    Position,
    X,
    Y,
    Angle,
    Scale,
    ScaleX,
    ScaleY,
}

internal enum LookMember
{
    Sprite,
    Color,
    Alpha,
    Gleam,
}

/// <summary>A clip tied to bones and pictures by number. Bones move, turn and grow from where the setup has them.</summary>
internal sealed class SkeletonClip(
    Clip clip, (ClipTrack Track, int Bone, BoneMember Member)[] bones, (ClipTrack Track, int Picture, LookMember Member, Sprite?[] Sprites)[] pictures)
{
    public Clip Clip { get; } = clip;

    public void Pose(float time, BonePose[] setup, BonePose[] poses, PictureLook[] looks)
    {
        foreach (var (track, bone, member) in bones)
        {
            var value = track.At(time);
            ref readonly var rest = ref setup[bone];
            ref var pose = ref poses[bone];
            switch (member)
            {
                case BoneMember.Position:
                    pose.Position = rest.Position + new Vector2(value.X, value.Y);
                    break;
                case BoneMember.X:
                    pose.Position.X = rest.Position.X + value.X;
                    break;
                case BoneMember.Y:
                    pose.Position.Y = rest.Position.Y + value.X;
                    break;
                case BoneMember.Angle:
                    pose.Angle = rest.Angle + value.X;
                    break;
                case BoneMember.Scale:
                    pose.Scale = rest.Scale * new Vector2(value.X, value.Y);
                    break;
                case BoneMember.ScaleX:
                    pose.Scale.X = rest.Scale.X * value.X;
                    break;
                case BoneMember.ScaleY:
                    pose.Scale.Y = rest.Scale.Y * value.X;
                    break;
            }
        }
        foreach (var (track, picture, member, sprites) in pictures)
        {
            ref var look = ref looks[picture];
            switch (member)
            {
                case LookMember.Sprite:
                    look.Sprite = sprites[track.KeyAt(time)];
                    break;
                case LookMember.Color:
                    look.Color = track.At(time);
                    break;
                case LookMember.Alpha:
                    look.Color.W = track.At(time).X;
                    break;
                case LookMember.Gleam:
                    look.Gleam = track.At(time).X;
                    break;
            }
        }
    }
}
