/*
 * Fills the achievements window from two sources: the config gives the full list and its order,
 * the setup gives the player's name and the ids reached. InitWith walks the config and lets one
 * AchievementView draw each entry. An id that the config lacks is therefore not shown.
 */
using UI.Setup.Games;

namespace UI;

public sealed class SectionAchievements : WindowSection<Achievements>
{
    [Authored] private List<AchievementView> _views = [];
    [Authored] private Text _player;

    private Achievements? _setup;

    public override void InitWith(Achievements? setup)
    {
        _setup = setup;
        base.InitWith(setup);
        if (setup is null)
            return;
        _player.Value = Localization.String("games.achievements.player", "name", setup.Player);
        // Has to come before the loop: Show switches on just the items in use, and others would
        // stay visible from an earlier list.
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

    [Authored] private Image _icon;
    [Authored] private Text _title;
    [Authored] private Text _text;
    [Authored] private SceneObject? _check;
    [Authored] private CanvasGroup? _whole;

    public void Show(TokenAchievement achievement, bool isReached)
    {
        Owner.Active = true;
        (_title.Value, _text.Value) = (Localization.String($"achievement.{achievement.Id}.title"), Localization.String($"achievement.{achievement.Id}.text"));
        // Without an icon the image keeps what it showed before.
        if (achievement.Icon is { } icon)
            ImageLoader.Instance.SetSpriteToImage(_icon, icon);
        // The check and the group are optional in the template; whichever is missing is skipped.
        _check.Alive()?.Active = isReached;
        _whole.Alive()?.Alpha = isReached ? 1 : Unreached;
    }
}
