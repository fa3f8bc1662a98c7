namespace Engine;

/// <summary>
/// Shows a skeleton and plays its animations, in the world and among the interface. Two can play at once: while any does,
/// each frame starts from the rest pose, then comes track 0, then track 1. Without any the last pose stays.
/// </summary>
public sealed class Skeleton : Graphic, IMoving
{
    /// <summary>Half the width of a streak of light, as a part of its way.</summary>
    private const float GleamReach = 0.2f;
    private const int GleamSquares = 8;

    private static readonly Vector2[] Corners = [new(0, 0), new(1, 0), new(1, 1), new(0, 1)];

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
        _tracks[track].Playback?.IsStopped = true;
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
            var place = picture.Place * _bones[picture.Bone];
            if (look.Gleam is { } gleam)
                AddGleam(mesh, sprite, place, look.Color, gleam, picture.Additive);
            else
                AddPicture(mesh, sprite, place, Tint.From(Color.FromVector(look.Color), additive: picture.Additive));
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
        foreach (var corner in Corners)
            AddCorner(mesh, sprite, place, corner, tint);
        mesh.CloseQuad();
    }

    /// <summary>
    /// The streak runs along the diagonal at which squares are parted into triangles, so that its edges stay straight and soft
    /// with a few of them.
    /// </summary>
    private static void AddGleam(Mesh mesh, Sprite sprite, in Matrix3x2 place, Vector4 color, float gleam, bool isAdditive)
    {
        if (gleam is <= 0 or >= 1)
            return;
        float middle = gleam * (1 + 2 * GleamReach) - GleamReach;
        mesh.Use(sprite.Texture);
        for (int i = 0; i < GleamSquares * GleamSquares; i++)
        {
            var square = new Vector2(i % GleamSquares, i / GleamSquares);
            if (MathF.Abs(Along(square / GleamSquares) - middle) > GleamReach + 1f / GleamSquares)
                continue;
            foreach (var corner in Corners)
            {
                var at = (square + corner) / GleamSquares;
                float light = Math.Max(1 - MathF.Abs(Along(at) - middle) / GleamReach, 0);
                AddCorner(mesh, sprite, place, at, Tint.From(Color.FromVector(color), light, isAdditive));
            }
            mesh.CloseQuad();
        }

        // 0 at the upper left, 1 at the lower right.
        static float Along(Vector2 at) => (at.X - at.Y + 1) / 2;
    }

    /// <param name="at">From (0, 0) at the lower left of what is kept of the picture to (1, 1).</param>
    private static void AddCorner(Mesh mesh, Sprite sprite, in Matrix3x2 place, Vector2 at, Tint tint)
    {
        var kept = sprite.Kept;
        var pixel = kept.Min + at * kept.Size;
        mesh.Add(new Vertex
        {
            Position = new Vector3(Vector2.Transform((pixel - sprite.Pivot * sprite.Size) / sprite.PixelsPerUnit, place), 0),
            Uv = sprite.ToTexture(pixel),
            Tint = tint,
            Layer = (ushort)sprite.Layer,
        });
    }
}
