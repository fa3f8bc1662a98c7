using Mirel.Tutorial.Configs;
using Variants;

namespace UI.Tutorial;

/// <summary>Says what to do. Its variants keep away from the target.</summary>
public abstract class TutorialBubble : Component
{
    [Authored] private Text _bubbleText;
    [Authored] private Text _tooltipText;
    [Authored] private LayoutVariantsManager _variantsManager;

    public void Translate(TokenTutorialHighlight token)
    {
        Show(_bubbleText, token.BubbleText);
        Show(_tooltipText, token.BubbleTooltip);
    }

    protected void SetVariant(int variant) => _variantsManager.SetVariant(variant);

    private static void Show(Text text, string? key)
    {
        text.Owner.Active = key.IsFilled();
        text.Value = key.IsFilled() ? Localization.String(key) : "";
    }
}

/// <summary>Somebody speaks in a corner of the screen.</summary>
public sealed class TutorialFixedBubble : TutorialBubble
{
    [Authored] private Image _personImage;

    private (int Variant, float Growth)? _layout;

    public void Setup(TokenTutorialHighlight token)
    {
        Owner.Active = token.WindowType == WindowType.Fixed;
        _layout = null;
        if (!Owner.Active)
            return;
        Translate(token);
        SetPersonImage(token.CharacterImage);
    }

    /// <param name="person">A name, or the whole path of another picture.</param>
    public void SetPersonImage(string person)
    {
        var picture = new TokenLibObject(person, person.Contains('/') ? "" : "characters");
        ImageLoader.Instance.SetSpriteToImage(_personImage, picture, (error, image) => OnPersonLoaded(person, picture, error, image), overrideRotation: true);
    }

    public void SetLayout(int variant)
    {
        float growth = GrowingGroup.Growth;
        if (_layout == (variant, growth) || !Owner.Active)
            return;
        _layout = (variant, growth);
        SetVariant(variant);
        // The buttons beside it are larger on high screens.
        Owner.Area!.AnchoredPosition *= growth;
    }

    private static void OnPersonLoaded(string person, TokenLibObject picture, string error, Image? image)
    {
        if (image.Alive() is not { } shown)
            return;
        if (error.Length > 0)
        {
            Log.Error(nameof(TutorialFixedBubble), $"Can't load tutorial person sprite {picture.GetUrl()}\n{error}");
            return;
        }
        var pos = JConfigTutorialCharactersPos.Instance.GetPersonPos(person);
        shown.SetNativeSize();
        shown.Owner.Area!.AnchoredPosition = (Vector2)pos.Offset;
        shown.Owner.LocalScale = new Vector3(pos.Scale, pos.Scale, 1);
    }
}

/// <summary>Its tip lies on the target.</summary>
public sealed class TutorialFloatingBubble : TutorialBubble
{
    [Authored] private SceneObject _bubbleTransform;

    /// <summary>Below the bubble.</summary>
    [Authored] private SceneObject _tipTransform;

    public void Setup(TokenTutorialHighlight token)
    {
        Owner.Active = token.WindowType == WindowType.Floating;
        if (Owner.Active)
            Translate(token);
    }

    public void SetLayout(Vector2 anchor, int variant)
    {
        if (!Owner.Active)
            return;
        SetVariant(variant);
        var tip = _tipTransform.LocalPosition;
        _bubbleTransform.Area!.AnchoredPosition = anchor - new Vector2(tip.X, tip.Y);
    }
}
