namespace UI;

/// <summary>Comes down from the upper edge when something was achieved, and leaves by itself.</summary>
public sealed class AchievementBanner : Component
{
    private const float FlightTime = 0.45f;
    private const float ReadingTime = 3.2f;

    [Authored] private AchievementView _view;
    [Authored] private Vector2 _hidden;
    [Authored] private Vector2 _shown;

    public static void Show(string id)
    {
        if (!ConfigManager.IsReady
            || !InterfaceController.HasInstance()
            || JConfigAchievements.Instance.Achievements.Find(achievement => achievement.Id == id) is not { } achievement)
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
