namespace Mirel.Story;

/// <summary>One of the answers to choose from.</summary>
public sealed class ChoiceVariantItem : Component
{
    [Authored] private Text _descriptionTextPro;
    [Authored] private Button _button;

    /// <summary>By colour; the first one serves for all others.</summary>
    [Authored] private List<ChoiceColorSprites> _choiceColorSprites = [];

    public void Show(AnswerData answer, Action<string> onChoiceSelect)
    {
        _descriptionTextPro.Value = Localization.String(answer.Text);
        var look = _choiceColorSprites.Find(look => look.Color == answer.Color) ?? _choiceColorSprites[0];
        _button.Owner.Get<Image>()?.Sprite = look.Background;
        _button.Pressed = new ControlLook { Sprite = look.Pressed };
        (_descriptionTextPro.Color, _descriptionTextPro.Outline) = (look.TextColor, look.Outline);
        _button.Click.Clear();
        _button.Click.Add(() => onChoiceSelect(answer.Key));
        Owner.Active = true;
    }

    public void Hide() => Owner.Active = false;

    public sealed class ChoiceColorSprites
    {
        public string Color = "";
        public Sprite? Background;
        public Sprite? Pressed;
        public Color TextColor;
        public float Outline;
    }
}
