using Offers;
using UI.Setup.DailyBonusFromOffer;

namespace UI;

/// <summary>A lot that can bring crystals day by day: then it says so, for how long it still does, and explains it.</summary>
public sealed class BankCellDailyOffer : BankCell
{
    private const float SmallPicture = 0.82f;

    [Authored] private SceneObject _infoButton;

    /// <summary>Makes room for the words above it.</summary>
    [Authored] private SceneObject _picture;

    [Authored] private Text _info;
    [Authored] private SceneObject _timer;
    [Authored] private Text _timerText;

    private BankOfferItem? _offer;
    private string _shownTime = "";

    /// <summary>Shows the first lot of the offer.</summary>
    public void SetUpWithOffer(BankOfferItem offer) => SetToken(offer.GetTokenBankItems().FirstOrDefault());

    public override void SetCell()
    {
        base.SetCell();
        _offer = Token is null ? null : FindDailyOffer(Token);
        string? info = _offer?.Bonus.Info;
        _info.Value = info.IsFilled() ? Localization.String(info) : "";
        (_infoButton.Active, _info.Owner.Active, _timer.Active) = (_offer is not null, _offer is not null, _offer?.Duration is not null);
        _picture.LocalScale = Vector3.One * (_offer is null ? 1 : SmallPicture);
        ShowTime();
    }

    public void ShowInfo()
    {
        if (_offer is { } offer)
            InterfaceController.Instance.ShowWindow(DailyBonusInfo.Create(offer.Bonus));
    }

    protected override TokenBankItem.TokenBankItemVO GetVOWithDailyOffer(TokenBankItem lot, BankOfferItem offer) =>
        lot.GetVoWithLotInfo(offer.GetLotInfo(offer.IsForAllLots() ? TokenBankOffer.AllLots : lot.LotId));

    protected override void OnFrame() => ShowTime();

    private void ShowTime()
    {
        if (_offer?.GetTimeToCompleteText() is { } left && left != _shownTime)
            _timerText.Value = _shownTime = left;
    }
}
