using System.Globalization;

namespace Engine;

/// <summary>Where new particles start.</summary>
public enum ParticleShape
{
    Point,
    Circle,
    Ring,
    Box,
}

/// <summary>Two numbers between which each particle has its own. As text: "1" or "0.5 1.5".</summary>
public readonly record struct Range2(float Low, float High) : IParsable<Range2>
{
    public Range2(float both)
        : this(both, both) { }

    public static Range2 Parse(string text, IFormatProvider? provider = null) =>
        TryParse(text, provider, out var range) ? range : throw new FormatException($"\"{text}\" is no range.");

    public static bool TryParse(string? text, IFormatProvider? provider, out Range2 range)
    {
        string[] words = text?.Split(' ', StringSplitOptions.RemoveEmptyEntries) ?? [];
        range = default;
        if (words.Length is not (1 or 2)
            || !float.TryParse(words[0], CultureInfo.InvariantCulture, out float low)
            || !float.TryParse(words[^1], CultureInfo.InvariantCulture, out float high))
        {
            return false;
        }
        range = new Range2(low, high);
        return true;
    }

    internal float Pick(Random random) => Low + (High - Low) * random.NextSingle();
}

/// <summary>Many small pictures that come, fly and vanish.</summary>
public sealed class Particles : Graphic
{
    private static readonly Matrix4x4 World = Matrix4x4.Identity;

    private readonly Random _random = new();
    private Particle[] _live = [];
    private float _due;
    private float _age;
    private bool _burstWaits;
    private FrameClock _clock;

    private struct Particle
    {
        public Vector3 Place;
        public Vector3 Speed;
        public float Age;
        public float Life;
        public float Size;
        public float Angle;
        public float Spin;
        public Color Color;
        public int Picture;
    }

    /// <summary>Each particle takes one of these.</summary>
    [Authored]
    public List<Sprite> Sprites { get; set; } = [];

    /// <summary>New ones a second.</summary>
    [Authored]
    public float Rate { get; set; } = 10;

    /// <summary>New ones come; those that live go on when this is off.</summary>
    [Authored]
    public bool Emits { get; set; } = true;

    /// <summary>At each activation these come at once.</summary>
    [Authored]
    public int Burst { get; set; }

    /// <summary>Seconds for which new ones come after an activation; 0 for ever.</summary>
    [Authored]
    public float Duration { get; set; }

    [Authored]
    public int Most { get; set; } = 500;

    /// <summary>Seconds.</summary>
    [Authored]
    public Range2 Life { get; set; } = new(1);

    /// <summary>Largest side of the picture in units.</summary>
    [Authored]
    public Range2 Size { get; set; } = new(10);

    /// <summary>Units a second.</summary>
    [Authored]
    public Range2 Speed { get; set; } = new(50);

    /// <summary>Degrees, 0 to the right and 90 up. Circles and rings send theirs outwards instead when <see cref="Outwards"/> is on.</summary>
    [Authored]
    public Range2 Direction { get; set; } = new(0, 360);

    [Authored]
    public bool Outwards { get; set; }

    /// <summary>Degrees a second.</summary>
    [Authored]
    public Range2 Spin { get; set; }

    [Authored]
    public Range2 Angle { get; set; }

    /// <summary>Units a second, each second.</summary>
    [Authored]
    public Vector2 Gravity { get; set; }

    /// <summary>Part of the speed that is lost each second.</summary>
    [Authored]
    public float Drag { get; set; }

    [Authored]
    public ParticleShape Shape { get; set; }

    /// <summary>Width and height of the box, or of the circle.</summary>
    [Authored]
    public Vector2 Area { get; set; }

    /// <summary>Multiplies the colour of what is born from now on.</summary>
    [Authored]
    public Color StartColor { get; set; } = Color.White;

    /// <summary>Over each one's life.</summary>
    [Authored]
    public Gradient Gradient { get; set; } = Gradient.FadeOut;

    /// <summary>Factor of the size over each one's life.</summary>
    [Authored]
    public Curve? SizeCurve { get; set; }

    /// <summary>Once born they don't follow the object.</summary>
    [Authored]
    public bool InWorld { get; set; } = true;

    /// <summary>Length of a streak behind each, in seconds of its way; 0 for none.</summary>
    [Authored]
    public float Trail { get; set; }

    [Authored]
    public float SimulationSpeed { get; set; } = 1;

    [Authored]
    public Clock Clock { get; set; }

    /// <summary>Draws all particles to itself, wherever it is.</summary>
    [Authored]
    public SceneObject? Magnet { get; set; }

    /// <summary>Units a second, each second.</summary>
    [Authored]
    public float MagnetPull { get; set; } = 500;

    public int Count { get; private set; }

    protected internal override ref readonly Matrix4x4 Space => ref InWorld ? ref World : ref base.Space;

    public void Emit(int count)
    {
        for (; count > 0 && Count < Most; count--)
        {
            if (Count == _live.Length)
                Array.Resize(ref _live, Math.Max(16, Count * 2));
            _live[Count++] = Create();
        }
        MarkChanged();
    }

    public void Clear()
    {
        Count = 0;
        MarkChanged();
    }

    // Whoever makes a copy places it only afterwards, so the burst waits for the end of the frame.
    protected internal override void OnEnabled() => (_age, _due, _burstWaits) = (0, 0, true);

    protected internal override void OnDisabled() => Clear();

    protected internal override void OnLateFrame() => Advance(_clock.Delta(this, Clock));

    /// <summary>Moves time on by hand, as for a start in full swing.</summary>
    public void Advance(float seconds)
    {
        if (_burstWaits && Emits)
            Emit(Burst);
        _burstWaits = false;
        seconds *= SimulationSpeed;
        if (seconds <= 0)
            return;
        Move(seconds);
        _age += seconds;
        if (Emits && (Duration <= 0 || _age <= Duration))
        {
            _due += Rate * seconds;
            int count = (int)_due;
            _due -= count;
            Emit(count);
        }
        MarkChanged();
    }

    private void Move(float seconds)
    {
        var pull = Magnet.Alive()?.Position;
        if (pull is { } place && !InWorld)
            pull = Owner.WorldToLocal(place);
        float kept = MathF.Max(0, 1 - Drag * seconds);
        int living = 0;
        for (int i = 0; i < Count; i++)
        {
            ref var particle = ref _live[i];
            particle.Age += seconds;
            if (particle.Age >= particle.Life)
                continue;
            particle.Speed = particle.Speed * kept + new Vector3(Gravity, 0) * seconds;
            if (pull is { } target && Vector3.DistanceSquared(target, particle.Place) > 1e-6f)
                particle.Speed += Vector3.Normalize(target - particle.Place) * (MagnetPull * seconds);
            particle.Place += particle.Speed * seconds;
            particle.Angle += particle.Spin * seconds;
            _live[living++] = particle;
        }
        Count = living;
    }

    private Particle Create()
    {
        var (sin, cos) = MathF.SinCos(_random.NextSingle() * MathF.Tau);
        var around = new Vector2(cos, sin);
        var start = Shape switch
        {
            ParticleShape.Circle => around * MathF.Sqrt(_random.NextSingle()) * Area / 2,
            ParticleShape.Ring => around * Area / 2,
            ParticleShape.Box => new Vector2(_random.NextSingle() - 0.5f, _random.NextSingle() - 0.5f) * Area,
            _ => Vector2.Zero,
        };
        float direction = Direction.Pick(_random) * (MathF.PI / 180);
        var way = Outwards ? around : new Vector2(MathF.Cos(direction), MathF.Sin(direction));
        var (place, speed) = (new Vector3(start, 0), new Vector3(way * Speed.Pick(_random), 0));
        float scale = 1;
        if (InWorld)
        {
            place = Owner.LocalToWorld(place);
            speed = Vector3.TransformNormal(speed, Owner.ToWorld);
            scale = Owner.WorldScale.Y;
        }
        return new Particle
        {
            Place = place,
            Speed = speed,
            Life = Life.Pick(_random),
            Size = Size.Pick(_random) * scale,
            Angle = Angle.Pick(_random),
            Spin = Spin.Pick(_random),
            Color = StartColor,
            Picture = Sprites.Count > 1 ? _random.Next(Sprites.Count) : 0,
        };
    }

    protected override void Build(Mesh mesh)
    {
        for (int i = 0; i < Count; i++)
        {
            ref readonly var particle = ref _live[i];
            float part = particle.Age / particle.Life;
            var sprite = particle.Picture < Sprites.Count ? Sprites[particle.Picture] : Sprite.White;
            float size = particle.Size * (SizeCurve?.At(part) ?? 1);
            Tint tint = particle.Color * Gradient.At(part);
            if (Trail > 0)
                AddStreak(mesh, particle, size, tint);
            AddPicture(mesh, particle, sprite, size, tint);
        }
    }

    private static void AddPicture(Mesh mesh, in Particle particle, Sprite sprite, float size, Tint tint)
    {
        var half = sprite.Size * (size / 2 / Math.Max(sprite.Size.X, sprite.Size.Y));
        int first = mesh.VertexCount;
        mesh.Add(sprite, new Rect(-half.X, -half.Y, half.X * 2, half.Y * 2), tint);
        var (sin, cos) = MathF.SinCos(particle.Angle * (MathF.PI / 180));
        foreach (ref var vertex in mesh.Vertices[first..])
        {
            var corner = vertex.Position;
            vertex.Position = particle.Place + new Vector3(corner.X * cos - corner.Y * sin, corner.X * sin + corner.Y * cos, 0);
        }
    }

    private void AddStreak(Mesh mesh, in Particle particle, float size, Tint tint)
    {
        var end = particle.Place - particle.Speed * MathF.Min(Trail, particle.Age);
        ReadOnlySpan<RibbonPoint> points = [new(particle.Place, size * 0.6f, tint), new(end, 0, new Tint(0))];
        Ribbon.Add(mesh, points, Sprite.White);
    }
}
