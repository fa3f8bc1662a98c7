namespace Mirel.Location.Drawables;

/// <summary>The loaded clips of a figure. Where one direction has none, the mirrored one serves.</summary>
[LogSegment(LogSegment.GD)]
public sealed class AvatarAnimationsCollection
{
    private readonly Dictionary<(CharacterAnimation, DirectionEnum), FigureClip> _clips = [];

    public IEnumerable<FigureClip> All => _clips.Values;

    public static DirectionEnum GetMirrorDirection(DirectionEnum direction) => direction switch
    {
        DirectionEnum.UpperLeft => DirectionEnum.UpperRight,
        DirectionEnum.UpperRight => DirectionEnum.UpperLeft,
        DirectionEnum.LowerRight => DirectionEnum.LowerLeft,
        _ => DirectionEnum.LowerRight,
    };

    public void Add(CharacterAnimation animation, DirectionEnum direction, FigureClip clip)
    {
        if (_clips.TryGetValue((animation, direction), out var last) && last != clip && last.IsAlive())
            last.Owner.Destroy();
        _clips[(animation, direction)] = clip;
    }

    /// <summary>Turned to the wanted side; null when there is neither.</summary>
    public FigureClip? Get(CharacterAnimation animation, DirectionEnum direction)
    {
        var clip = _clips.GetValueOrDefault((animation, direction)).Alive();
        bool isMirrored = clip is null;
        clip ??= _clips.GetValueOrDefault((animation, GetMirrorDirection(direction))).Alive();
        clip?.Owner.LocalScale = new Vector3(isMirrored ? -1 : 1, 1, 1);
        return clip;
    }
}
