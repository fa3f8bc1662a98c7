using Mirel.Config;
using Mirel.Content;
using Mirel.Shop;
using Offers;
using UI.Setup;
using UI.Setup.DailyBonusFromOffer;

namespace UI;

/// <summary>Shows a day's crystals with one button.</summary>
public abstract class DailyOfferAlert<TSetup> : BaseAlert<TSetup> where TSetup : AbstractMessage
{
    [Authored] private UIButtonHolder _buttonHolder = null!;
    [Authored] private Text _amount = null!;
    [Authored] private Text _description = null!;
    [Authored] private Image _icon = null!;

    private Action? _onAccept;

    public override void Close()
    {
        base.Close();
        Once.Tell(ref _onAccept);
    }

    protected override void CleanUpListeners() => _buttonHolder.GetOrInstantiate()?.ClearListeners();

    protected void Fill(TSetup setup, JConfigDailyDeliveryReward bonus, int crystals, string description)
    {
        _onAccept = null;
        SetHeaderText(setup.WindowTitle);
        _amount.Value = $"<sprite=0> {PriceText.Of(crystals)}";
        _description.Value = description;
        if (bonus.Icon.IsFilled())
            ImageLoader.Instance.SetSpriteToImage(_icon, new TokenLibObject(bonus.Icon, ""));
        _buttonHolder.GetOrInstantiate()?.InitWith(() => Accept(setup.OnAccept), setup.AcceptButtonTitle);
    }

    protected void SetDescription(string text) => _description.Value = text;

    private void Accept(Action? onAccept)
    {
        _onAccept = onAccept;
        CloseWindowAnimated();
    }
}

public sealed class FancySingleDescriptionAlert : DailyOfferAlert<DailyOfferClaim>
{
    public override void InitWith(DailyOfferClaim? setup)
    {
        base.InitWith(setup);
        if (setup is null)
            return;
        string days = $"{setup.Provider.DaysLeft}";
        string left = Localization.String(
            "mobile.daily_offer.item.claim.description", "day", days, "day_name", StringFormatter.GetDays(setup.Provider.DaysLeft));
        Fill(setup, setup.Provider.Config, setup.Provider.CurrentReward, left);
    }
}

public sealed class DailyOfferInfoAlert : DailyOfferAlert<DailyBonusInfo>
{
    public override void InitWith(DailyBonusInfo? setup)
    {
        base.InitWith(setup);
        if (setup is null)
            return;
        var bonus = setup.Bonus;
        int days = bonus.GetRewardCount();
        Fill(setup, bonus, bonus.GetTotalReward(), Localization.String(bonus.Description, "day", $"{days}", "day_name", StringFormatter.GetDays(days)));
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
