namespace Mirel.Story;

/// <summary>
/// How a person looks. Those with a skeleton in "people" live: they breathe, blink, move their mouth while they speak, and
/// what follows the first "_" in their name is their expression, and the second a gesture that they make once ("ilvie_glad_clap"). Of all others
/// there is a picture.
/// </summary>
public sealed class PersonFigure : Component
{
    private const string Skeletons = "people/";
    private const string Pictures = "characters";
    private const string Idle = "idle";
    private const string Talk = "talk";

    /// <summary>The expression without a skin of its own.</summary>
    private const string Calm = "calm";

    /// <summary>Side of the sheets that people are drawn on.</summary>
    private const float SheetSize = 440;

    [Authored] private Skeleton? _skeleton;
    [Authored] private Image? _picture;

    private Playback? _gesture;

    /// <summary>The one that shows; empty for nobody.</summary>
    public string Person { get; private set; } = "";

    public Color Color
    {
        set
        {
            _skeleton!.Color = value;
            _picture!.Color = value;
        }
    }

    /// <summary>The name of "ilvie_glad" is that of "ilvie".</summary>
    public static string GetName(string person) => person.Length > 0 ? Localization.String(Split(person).Id) : "";

    public void Show(string person)
    {
        if (Person == person)
            return;
        var (id, expression, gesture) = Split(person);
        bool isSame = Split(Person).Id == id;
        Person = person;
        var data = id.Length > 0 ? Assets.Get<SkeletonData>(Skeletons + id) : null;
        _skeleton!.Owner.Active = data is not null;
        _picture!.Owner.Active = data is null && person.Length > 0;
        if (data is not null)
        {
            _skeleton.Data = data;
            _skeleton.Skin = expression;
            _skeleton.Owner.LocalScale = new(Owner.Area!.Size.Y / SheetSize);
            if (data.Find(gesture) is not null)
                _gesture = _skeleton.Play(gesture, loop: false);
            else if (!isSame)
                _skeleton.Play(Idle, loop: true);
        }
        else if (person.Length > 0)
        {
            ImageLoader.Instance.SetSpriteToImage(_picture, new TokenLibObject(person, Pictures));
        }
    }

    public void SetTalking(bool isTalking)
    {
        if (_skeleton!.Data is not { } data)
            return;
        if (!isTalking || data.Find(Talk) is null)
        {
            _skeleton.Clear(track: 1);
            return;
        }
        _skeleton.Play(Talk, loop: true, track: 1);
        var (id, expression, _) = Split(Person);
        AudioManager.PlayVoice(id, expression);
    }

    protected override void OnCreated() => _skeleton.Alive()?.Completed += (skeleton, playback) =>
    {
        if (playback == _gesture)
            skeleton.Play(Idle, loop: true);
    };

    private static (string Id, string Expression, string Gesture) Split(string person)
    {
        string[] parts = person.Split('_', 3);
        return (parts[0], parts.ElementAtOrDefault(1) is { } expression and not Calm ? expression : "", parts.ElementAtOrDefault(2) ?? "");
    }
}
