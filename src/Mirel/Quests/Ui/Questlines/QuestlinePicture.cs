namespace Mirel.Quests.Ui;

/// <summary>What a questline looks like: its picture, its ribbon, and somebody who stands for it.</summary>
public sealed class QuestlinePicture : Component
{
    private const float ShadowAlpha = 0.3f;

    [Authored] private Image _descriptionImage;
    [Authored] private Image _icon;

    /// <summary>Behind the person.</summary>
    [Authored] private Image _iconShadow;

    [Authored] private Vector2 _defaultIconPosition = new(170, 70);
    [Authored] private PanelRibbon _bottomRibbon;

    public void Show(JConfigGlobalQuestLine questLine)
    {
        ImageLoader.Instance.SetSpriteToImageIfPresent(_descriptionImage, questLine.Lib?.Foto);
        _bottomRibbon.SetRibbon(questLine.Ribbon);
        var person = FindPerson(questLine.Lib?.Person);
        ImageLoader.Instance.SetSpriteToImageIfPresent(_icon, person);
        ImageLoader.Instance.SetSpriteToImageIfPresent(_iconShadow, person is { Visible: true } ? person : null, static (_, shadow) =>
        {
            shadow.Alive()?.Color = Color.Black.WithAlpha(ShadowAlpha);
        });
        if (person is { Visible: true })
            Place(person);
    }

    /// <summary>A questline may give no more than a name: how that person looks is the same everywhere.</summary>
    private static TokenLibPerson? FindPerson(TokenLibPerson? person) =>
        person is { Visible: false, Id: { } name } ? JConfigQuestCharactersPos.Instance.GetPersonPos(name) : person;

    private void Place(TokenLibPerson person)
    {
        if (JConfigQuestCharactersPos.Instance.TryGetPosition(person.Id ?? "", out var place))
            _icon.Owner.Area!.AnchoredPosition = new Vector2(place!.X, place.Y);
        _iconShadow.Owner.Area!.AnchoredPosition = _defaultIconPosition + new Vector2(person.Offset.X, person.Offset.Y);
        _iconShadow.Owner.LocalScale = new Vector3(person.Scale);
    }
}
