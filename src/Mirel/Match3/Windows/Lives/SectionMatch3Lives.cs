using System.Globalization;
using GameCommands.KontagentCustomEvents;
using Variants;

namespace Match3.Windows;

/// <summary>How many lives the player has, when the next one comes back, and all of them for crystals.</summary>
public sealed class SectionMatch3Lives : WindowSection<UI.Setup.Match3.Lives>
{
    [Authored] private Text _descriptionText;
    [Authored] private Text _livesCountText;
    [Authored] private Text _buyButtonText;
    [Authored] private Text _timerText;

    /// <summary>Over the heart, in place of the count.</summary>
    [Authored] private SceneObject _endless;

    /// <summary>Only for who has no life left.</summary>
    [Authored] private SceneObject _noLivesBlock;

    /// <summary>Only for who can have friends.</summary>
    [Authored] private SceneObject _askSendLivesBlock;
    /// <summary>First without, then with the way to friends.</summary>
    [Authored] private LayoutVariants _room;
    [Authored] private Button _askLivesButton;
    [Authored] private Button _sendLivesButton;

    private int _lastSeconds;
    private int _lastLives = -1;
    private bool _wasEndless;
    private string? _lostLevelName;
    private Action? _callback;

    public override bool IsSelfAttachable => true;

    private static PortfolioManager Portfolio => PortfolioManager.Instance;

    private static TokeLives Rules => ConfigMatch3.Instance.Lives;

    public override void InitWith(UI.Setup.Match3.Lives? setup)
    {
        TellClosed();
        base.InitWith(setup);
        (_callback, _lostLevelName) = (setup?.Callback, setup?.LostLevelName);
        (_lastSeconds, _lastLives) = (-1, -1);
        _buyButtonText.Value = PriceText.Of(Rules.RestoreCost);
        ShowState();
    }

    /// <summary>Bound to the price.</summary>
    public void AddLivesForReal()
    {
        if (IsTooEarly || Portfolio.HasLives)
            return;
        if (Portfolio.CrystalsCount < Rules.RestoreCost)
        {
            InterfaceNeighbours.Bank.OpenForLives();
            return;
        }
        Mirel.Persistence.SaveFacade.Instance.KeepTogether(() =>
        {
            if (Portfolio.Spend(ECurrency.Crystals, Rules.RestoreCost) is not { } spent)
                return;
            Portfolio.SetLives(Rules.MaxCount);
            new TrackMatch3SpendCurrencyCommand(spent, "life", "max_lives").Execute();
        });
        AudioManager.PlaySound(M3SoundEnum.BuyLives);
        CloseWindowAnimated();
    }

    public override void Close()
    {
        base.Close();
        TellClosed();
    }

    protected override void OnCreated()
    {
        _askLivesButton.Click.Add(static () => InterfaceNeighbours.Networks.AskForLives());
        _sendLivesButton.Click.Add(static () => InterfaceNeighbours.Networks.SendLives());
    }

    protected override void OnFrame() => ShowState();

    private void TellClosed()
    {
        var (callback, lostLevel) = (_callback, _lostLevelName);
        (_callback, _lostLevelName) = (null, null);
        callback?.Invoke();
        if (lostLevel is not null)
            LevelNeighbours.Reactions.M3LevelComplete(lostLevel, isWin: false);
    }

    private void ShowState()
    {
        Portfolio.UpdateLivesRestore();
        // The bank sells them, too: whoever went there for crystals may come back with them.
        bool isEndless = AbilitiesManager.Instance.IsEndlessLives;
        SetTime(isEndless ? AbilitiesManager.Instance.TimeLeft(Abilities.endless_lives)
            : Portfolio.IsLiveRestoring ? Portfolio.LifeRestoreTime - SynchronousDateTime.UtcNowTimeStamp + 1
            : 0);
        SetLivesCount(Portfolio.LivesAmount, isEndless);
    }

    private void SetTime(int seconds)
    {
        if (seconds == _lastSeconds)
            return;
        _lastSeconds = seconds;
        _timerText.Value = seconds < 1 ? "" : StringFormatter.GetFormattedTime(seconds, StringFormatter.TimeFormat.VeryCompactLocalizedTimeTwoDays);
    }

    private void SetLivesCount(int lives, bool isEndless)
    {
        if (lives == _lastLives && isEndless == _wasEndless)
            return;
        (_lastLives, _wasEndless) = (lives, isEndless);
        _livesCountText.Value = isEndless ? "" : lives.ToString(CultureInfo.InvariantCulture);
        _endless.Active = isEndless;
        _noLivesBlock.Active = lives == 0 && !isEndless;
        _askSendLivesBlock.Active = InterfaceNeighbours.Networks.AreLivesExchanged;
        _room.SetVariant(_askSendLivesBlock.Active ? 1 : 0);
        _timerText.Owner.Active = isEndless || lives < Rules.MaxCount;
        _descriptionText.Value = Localization.String(
            isEndless ? PortfolioManager.RESOURCES_ENDLESS_LIVES : lives < Rules.MaxCount ? "match3.nolives.nextlivein" : "match3.lives.maximum_lives");
    }
}
