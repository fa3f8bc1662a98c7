namespace Mirel.Location;

/// <summary>
/// What the avatar's work does to a thing: at each stroke that is heard it tilts away, and chips fly. Templates bear the name
/// of the sound.
/// </summary>
public sealed class WorkFX : Component
{
    private const string Folder = "Animation/";

    /// <summary>Of one stroke, as parts of the whole tilt.</summary>
    private static readonly Curve Swing = new(new CurveKey(0, 0), new CurveKey(0.04f, 1), new CurveKey(0.13f, -0.3f), new CurveKey(0.22f, 0));

    [Authored] private Particles _chips;

    /// <summary>At each stroke.</summary>
    [Authored] private int _count = 5;

    /// <summary>Seconds from the beginning of the sound.</summary>
    [Authored] private List<float> _strokes = [];

    /// <summary>In degrees.</summary>
    [Authored] private float _tilt = 4;

    private LocationObject _thing = null!;

    /// <returns>Null for sounds of lamps, spells and animals.</returns>
    public static SceneObject? Find(string? sound) => Assets.Get<SceneObject>(Folder + sound);

    public static void ApplyTo(LocationObject thing, string sound)
    {
        if (thing.SceneObject is not { } view || InterfaceNeighbours.Debug.IsWorldHurried || Find(sound) is not { } template)
            return;
        var work = template.Copy(view.Parent);
        work.Position = new Vector3(thing.GetPictureBounds().Center, ObjectsZSorter.LOCATION_UI_Z);
        work.Get<WorkFX>()!._thing = thing;
    }

    protected override void OnStart() => StartRoutine(Work());

    private IEnumerator<Wait> Work()
    {
        // Away from who works.
        bool isOnTheRight = _thing.Location.Avatar.GetAvatarObject() is { SceneObject.Position.X: var x } && x > Owner.Position.X;
        float tilt = isOnTheRight ? _tilt : -_tilt;
        double start = Time.Now;
        foreach (float stroke in _strokes)
        {
            while (Time.Now - start < stroke)
                yield return Wait.NextFrame;
            _chips.Emit(_count);
            for (float since = 0; since < Swing.End && !_thing.IsDestroyed; since = (float)(Time.Now - start) - stroke)
            {
                _thing.Drawable.Tilt(tilt * Swing.At(since));
                yield return Wait.NextFrame;
            }
        }
        _thing.Drawable.Alive()?.Tilt(0);
        Owner.Destroy(_chips.Life.High);
    }
}
