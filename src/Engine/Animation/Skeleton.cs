using System.Numerics;

namespace Engine;

/// <summary>
/// Shows a skeleton and plays its animations, in the world and among the interface. Two can play at once: while any does,
/// each frame starts from the rest pose, then comes track 0, then track 1. Without any the last pose stays.
/// </summary>
public sealed class Skeleton : Graphic, IMoving
{
    private readonly Track[] _tracks = new Track[2];
    private BonePose[] _poses = [];
    private Matrix3x2[] _bones = [];
    private PictureLook[] _rest = [];
    private PictureLook[] _looks = [];
    private readonly HashSet<int> _hidden = [];
    private FrameClock _clock;

    private struct Track
    {
        public Playback? Playback;
        public SkeletonClip Clip;
        public long StartedIn;
        public int RoundsTold;
    }

    /// <summary>An animation has come to its end; one that repeats does so in every round.</summary>
    public event Action<Skeleton, Playback>? Completed;

    /// <summary>An animation has passed one of its marked moments.</summary>
    public event Action<Skeleton, ClipMoment>? MomentPassed;

    [Authored]
    public SkeletonData? Data
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Array.Clear(_tracks);
            _hidden.Clear();
            _poses = new BonePose[value?.Bones.Length ?? 0];
            _bones = new Matrix3x2[_poses.Length];
            _rest = [.. value?.Looks ?? []];
            _looks = new PictureLook[_rest.Length];
            DressRest();
            ShowRestPose();
        }
    }

    /// <summary>Pictures in place of some of the usual ones; empty for none.</summary>
    [Authored]
    public string Skin
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            DressRest();
            Pose();
        }
    } = "";

    /// <summary>Repeated from the start, as long as nothing else is asked for.</summary>
    [Authored]
    public string Animation { get; set; } = "";

    [Authored]
    public Clock Clock { get; set; }

    [Authored]
    public float TimeScale { get; set; } = 1;

    /// <summary>Its animations stand still; <see cref="Update"/> still moves them.</summary>
    [Authored]
    public bool IsFrozen { get; set; }

    /// <summary>Plays an animation in place of what the track played. Null when there is none of this name.</summary>
    /// <param name="loop">Null leaves it to the animation.</param>
    public Playback? Play(string animation, bool? loop = null, int track = 0)
    {
        if (Data?.Clips.GetValueOrDefault(animation) is not { } clip)
        {
            EngineLog.Error($"{Owner.Path}: skeleton {Data} has no animation {animation}");
            return null;
        }
        Clear(track);
        var playback = new Playback(clip.Clip, loop is { } repeats ? repeats ? ClipWrap.Loop : ClipWrap.Once : null);
        _tracks[track] = new Track { Playback = playback, Clip = clip, StartedIn = Time.Frame };
        return playback;
    }

    public Playback? PlaybackOf(int track) => _tracks[track].Playback;

    /// <summary>Ends what a track plays. The pose stays until something else is played.</summary>
    public void Clear(int track)
    {
        if (_tracks[track].Playback is { } playback)
            playback.IsStopped = true;
        _tracks[track] = default;
    }

    public void Clear()
    {
        Clear(0);
        Clear(1);
    }

    public void ShowRestPose()
    {
        if (Data is null)
            return;
        Data.Setup.CopyTo(_poses, 0);
        _rest.CopyTo(_looks, 0);
        PlaceBones();
    }

    /// <summary>Moves the animations on by so many seconds and shows the pose at once; 0 shows what was just played.</summary>
    public void Update(float seconds) => Advance(seconds * TimeScale, startsNow: false);

    /// <summary>Shows or hides the first picture with this in its name, whatever the animations do.</summary>
    public void ShowPicture(string partOfName, bool isShown)
    {
        int picture = Array.FindIndex(Data?.Pictures ?? [], candidate => candidate.Name.Contains(partOfName, StringComparison.Ordinal));
        if (picture >= 0 && (isShown ? _hidden.Remove(picture) : _hidden.Add(picture)))
            MarkChanged();
    }

    public int FindBone(string name) => Data?.FindBone(name) ?? -1;

    /// <summary>From a bone to the skeleton's object.</summary>
    public Matrix3x2 BoneToObject(int bone) => _bones[bone];

    public Vector3 BoneInWorld(int bone) => Owner.LocalToWorld(new Vector3(_bones[bone].Translation, 0));

    void IMoving.Move()
    {
        if (!IsFrozen)
            Advance(_clock.Delta(this, Clock) * TimeScale, startsNow: true);
    }

    protected override void Build(Mesh mesh)
    {
        if (Data is null)
            return;
        for (int i = 0; i < _looks.Length; i++)
        {
            ref readonly var look = ref _looks[i];
            if (look.Sprite is not { } sprite || look.Color.W <= 0 || _hidden.Contains(i))
                continue;
            var picture = Data.Pictures[i];
            AddPicture(mesh, sprite, picture.Place * _bones[picture.Bone], Tint.From(Color.FromVector(look.Color), additive: picture.Additive));
        }
    }

    private protected override void Join()
    {
        base.Join();
        Game.Current.Motion.Add(this);
        if (Animation.Length > 0 && _tracks[0].Playback is null && Play(Animation, loop: true) is not null)
            Update(0);
    }

    private protected override void Leave()
    {
        base.Leave();
        Game.Current.Motion.Remove(this);
    }

    /// <param name="startsNow">What was played in this frame shows its beginning.</param>
    private void Advance(float seconds, bool startsNow)
    {
        bool moves = false;
        foreach (ref var track in _tracks.AsSpan())
        {
            if (track.Playback is not { HasEnded: false } playback)
                continue;
            playback.Advance(startsNow && track.StartedIn == Time.Frame ? 0 : seconds);
            moves = true;
        }
        if (!moves)
            return;
        Pose();
        for (int i = 0; i < _tracks.Length; i++)
            Tell(i);
    }

    private void Tell(int number)
    {
        ref var track = ref _tracks[number];
        if (track.Playback is not { } playback)
            return;
        int completions = playback.Rounds - track.RoundsTold;
        track.RoundsTold = playback.Rounds;
        while (playback.TakeMoment(out var moment))
            MomentPassed?.Invoke(this, moment);
        for (; completions > 0; completions--)
            Completed?.Invoke(this, playback);
    }

    private void Pose()
    {
        if (Data is null || (_tracks[0].Playback is null && _tracks[1].Playback is null))
            return;
        Data.Setup.CopyTo(_poses, 0);
        _rest.CopyTo(_looks, 0);
        foreach (ref readonly var track in _tracks.AsSpan())
        {
            if (track.Playback is { } playback)
                track.Clip.Pose(playback.Time, Data.Setup, _poses, _looks);
        }
        PlaceBones();
    }

    private void PlaceBones()
    {
        var bones = Data!.Bones;
        for (int i = 0; i < bones.Length; i++)
        {
            var place = _poses[i].ToMatrix();
            _bones[i] = bones[i].Parent < 0 ? place : place * _bones[bones[i].Parent];
        }
        MarkChanged();
    }

    private void DressRest()
    {
        if (Data is null)
            return;
        for (int i = 0; i < _rest.Length; i++)
            _rest[i].Sprite = _looks[i].Sprite = Data.Looks[i].Sprite;
        foreach (var (picture, sprite) in Data.SkinPictures.GetValueOrDefault(Skin) ?? [])
            _rest[picture].Sprite = _looks[picture].Sprite = sprite;
        MarkChanged();
    }

    private static void AddPicture(Mesh mesh, Sprite sprite, in Matrix3x2 place, Tint tint)
    {
        mesh.Use(sprite.Texture);
        var kept = sprite.Kept;
        var pivot = sprite.Pivot * sprite.Size;
        var vertex = new Vertex { Tint = tint, Layer = (ushort)sprite.Layer };
        ReadOnlySpan<Vector2> corners = [kept.Min, new(kept.Right, kept.Y), new(kept.Right, kept.Top), new(kept.X, kept.Top)];
        foreach (var corner in corners)
        {
            vertex.Position = new Vector3(Vector2.Transform((corner - pivot) / sprite.PixelsPerUnit, place), 0);
            vertex.Uv = sprite.ToTexture(corner);
            mesh.Add(vertex);
        }
        mesh.CloseQuad();
    }
}
