/*
 * Resolves the names in a clip to live objects and members once, so that each later write only
 * evaluates tracks and sets values. ClipBindings makes and keeps one ClipBinding per clip, whose
 * constructor turns each track into a TrackWriter and gathers what fails as faults instead of
 * throwing. NumberWriter sets its blended value on each write; StepWriter sets a parsed value only
 * when the key changes, and so needs Restart when a clip is played again. The player writes the
 * pose before it calls moments, so the called methods find the object as it is at that time.
 */
namespace Engine;

/// <summary>A clip tied to an object: which member of which part each track writes, and whom its moments call.</summary>
internal sealed class ClipBinding
{
    private readonly SceneObject _root;
    private readonly List<TrackWriter> _writers = [];

    public ClipBinding(SceneObject root, Clip clip)
    {
        _root = root;
        foreach (var track in clip.Tracks)
        {
            // A track that can't be bound becomes a fault and gets no writer, while the others
            // still play.
            try
            {
                _writers.Add(Bind(root, track, clip));
            }
            catch (FormatException e)
            {
                Faults.Add($"{root.Path}, clip {clip}: {e.Message}");
            }
        }
        foreach (var moment in clip.Moments)
        {
            // This only reports. The method is looked up again when the moment comes, so a
            // component added by then can still answer.
            if (!MomentCalls.CanCall(root, moment.Name))
                Faults.Add($"{root.Path}, clip {clip}: no component has a public method {moment.Name} for the moment at {moment.Time}");
        }
    }

    public List<string> Faults { get; } = [];

    public void Write(float time)
    {
        foreach (var writer in _writers)
            writer.Write(time);
    }

    /// <summary>Texts, pictures and switches are written anew, even if the clip last left them as they should be.</summary>
    public void Restart()
    {
        foreach (var writer in _writers)
            writer.Restart();
    }

    public void CallMoments(Playback playback)
    {
        while (playback.TakeMoment(out var moment))
        {
            // Asked anew for each moment, since the method called for one may destroy the object.
            // The remaining moments are still taken from the playback, but call nothing.
            if (!_root.IsDestroyed)
                MomentCalls.Call(_root, moment);
        }
    }

    private static TrackWriter Bind(SceneObject root, ClipTrack track, Clip clip)
    {
        var part = track.Part.Length == 0 ? root : root.Find(track.Part) ?? throw new FormatException($"there is no part {track.Part}");
        var (target, member, axis) = FindMember(part, track.Member);
        // Numbers are blended only if the member is made of numbers too. Otherwise, as with
        // numeric keys for a string or an enum, the track falls through to its texts and changes
        // in steps.
        if (track.Numbers > 0 && NumberMember.Of(member) is { } numbers)
            return new NumberWriter(track, target, numbers, axis);
        // A step replaces the whole member, so it can't serve a single axis.
        if (axis.Length > 0)
            throw new FormatException($"{member} has no {axis}");
        return new StepWriter(track, target, member, [.. track.Texts.Select(text => Parse(member.Type, text, clip))]);
    }

    /// <summary>"position", "position.x", "SpriteRenderer.color" or "color" of whichever component has one.</summary>
    private static (IMortal Target, Member Member, string Axis) FindMember(SceneObject part, string name)
    {
        string[] words = name.Split('.');
        // The object's own members go before those of its components, so "position.x" ends here
        // with axis "x".
        if (Members.Of(typeof(SceneObject)).Find(words[0]) is { } own)
            return (part, own, words.ElementAtOrDefault(1) ?? "");
        foreach (var component in part.Components)
        {
            var members = Members.Of(component.GetType());
            // With a component name in front, the axis is the third word: "SpriteRenderer.color.a"
            // gives member color and axis "a". The first component that fits either form wins.
            if (words.Length > 1 && component.GetType().Name.Equals(words[0], StringComparison.OrdinalIgnoreCase) && members.Find(words[1]) is { } named)
                return (component, named, words.ElementAtOrDefault(2) ?? "");
            if (members.Find(words[0]) is { } any)
                return (component, any, words.ElementAtOrDefault(1) ?? "");
        }
        throw new FormatException($"{part.Name} has no member {name}");
    }

    private static object? Parse(Type type, string text, Clip clip)
    {
        if (type == typeof(string))
            return text;
        // For all types but string an empty text means null, which lets a key take a picture away.
        if (text.Length == 0)
            return null;
        return AssetKinds.IsAsset(type)
            ? Assets.Resolve(type, text, clip.Package) ?? throw new FormatException($"there is no {type.Name} {text}")
            : TextValues.Parse(type, text);
    }
}

/// <summary>The bindings of one component, made when a clip is first played.</summary>
internal sealed class ClipBindings
{
    private readonly Dictionary<Clip, ClipBinding> _known = [];

    public ClipBinding Of(SceneObject owner, Clip clip)
    {
        if (_known.TryGetValue(clip, out var known))
            return known;
        var binding = new ClipBinding(owner, clip);
        foreach (string fault in binding.Faults)
            EngineLog.Error(fault);
        // Kept even when it has faults, so these are logged once and not at each play.
        return _known[clip] = binding;
    }

    /// <summary>
    /// A binding holds on to the parts it found when it was made. After this the next use looks
    /// them up anew.
    /// </summary>
    public void Clear() => _known.Clear();
}

internal abstract class TrackWriter
{
    public abstract void Write(float time);

    /// <summary>
    /// Does nothing here, because a writer that sets its value each time has nothing to forget.
    /// </summary>
    public virtual void Restart() { }
}

internal sealed class NumberWriter(ClipTrack track, IMortal target, NumberMember member, string axis) : TrackWriter
{
    /// <summary>
    /// The index into the Vector4, or -1 without an axis; "y" and "g" both give 1.
    /// </summary>
    private readonly int _axis = axis.Length == 0
        ? -1
        : "xyzw".Contains(axis) ? "xyzw".IndexOf(axis, StringComparison.Ordinal) : "rgba".IndexOf(axis, StringComparison.Ordinal);

    // [x, y] for something with more numbers leaves the others as they are.
    private readonly bool _isPart = axis.Length > 0 || (track.Numbers > 1 && track.Numbers < member.Count);

    public override void Write(float time)
    {
        if (target.IsDestroyed)
            return;
        var value = track.At(time);
        if (_isPart)
        {
            // Reads the present value first, so that the untouched places survive: [5, 6] written
            // to (1, 2, 3) leaves (5, 6, 3), and 7 for axis y leaves (1, 7, 3).
            var whole = member.Read(target);
            if (_axis >= 0)
                whole[_axis] = value.X;
            for (int i = 0; _axis < 0 && i < track.Numbers; i++)
                whole[i] = value[i];
            value = whole;
        }
        member.Write(target, value);
    }
}

internal sealed class StepWriter(ClipTrack track, IMortal target, Member member, object?[] values) : TrackWriter
{
    /// <summary>
    /// The index of the key last set. No key has -1, so the next write is certain to set one.
    /// </summary>
    private int _shown = -1;

    public override void Write(float time)
    {
        int key = track.KeyAt(time);
        // Between keys the member is left alone, so a change made by others stays until the next
        // key. Before the first key KeyAt gives 0, so the first value shows from the start.
        if (key == _shown || target.IsDestroyed)
            return;
        _shown = key;
        member.Set(target, values[key]);
    }

    public override void Restart() => _shown = -1;
}

/// <summary>Quick access to a member that is made of up to four numbers.</summary>
internal sealed class NumberMember
{
    /// <summary>
    /// Shared by all bindings. Null is stored as well, so a member that isn't made of numbers is
    /// examined only once.
    /// </summary>
    private static readonly Dictionary<Member, NumberMember?> Known = [];

    private NumberMember(int count, Func<object, Vector4> read, Action<object, Vector4> write) => (Count, Read, Write) = (count, read, write);

    public int Count { get; }

    public Func<object, Vector4> Read { get; }

    public Action<object, Vector4> Write { get; }

    /// <summary>Null when it is something else.</summary>
    public static NumberMember? Of(Member member)
    {
        if (!Known.TryGetValue(member, out var known))
            Known[member] = known = Create(member);
        return known;
    }

    /// <summary>
    /// An enum based on int has the type code Int32 too, hence the guard, which leaves it to be
    /// written in steps. Blended values for an int member are rounded: 2.6 is written as 3.
    /// </summary>
    private static NumberMember? Create(Member member) => Type.GetTypeCode(Nullable.GetUnderlyingType(member.Type) ?? member.Type) switch
    {
        TypeCode.Single => Create<float>(member, 1, static v => new(v), static v => v.X),
        TypeCode.Int32 when !member.Type.IsEnum => Create<int>(member, 1, static v => new(v), static v => (int)MathF.Round(v.X)),
        _ when Is<Vector2>(member) => Create<Vector2>(member, 2, static v => new(v, 0, 0), static v => new(v.X, v.Y)),
        _ when Is<Vector3>(member) => Create<Vector3>(member, 3, static v => new(v, 0), static v => v.AsVector3()),
        _ when Is<Vector4>(member) => Create<Vector4>(member, 4, static v => v, static v => v),
        _ when Is<Color>(member) => Create<Color>(member, 4, static v => v.ToVector(), Color.FromVector),
        _ => null,
    };

    private static bool Is<T>(Member member) where T : struct => member.Type == typeof(T) || member.Type == typeof(T?);

    private static NumberMember Create<T>(Member member, int count, Func<T, Vector4> from, Func<Vector4, T> to) where T : struct
    {
        if (member.Type == typeof(T))
        {
            var (get, set) = (member.Getter<T>(), member.Setter<T>());
            return new NumberMember(count, o => from(get(o)), (o, v) => set(o, to(v)));
        }
        // A nullable member without a value reads as zeros, so writing only x = 5 to an empty
        // Vector3 makes it (5, 0, 0).
        var (getMaybe, setMaybe) = (member.Getter<T?>(), member.Setter<T?>());
        return new NumberMember(count, o => from(getMaybe(o).GetValueOrDefault()), (o, v) => setMaybe(o, to(v)));
    }
}
