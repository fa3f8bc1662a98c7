using Engine;
using Mirel.Config;
using Mirel.Content;

namespace Mirel.Story;

/// <summary>
/// How a person looks. Those with a skeleton in "people" live: they breathe, blink, move their mouth while they speak, and
/// what follows the "_" in their name is their expression ("ilvie_glad"). Of all others there is a picture.
/// </summary>
public sealed class PersonFigure : Component
{
    private const string Skeletons = "people/";
    private const string Pictures = "characters";
    private const string Idle = "idle";
    private const string Talk = "talk";

    /// <summary>Side of the sheets that people are drawn on.</summary>
    private const float SheetSize = 440;

    [Authored] private Skeleton? _skeleton;
    [Authored] private Image? _picture;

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
        var (id, expression) = Split(person);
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
            if (!isSame)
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
        if (isTalking && data.Find(Talk) is not null)
            _skeleton.Play(Talk, loop: true, track: 1);
        else
            _skeleton.Clear(track: 1);
    }

    private static (string Id, string Expression) Split(string person) =>
        person.IndexOf('_') is var at and > 0 ? (person[..at], person[(at + 1)..]) : (person, "");
}
