using NewUISystem.Items;
using UI.Drop;
using UI.Setup.Chest;

namespace UI;

/// <summary>A chest shakes and opens, and its things fly out one after the other. Closing the window lets them fly on to their counters.</summary>
public sealed class SectionChestReward : AbstractWindowWithReward<ChestReward>
{
    private const float ShakeTime = 0.7f;
    private const float FlyTime = 0.5f;
    private const float FlyInterval = 0.12f;
    private const float Height = 130;

    /// <summary>Seconds after which the rewards can be taken, whatever still plays.</summary>
    private const float MostAppearTime = 3;

    [Authored] private CreatorWithCenteredUIItemsList _rewards;
    [Authored] private Image _chestImage;

    /// <summary>What shines behind the open chest.</summary>
    [Authored] private SceneObject _light;

    [Authored] private UIButtonHolder _takeButton;

    private ChestReward? _setup;
    private Action? _callback;
    private bool _isOpening;

    /// <summary>Nobody misses what is in it by an early key.</summary>
    protected override bool IsCanClose => _takeButton.Owner.Active;

    public override void InitWith(ChestReward? setup)
    {
        (_setup, _callback, _isOpening) = (setup, setup?.Callback, false);
        base.InitWith(setup);
        (_light.Active, _takeButton.Owner.Active) = (false, false);
    }

    public override void OnShow()
    {
        base.OnShow();
        if (_isOpening)
            return;
        _isOpening = true;
        StartRoutine(Open());
    }

    protected override void SetText() => SetHeaderText(Localization.String(_setup?.TitleKey ?? ""));

    protected override void SetButtons() => _takeButton.GetOrInstantiate()?.InitWith(CloseWindowAnimated, Localization.String("shop.take"));

    /// <summary>What another window covers while it opens opens again when it is back.</summary>
    protected override void OnHideSection()
    {
        _isOpening = _takeButton.Owner.Active || IsCollecting;
        base.OnHideSection();
    }

    protected override void UpdateWaitingVisual(bool isWaiting)
    {
        if (isWaiting)
            _takeButton.Owner.Active = false;
        base.UpdateWaitingVisual(isWaiting);
    }

    protected override void OnDestroySection() => Once.Tell(ref _callback);

    private IEnumerator<Wait> Open()
    {
        ShowChest(_setup?.CustomIcon);
        _rewards.Clear();
        var views = _rewards.Create(_setup?.Rewards ?? []);
        foreach (var view in views)
            view.Owner.LocalScale = Vector3.Zero;
        Tween.Value(_chestImage, 0, 1, ShakeTime, part => Lean(MathF.Sin(part * 40) * 4 * part)).InRealTime();
        yield return Wait.RealSeconds(ShakeTime);
        Lean(0);
        ShowChest(_setup?.OpenIcon);
        _light.Active = true;
        AudioManager.PlaySound(SoundEnum.AdsReward);
        Tween.Scale(_chestImage.Owner, new Vector3(1.1f, 0.9f, 1), 0.08f).Ease(Ease.OutCubic).InRealTime()
            .Then(() => Tween.Scale(_chestImage.Owner, 1, 0.25f).Ease(Ease.OutBack).InRealTime());
        int there = 0;
        foreach (var view in views)
        {
            Fly(view, () => there++);
            yield return Wait.RealSeconds(FlyInterval);
        }
        for (float left = MostAppearTime; there < views.Count && left > 0; left -= Time.RealDelta)
            yield return Wait.NextFrame;
        RewardsList.AddRange(views);
        _takeButton.Owner.Active = true;
    }

    private void Fly(RewardImageItem view, Action onAppeared)
    {
        var (from, to) = (_chestImage.Owner.Position.AsVector2(), view.Owner.Position.AsVector2());
        var flight = DropHelper.IconFlight(view.ResourceItem, FlyTime, [from, ((from + to) / 2) + new Vector2(0, Height), to]);
        FlyingItem.Create(flight, () =>
        {
            if (!view.IsDestroyed)
                view.Animate(onAppeared);
        });
    }

    private void Lean(float degrees) => _chestImage.Owner.LocalAngle = degrees;

    private void ShowChest(TokenLibObject? look)
    {
        if (look is not null)
            ImageLoader.Instance.SetSpriteToImage(_chestImage, look);
    }
}
