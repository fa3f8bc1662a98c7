using Kernova.Analytics;
using UI.Setup.Info;
using UI.Setup.MainUI;

namespace UI;

/// <summary>A scroll whose spell grows with each level won in a row. It casts boosters on the board at the start of each level.</summary>
public sealed class UIMagicScrollController : UIAbstractMiniEventsController<UIMagicScrollController, MagicScrollButton>, IMagicScroll
{
    public bool HasActiveBuff => IsEventActive && Progress > 0;

    public List<List<TokenReward>> Buffs => ActiveEvent?.Structure?.Buffs ?? [];

    public override int MaxProgress => Buffs.Count;

    protected override MiniEvents.EventType EventType => MiniEvents.EventType.BuffAccumulator;

    protected override string ViewTemplate => "live/magic-scroll";

    protected override bool NeedView => IsEventActive;

    public void FillTrackingData(AnalyticsDataVO data)
    {
        if (IsEventActive)
            data["scroll_level"] = Progress;
    }

    protected override AbstractMiniEventInfo GetWindowSetup(TokenMiniEventWindow token) => MagicScrollInfo.Create(token);

    protected override MagicScrollButton CreateButtonSetup() => MagicScrollButton.Create();

    protected override bool IsSucceed(TokenMiniEvent evt) => true;
}

public sealed class MagicScrollUIButton : AbstractMiniEventsButton
{
    [Authored] private Image _scrollImage;

    /// <summary>From level 0, the rolled one.</summary>
    [Authored] private List<Sprite> _scrollSprites = [];

    public override void Show()
    {
        _scrollImage.Sprite = _scrollSprites[Math.Min(UIMagicScrollController.Instance.Progress, _scrollSprites.Count - 1)];
        base.Show();
    }

    protected override void OnButtonClickWhenReady() => UIMagicScrollController.Instance.ShowInfo();
}
