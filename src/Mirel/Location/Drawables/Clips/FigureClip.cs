using Bundles;

namespace Mirel.Location.Drawables;

/// <summary>
/// One animation of a skeleton as an object of its own. "people/avatar/lower-left/walk" is the animation "walk" of the
/// skeleton "people/avatar/lower-left"; the name of a skeleton alone means its first one.
/// </summary>
public sealed class FigureClip : Component
{
    private Skeleton _skeleton = null!;
    private Playback? _playback;
    private string _animation = "";

    /// <summary>It has come to its end, and does not repeat.</summary>
    public event Action? Stopped;

    public bool Loops { get; set; } = true;

    public bool IsLoaded => _skeleton.Data is not null;

    /// <summary>In seconds.</summary>
    public float Duration => _skeleton.Data?.Find(_animation)?.Length ?? 0;

    /// <summary>From 0 at its start to 1 at its end.</summary>
    public float Phase => _playback?.NormalizedTime ?? 0;

    public Color Color { set => _skeleton.Color = value; }

    /// <summary>Around all that it shows, in the world.</summary>
    public Bounds Bounds => _skeleton.Bounds;

    /// <summary>Goes on while the game's time stands still.</summary>
    public bool IgnoresTimeScale { set => _skeleton.Clock = value ? Clock.Real : Clock.Game; }

    /// <summary>A hidden object that will show an animation.</summary>
    /// <param name="material">Null for one that no dusk dims.</param>
    public static FigureClip Create(string name, SceneObject parent, bool loops, Material? material)
    {
        var owner = new SceneObject(name, parent) { Active = false };
        var clip = owner.Add<FigureClip>();
        clip._skeleton = owner.Add<Skeleton>();
        clip._skeleton.Material = material;
        clip._skeleton.Completed += (_, playback) =>
        {
            if (playback == clip._playback && !clip.Loops)
                clip.Stopped?.Invoke();
        };
        clip.Loops = loops;
        return clip;
    }

    /// <summary>Brings the pictures: those of the game itself, else those of the package with this name.</summary>
    /// <param name="completeHandler">Told whether the animation is there.</param>
    public void LoadClip(string name, Action<bool> completeHandler)
    {
        int slash = name.LastIndexOf('/');
        if (Assets.Get<SkeletonData>(name) is { } whole)
            completeHandler(Take(whole, whole.Animations is [var first, ..] ? first.Name : ""));
        else if (slash > 0 && Assets.Get<SkeletonData>(name[..slash]) is { } data)
            completeHandler(Take(data, name[(slash + 1)..]));
        else
            new LoadSkeletonCommand(name).ExecuteThen(load => completeHandler(
                load.SkeletonAsset is { Animations: [var first, ..] } loaded && this.IsAlive() && Take(loaded, first.Name)));
    }

    /// <param name="phase">From 0 at its start to 1 at its end.</param>
    public void Play(float phase)
    {
        _playback = _skeleton.Play(_animation, Loops);
        if (_playback is null)
            return;
        _playback.NormalizedTime = phase;
        _skeleton.Update(0);
    }

    /// <summary>Shows or hides the first picture with this in its name.</summary>
    public void ShowPicture(string partOfName, bool isShown) => _skeleton.ShowPicture(partOfName, isShown);

    private bool Take(SkeletonData data, string animation)
    {
        if (data.Find(animation) is null)
        {
            Log.Error(this, $"The skeleton {data.Name} has no animation '{animation}'");
            return false;
        }
        (_skeleton.Data, _animation) = (data, animation);
        return true;
    }
}
