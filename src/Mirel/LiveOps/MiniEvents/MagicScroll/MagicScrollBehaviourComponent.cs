using System.Globalization;
using NewUISystem.Items;
using UI;

namespace minievents;

/// <summary>Shows the magic scroll: how it grows after a won level, and how it casts its spell at the start of one.</summary>
public sealed class MagicScrollBehaviourComponent : AbstractMiniEventBehaviourComponent
{
    private const float AppearTime = 1;
    private const float CastDelay = 0.8f;
    private const float PanelTime = 0.3f;
    private const float RewardTime = 1;
    private const float DisappearTime = 0.7f;

    /// <summary>Tells what the new spell holds.</summary>
    [Authored] private SceneObject? _upgradeSection;

    [Authored] private CreatorWithCenteredUIItemsList? _buffsVisualCreator;

    /// <summary>Comes with the new spell.</summary>
    [Authored] private SceneObject? _rewardSection;

    [Authored] private Text? _levelText;

    /// <summary>The player has not seen its present level.</summary>
    public bool NeedUpdateShowedState => Scroll.IsEventActive && Scroll.Progress != Scroll.ShowedProgress;

    public static bool NeedCast => Scroll.HasActiveBuff;

    private static UIMagicScrollController Scroll => UIMagicScrollController.Instance;

    [AlwaysAlive]
    private MagicScrollView? ScrollView => View as MagicScrollView;

    public override void AnimateToActualState()
    {
        if (Scroll.ShowedProgress < Scroll.Progress)
            StartRoutine(Upgrade());
        else if (Scroll.Progress == 0)
            ScrollView?.Downgrade(0);
    }

    /// <summary>Ends when the scroll waits for a tap, or has nothing to show.</summary>
    public IEnumerator<Wait> UpgradeAnimated()
    {
        if (!NeedUpdateShowedState || !TryAttachView())
            yield break;
        Appear();
        yield return Wait.RealSeconds(AppearTime);
        var upgrade = Upgrade();
        while (upgrade.MoveNext())
            yield return upgrade.Current;
    }

    /// <param name="cast">Gets each booster once its icon is there.</param>
    public IEnumerator<Wait> Cast(Action<RewardImageItem> cast)
    {
        if (!TryAttachView())
            yield break;
        Appear();
        yield return Wait.RealSeconds(CastDelay);
        bool isCasting = true;
        ScrollView?.Cast(Scroll.Progress, GetActualBuff(), cast, () => isCasting = false);
        while (isCasting && View is not null)
            yield return Wait.EndOfFrame;
    }

    public IEnumerator<Wait> DisappearAnimated()
    {
        if (View is null)
            yield break;
        ScrollView?.SetParticlesEmission(false);
        foreach (var section in (ReadOnlySpan<SceneObject?>)[_upgradeSection, _rewardSection])
        {
            if (section.Alive() is { } panel)
                Tween.Scale(panel, 0, DisappearTime).Ease(Ease.InBack).InRealTime();
        }
        Tween.Scale(View.Owner, 0, DisappearTime - PanelTime).Ease(Ease.InBack).After(PanelTime).InRealTime();
        yield return Wait.RealSeconds(DisappearTime);
    }

    /// <summary>The scroll loses its spells.</summary>
    /// <param name="callback">At the end, at once where there is nothing to see.</param>
    public void ForceDowngrade(Action? callback)
    {
        if (ScrollView is not { } view)
        {
            callback?.Invoke();
            return;
        }
        int level = Scroll.ShowedProgress;
        Scroll.ResetProgress();
        view.Downgrade(level, callback);
    }

    public override void Clear()
    {
        foreach (var section in (ReadOnlySpan<SceneObject?>)[_upgradeSection, _rewardSection])
        {
            if (section.Alive() is not { } panel)
                continue;
            Tween.Cancel(panel);
            panel.LocalScale = Vector3.Zero;
        }
        _buffsVisualCreator.Alive()?.Clear();
    }

    protected override AbstractMiniEventView? TryGetView() => Scroll.PrepareAndGetViewIfNeed(this, VisualScale);

    protected override void ReturnView() => Scroll.ReturnView(this);

    protected override void ResetAnimationToShowedState()
    {
        Scroll.SyncShowedProgress();
        View!.Owner.LocalScale = Vector3.One;
        ScrollView?.Idle(Scroll.ShowedProgress);
    }

    private void Appear()
    {
        if (View is not { } view)
            return;
        view.Owner.LocalScale = Vector3.Zero;
        Tween.Scale(view.Owner, 1, AppearTime).Ease(Ease.OutElastic).InRealTime();
    }

    private IEnumerator<Wait> Upgrade()
    {
        if (ScrollView is not { } view)
            yield break;
        int level = Scroll.Progress;
        _buffsVisualCreator.Alive()?.Create(GetActualBuff());
        Grow(_upgradeSection, PanelTime);
        yield return Wait.RealSeconds(PanelTime);
        if (View != view)
            yield break;
        var upgrade = view.Upgrade(level, () =>
        {
            Scroll.ShowedProgress = level;
            _levelText.Alive()?.Value = Localization.String("minievents.scroll.level", "level", level.ToString(CultureInfo.InvariantCulture));
            Grow(_rewardSection, RewardTime);
        });
        while (upgrade.MoveNext())
            yield return upgrade.Current;
    }

    private static void Grow(SceneObject? section, float seconds)
    {
        if (section.Alive() is { } panel)
            Tween.Scale(panel, 1, seconds).Ease(Ease.OutExpo).InRealTime();
    }

    private List<TokenReward> GetActualBuff()
    {
        if (Scroll.Buffs.ElementAtOrDefault(Scroll.Progress - 1) is { } buff)
            return buff;
        BugTrack.NotifyError(BugData.Get(this).Add("Failed to get Actual Buff!"));
        return [];
    }
}
