using Offers;
using UI.Setup;
using UI.Setup.DailyBonusFromOffer;

namespace UI;

/// <summary>Shows a day's crystals with one button.</summary>
public abstract class DailyOfferAlert<TSetup> : BaseAlert<TSetup> where TSetup : AbstractMessage
{
    [Authored] private UIButtonHolder _buttonHolder;
    [Authored] private Text _amount;
    [Authored] private Text _description;
    [Authored] private Image _icon;

    private Action? _onAccept;

    public override void Close()
    {
        base.Close();
        Once.Tell(ref _onAccept);
    }

    protected override void CleanUpListeners() => _buttonHolder.GetOrInstantiate()?.ClearListeners();

    protected void Fill(TSetup setup, JConfigDailyDeliveryReward bonus, int crystals, string description) =>
        Fill(setup, setup.WindowTitle, $"<sprite=0> {PriceText.Of(crystals)}", bonus.Icon, description);

    protected void Fill(TSetup setup, string header, string amount, string? icon, string description)
    {
        _onAccept = null;
        SetHeaderText(header);
        _amount.Value = amount;
        _description.Value = description;
        if (icon.IsFilled())
            ImageLoader.Instance.SetSpriteToImage(_icon, new TokenLibObject(icon, ""));
        _buttonHolder.GetOrInstantiate()?.InitWith(() => Accept(setup.OnAccept), setup.AcceptButtonTitle);
    }

    protected void SetDescription(string text) => _description.Value = text;

    private void Accept(Action? onAccept)
    {
        _onAccept = onAccept;
        CloseWindowAnimated();
    }
}

/// <summary>Crystals that a calendar gives, or that come before its first day.</summary>
public sealed class FancySingleDescriptionAlert : DailyOfferAlert<AbstractDailyInfo>
{
    [Authored] private Text _title;

    /// <summary>Says how long the calendar lasts.</summary>
    [Authored] private Text _bottomDescriptionHeaderText;

    public override void InitWith(AbstractDailyInfo? setup)
    {
        base.InitWith(setup);
        if (setup is null)
            return;
        Fill(setup, setup.Header, setup.Amount, setup.Icon, setup.BottomDescription);
        (_title.Value, _bottomDescriptionHeaderText.Value) = (setup.WindowTitle, setup.BottomHeader);
    }
}

public sealed class DailyOfferInfoAlert : DailyOfferAlert<DailyBonusInfo>
{
    [Authored] private Text _title;

    public override void InitWith(DailyBonusInfo? setup)
    {
        base.InitWith(setup);
        if (setup is null)
            return;
        var bonus = setup.Bonus;
        int days = bonus.GetRewardCount();
        Fill(setup, bonus, bonus.GetTotalReward(), Localization.String(bonus.Description, "day", $"{days}", "day_name", StringFormatter.GetDays(days)));
        _title.Value = Localization.String(bonus.Title);
    }
}

public sealed class DailyBonusInfoAlert : DailyOfferAlert<DailyBonusWaitReward>
{
    private DailyRewardProvider? _provider;
    private int _shownSeconds;

    public override void InitWith(DailyBonusWaitReward? setup)
    {
        base.InitWith(setup);
        (_provider, _shownSeconds) = (setup?.DailyBonus, -1);
        if (setup is not null)
            Fill(setup, setup.DailyBonus.Config, setup.DailyBonus.NextReward, "");
    }

    protected override void OnFrame()
    {
        if (_provider?.TimeToNextReward is not { } left || left == _shownSeconds)
            return;
        _shownSeconds = left;
        string time = StringFormatter.GetFormattedTime(left, StringFormatter.TimeFormat.VeryCompactLocalizedTimeTwoDays);
        SetDescription(
            Localization.String("mobile.dailybonus.alert.bottom", "time", time)
            + "\n" + Localization.String("mobile.dailybonus.alert.top", "day", $"{_provider.DaysLeft - 1}"));
    }
}
