using Kernova.Utils.Math;

namespace Mirel.Story;

/// <summary>
/// The place of one of the two who talk. Who comes slides in from the side, who leaves slides out, and who only listens steps
/// back into the shade. All of it in real time.
/// </summary>
public sealed class DialogCharacter : Component
{
    private const int HIDE_OFFSET = 500;
    private const float HIDE_TIME = 0.6f;
    private const float EmphasisTime = 0.2f;
    private const float ListenerScale = 0.93f;

    private static readonly Vector2 UsualPosition = new(45, 0);

    /// <summary>Only the one on the left can read magic aloud.</summary>
    [Authored] private DialogEmotionEffect? _emotionEffect;
    [Authored] private Color _inactiveCharacterColor = Color.Gray;

    /// <summary>What slides. On the left it is mirrored.</summary>
    [Authored] private SceneObject _csCharacter;
    [Authored] private PersonFigure _figure;

    private Vector2? _usualSize;
    private Vector2 _place;
    private float _emphasis = 1;
    private Tween _emphasisTween;

    /// <summary>Who stands here; empty for nobody.</summary>
    public string PersonName { get; private set; } = "";

    private bool IsLeft => _csCharacter.LocalScale.X < 0;

    /// <summary>Where the person goes.</summary>
    private Vector2 Outside => new(IsLeft ? -HIDE_OFFSET : HIDE_OFFSET, _place.Y);

    /// <param name="isActive">It is this one who speaks.</param>
    /// <param name="isSudden">Stands there at once.</param>
    public void SetAnimated(string personName, bool isActive, bool isSudden = false)
    {
        if (personName.Length == 0)
        {
            HideAnimated();
            return;
        }
        Emphasise(isActive);
        if (isActive)
            _emotionEffect.Alive()?.ProcessEmotion(personName);
        if (PersonName == personName)
            return;
        bool isNew = PersonFigure.GetName(PersonName) != PersonFigure.GetName(personName);
        if (isNew && !isSudden && PersonName.Length > 0)
            SendAwayCopy();
        PersonName = personName;
        _csCharacter.Active = true;
        _usualSize ??= _csCharacter.Area!.Size;
        var placement = JConfigDialogPersonsPlacement.GetPlacementFor(personName);
        var area = _csCharacter.Area!;
        area.Size = placement is null ? _usualSize.Value : (Vector2)placement.Size;
        _figure.Show(personName);
        var place = placement is null ? UsualPosition : (Vector2)placement.Position;
        if (isSudden)
            Stand(area, place);
        else if (isNew)
            SlideIn(area, place);
        else if (place != _place)
            MoveTo(area, place, Ease.InOutQuad);
        _place = place;
    }

    public void SetTalking(bool isTalking) => _figure.SetTalking(isTalking);

    /// <summary>Where the person stands right now, and how large.</summary>
    public JConfigDialogPersonsPlacement.TokenDialogPersonPlacement GetPlacement()
    {
        var area = _csCharacter.Area!;
        return new() { Position = Round(area.AnchoredPosition), Size = Round(area.Size) };
    }

    /// <summary>In the world.</summary>
    public Vector3 GetCharacterPosition() => _csCharacter.Position;

    /// <summary>Gives an area the margins of a person; none for who is not known.</summary>
    public static void SetCharacterOffset(string personName, Area area)
    {
        JConfigDialogCharactersPos.TryGetPosition(personName, out var min, out var max);
        (area.OffsetMin, area.OffsetMax) = (min, max);
    }

    public void HideAnimated()
    {
        if (PersonName.Length == 0)
            return;
        PersonName = "";
        Tween.Cancel(_csCharacter);
        Tween.Move(_csCharacter.Area!, Outside, HIDE_TIME).Ease(Ease.InQuad).InRealTime().Then(ClearCharacterSprite);
    }

    /// <summary>Nobody stands here, at once.</summary>
    public void ClearCharacterSprite()
    {
        Tween.Cancel(_csCharacter);
        PersonName = "";
        _figure.Show("");
        _csCharacter.Active = false;
    }

    private static Vector2IntSys Round(Vector2 value) => new((int)MathF.Round(value.X), (int)MathF.Round(value.Y));

    private void Stand(Area area, Vector2 place)
    {
        Tween.Cancel(_csCharacter);
        area.AnchoredPosition = place;
    }

    private void SlideIn(Area area, Vector2 place)
    {
        area.AnchoredPosition = place + new Vector2(IsLeft ? -HIDE_OFFSET : HIDE_OFFSET, 0);
        MoveTo(area, place, Ease.OutCubic);
    }

    private void MoveTo(Area area, Vector2 place, Ease ease)
    {
        Tween.Cancel(_csCharacter);
        Tween.Move(area, place, HIDE_TIME).Ease(ease).InRealTime();
    }

    /// <summary>The one before goes while the new one comes.</summary>
    private void SendAwayCopy()
    {
        var leaving = _csCharacter.Copy(Owner);
        Tween.Move(leaving.Area!, Outside, HIDE_TIME).Ease(Ease.InQuad).InRealTime().Then(leaving.Destroy);
    }

    private void Emphasise(bool isActive)
    {
        _emphasisTween.Cancel();
        _emphasisTween = Tween.Value(this, _emphasis, isActive ? 1 : 0, EmphasisTime, ShowEmphasis).InRealTime();
    }

    private void ShowEmphasis(float emphasis)
    {
        _emphasis = emphasis;
        Owner.LocalScale = new Vector3(float.Lerp(ListenerScale, 1, emphasis));
        _figure.Color = Color.Lerp(_inactiveCharacterColor, Color.White, emphasis);
    }
}
