using Mirel.Economy;
using UI.Setup.Receive;

namespace UI.Setup.Receive
{
    /// <summary>The player has got an ability.</summary>
    public sealed class AbilityAlertSetup(TokenAbility token) : AbstractWindow
    {
        public TokenAbility Token { get; } = token;

        public override string WindowTitle => Localization.String("shop.ability.endless_lives.title");

        public static AbilityAlertSetup Create(TokenAbility ability) => new(ability);
    }
}

namespace UI
{
    public sealed class AbilityAlert : BaseAlert<AbilityAlertSetup>
    {
        [Authored] private UIButtonHolder _buttonHolder = null!;
        [Authored] private AbilityIcon _icon = null!;
        [Authored] private Text _description = null!;

        public override void InitWith(AbilityAlertSetup? setup)
        {
            if (setup is not null)
            {
                _icon.SetIcon(setup.Token);
                _buttonHolder.GetOrInstantiate()?.InitWith(CloseWindowAnimated, Localization.String("mobile.ok"));
                _description.Value = Localization.String("ability_lives.offer.description", "time", setup.Token.GetDurationInHours());
            }
            base.InitWith(setup);
            SetHeaderText(setup?.WindowTitle ?? "");
        }

        protected override void CleanUpListeners() => _buttonHolder.GetOrInstantiate()?.ClearListeners();
    }

    /// <summary>An ability and how long it lasts.</summary>
    public sealed class AbilityIcon : Component
    {
        [Authored] private List<AbilityVisual> _icons = [];
        [Authored] private Image _icon = null!;
        [Authored] private Text? _iconText;

        public void SetIcon(TokenAbility? token)
        {
            if (token is null)
                return;
            if (_icons.Find(visual => visual.Ability == token.Ability) is { } found)
                _icon.Sprite = found.Sprite;
            else
                BugTrack.NotifyWarning(BugData.Get(this).Add($"There is no picture for ability {token.Ability}"));
            if (_iconText.Alive() is { } text)
                text.Value = StringFormatter.GetFormattedTime(token.AbilityDuration, StringFormatter.TimeFormat.CompactLocalizedNoDaysTime);
        }
    }

    public sealed class AbilityVisual
    {
        public Abilities Ability;
        public Sprite? Sprite;
    }
}
