using System.Collections;
using GameCore.Scripting.Instructions;
using Newtonsoft.Json.Linq;

namespace Mirel.Story;

/// <summary>The lines of a talk that a script shows together.</summary>
public sealed class CutsceneDialogDataQueue : IEnumerable<AbstractUIInstructionData>
{
    public const string DEFAULT_SWF = "person";
    public const string BACK_META_KEY = "bg";
    public const string ICON_META_KEY = "icon";
    public const string SLIDE_META_KEY = "slide";

    private readonly List<AbstractUIInstructionData> _messagesList = [];

    public bool IsEmpty() => _messagesList.Count == 0;

    public void Clear() => _messagesList.Clear();

    public void Add(TalkWindowInstruction line)
    {
        string text = line.Text?.GetValue() ?? "";
        string? background = GetJsonToken(line.Metadata, BACK_META_KEY);
        if (line.IsEffect)
        {
            _messagesList.Add(new CutsceneDialogEffectData(text, PersonData.FromTitle(line.SecondTitle), background));
            return;
        }
        _messagesList.Add(new CutsceneDialogData(
            text,
            line.IsSecondActive == true ? 1 : 0,
            [PersonData.FromTitle(line.Title), PersonData.FromTitle(line.SecondTitle)],
            GetJsonToken(line.Metadata, SLIDE_META_KEY),
            GetJsonToken(line.Metadata, ICON_META_KEY),
            background,
            line.Answers?.ConvertAll(static answer => new AnswerData(answer.Key ?? "", answer.Text ?? "", answer.Color))));
    }

    /// <summary>All pictures that the lines need.</summary>
    public HashSet<TokenLibObject> GetImagesToPreload()
    {
        var images = new HashSet<TokenLibObject>(ReferenceEqualityComparer.Instance);
        foreach (var message in _messagesList)
        {
            IEnumerable<TokenLibObject?> needed = message switch
            {
                CutsceneDialogData line =>
                [
                    new(line.Background, CutsceneAnimatedDialogWindow.BACKGROUNDS_SWF), new(line.Slide, DialogSlide.SLIDES_PATH), new(line.Icon, DialogSlide.SLIDES_PATH),
                    .. line.Persons.Select(static person => person?.Icon),
                ],
                CutsceneDialogEffectData effect => [new(effect.Background, CutsceneAnimatedDialogWindow.BACKGROUNDS_SWF), effect.RightPerson?.Icon],
                _ => [],
            };
            images.UnionWith(needed.OfType<TokenLibObject>());
        }
        return images;
    }

    public IEnumerator<AbstractUIInstructionData> GetEnumerator() => _messagesList.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public static string? GetJsonToken(JObject? metadata, string key) => (string?)metadata?[key];
}
