using Kernova.UI.Setup;
using Mirel.App;
using Mirel.Config;
using Mirel.Content;
using UI.Setup.Games;

namespace UI.Setup.Games
{
    /// <summary>Asks by which name the games service knows the player.</summary>
    /// <param name="onAnswer">Gets null when the player doesn't want to say.</param>
    public sealed class SignIn(Action<string?> onAnswer) : AbstractWindow, ISkippable
    {
        public Action<string?> OnAnswer { get; } = onAnswer;


        public void Skip() => OnAnswer(null);
    }

    /// <param name="achieved">Their names.</param>
    public sealed class Achievements(string player, IReadOnlySet<string> achieved, Action onSignOut) : AbstractWindow
    {
        public string Player { get; } = player;

        public IReadOnlySet<string> Achieved { get; } = achieved;

        public Action OnSignOut { get; } = onSignOut;

    }
}

namespace UI
{
    /// <summary>All that can be achieved, in its order. Events of the type UnlockAchivement name them.</summary>
    public sealed class JConfigAchievements() : JConfigInstance<JConfigAchievements>(CONFIG_PATH)
    {
        public const string CONFIG_PATH = "rules/achievements";

        public static JConfigAchievements Instance => GetInstance(CONFIG_PATH);

        [JsonProperty("achievements")]
        public List<TokenAchievement> Achievements { get; private set; } = [];
    }

    /// <summary>Its texts are "achievement.ID.title" and "achievement.ID.text".</summary>
    public sealed class TokenAchievement(string id, TokenLibObject? icon) : TokenBase
    {
        [JsonProperty("id")]
        public string Id { get; } = id;

        [JsonProperty("icon")]
        public TokenLibObject? Icon { get; } = icon;
    }

    public sealed class SectionSignIn : WindowSection<SignIn>
    {
        [Authored] private TextField _nameField = null!;
        [Authored] private Button _yes = null!;

        private Action<string?>? _onAnswer;

        public override void InitWith(SignIn? setup)
        {
            base.InitWith(setup);
            _onAnswer = setup?.OnAnswer;
            _nameField.Value = "";
            UpdateButton("");
        }

        /// <summary>Bound in the template, like <see cref="Accept"/>.</summary>
        public void UpdateButton(string name) => _yes.Interactable = name.Trim().Length > 0;

        public void Accept()
        {
            if (_nameField.Value.Trim() is not { Length: > 0 } name || IsAnimating)
                return;
            Answer(name);
            CloseWindowAnimated();
        }

        public override void Close()
        {
            base.Close();
            Answer(null);
        }

        protected override void SetText() => SetHeaderText(Localization.String("games.sign_in.title"));

        protected override void OnStart() => _nameField.Select();

        private void Answer(string? name)
        {
            var answer = _onAnswer;
            _onAnswer = null;
            answer?.Invoke(name);
        }
    }

    public sealed class SectionAchievements : WindowSection<Achievements>
    {
        [Authored] private List<AchievementView> _views = [];
        [Authored] private Text _player = null!;

        private Achievements? _setup;

        public override void InitWith(Achievements? setup)
        {
            _setup = setup;
            base.InitWith(setup);
            if (setup is null)
                return;
            _player.Value = Localization.String("games.achievements.player", "name", setup.Player);
            DisableAllListItems(_views);
            var all = JConfigAchievements.Instance.Achievements;
            for (int i = 0; i < all.Count; i++)
                GetListItem(_views, i).Show(all[i], setup.Achieved.Contains(all[i].Id));
        }

        /// <summary>Bound in the template: somebody else wants to play.</summary>
        public void SignOut()
        {
            _setup?.OnSignOut();
            CloseWindowAnimated();
        }

        protected override void SetText() => SetHeaderText(Localization.String("games.achievements.title"));
    }

    public sealed class AchievementView : Component
    {
        private const float Unreached = 0.4f;

        [Authored] private Image _icon = null!;
        [Authored] private Text _title = null!;
        [Authored] private Text _text = null!;
        [Authored] private SceneObject? _check;
        [Authored] private CanvasGroup? _whole;

        public void Show(TokenAchievement achievement, bool isReached)
        {
            Owner.Active = true;
            (_title.Value, _text.Value) = (Localization.String($"achievement.{achievement.Id}.title"), Localization.String($"achievement.{achievement.Id}.text"));
            if (achievement.Icon is { } icon)
                ImageLoader.Instance.SetSpriteToImage(_icon, icon);
            _check.Alive()?.Active = isReached;
            _whole.Alive()?.Alpha = isReached ? 1 : Unreached;
        }
    }

    /// <summary>Comes down from the upper edge when something was achieved, and leaves by itself.</summary>
    public sealed class AchievementBanner : Component
    {
        private const float FlightTime = 0.45f;
        private const float ReadingTime = 3.2f;

        [Authored] private AchievementView _view = null!;
        [Authored] private Vector2 _hidden;
        [Authored] private Vector2 _shown;

        public static void Show(string id)
        {
            if (!ConfigManager.IsReady || !InterfaceController.HasInstance() || JConfigAchievements.Instance.Achievements.Find(achievement => achievement.Id == id) is not { } achievement)
                return;
            int others = Game.Current.Scenes.FindAll<AchievementBanner>().Count;
            var banner = Assets.Get<SceneObject>("games/banner")!.Copy();
            InterfaceController.Instance.AddFlyingObject(banner);
            banner.Get<AchievementBanner>()!.Play(achievement, others);
        }

        /// <param name="others">Banners that are there already, and come first.</param>
        private void Play(TokenAchievement achievement, int others)
        {
            _view.Show(achievement, isReached: true);
            StartRoutine(ComeAndGo(others * (ReadingTime + (2 * FlightTime))));
        }

        private IEnumerator<Wait> ComeAndGo(float delay)
        {
            yield return Wait.RealSeconds(delay);
            AudioManager.PlaySound(SoundEnum.AdsReward);
            var area = Owner.Area!;
            yield return Tween.Value(this, 0, 1, FlightTime, part => area.AnchoredPosition = Vector2.Lerp(_hidden, _shown, part)).Ease(Ease.OutBack).InRealTime();
            yield return Wait.RealSeconds(ReadingTime);
            yield return Tween.Value(this, 1, 0, FlightTime, part => area.AnchoredPosition = Vector2.Lerp(_hidden, _shown, part)).Ease(Ease.InCubic).InRealTime();
            Owner.Destroy();
        }
    }
}
