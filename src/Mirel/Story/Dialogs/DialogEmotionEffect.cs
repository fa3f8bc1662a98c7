namespace Mirel.Story;

/// <summary>The panel of a talk looks like magic while somebody reads from the book: a person "ilvie_read".</summary>
public sealed class DialogEmotionEffect : Component
{
    [Authored] private Sprite? _magicDialogSprite;
    [Authored] private Sprite? _defaultDialogSprite;
    [Authored] private Image _dialogBack;

    /// <summary>Name and speech marks, which nobody needs then.</summary>
    [Authored] private List<SceneObject> _ordinaryParts = [];

    private Effect _currentEffect;

    public enum Effect
    {
        none = 0,
        ilvie_read = 1,
    }

    public static Effect ParseEffect(string text) => text == nameof(Effect.ilvie_read) ? Effect.ilvie_read : Effect.none;

    /// <param name="text">Name of an effect; any other means none.</param>
    public void ProcessEmotion(string text) => SetEmotionEffect(ParseEffect(text));

    public void SetEmotionEffect(Effect effect)
    {
        if (_currentEffect == effect)
            return;
        _currentEffect = effect;
        _dialogBack.Sprite = effect == Effect.none ? _defaultDialogSprite : _magicDialogSprite;
        foreach (var part in _ordinaryParts)
            part.Active = effect == Effect.none;
        if (effect == Effect.ilvie_read)
            AudioManager.PlaySound(SoundEnum.DialogMagicEffect);
    }
}
