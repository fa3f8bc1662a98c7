namespace Match3.Windows;

/// <summary>Shows the task for which an object takes several levels, and gives it the star of the level that was just won.</summary>
public sealed class StageUpCard : Component
{
    private const float MoveTime = 0.8f;
    private const float TimeToLook = 0.5f;

    [Authored] private Text _title;
    [Authored] private Image _icon;
    [Authored] private StagesPanelView _stars;

    /// <summary>Hears whether to "Show".</summary>
    [Authored] private StateAnimator _taskStageUpdateAnimator;

    /// <param name="onLeaving">Who stands beside it goes together with it.</param>
    public IEnumerator<Wait> Show(MultitaskSession session, IStageTask task, Action onLeaving)
    {
        int stage = session.Stage, total = session.TotalStages;
        Owner.Active = true;
        _title.Value = task.Title;
        ImageLoader.Instance.SetSpriteToImageIfPresent(_icon, task.Icon);
        _stars.SetStagesStars(total, stage);
        _taskStageUpdateAnimator.Set("Show", true);
        AudioManager.PlaySound(SoundEnum.CardAndStar);
        yield return Wait.RealSeconds(MoveTime);
        yield return Game.Current.Routines.Start(_stars.AnimateStageStarReceiving(stage));
        _stars.SetStagesStars(total, stage + 1);
        yield return Wait.RealSeconds(TimeToLook);
        _taskStageUpdateAnimator.Set("Show", false);
        onLeaving();
        yield return Wait.RealSeconds(MoveTime);
        Owner.Active = false;
    }
}
