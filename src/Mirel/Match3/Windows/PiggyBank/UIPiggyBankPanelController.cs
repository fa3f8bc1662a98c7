using UI.Drop;
using UI.Setup.MainUI;

namespace Match3.Windows;

/// <summary>The piggy bank beside the board: gathers the coins of a level and shows as soon as the first one comes.</summary>
public sealed class UIPiggyBankPanelController : UnlockableMainUIPanelController<UIPiggyBankPanelController, PiggyBankPanel>, IDropTarget
{
    private const int FramesToWait = 3;

    private PiggyBankUIPanel? _piggyBank;
    private bool _isPigShowed;

    /// <summary>Whether it wants to be seen: others make room for it.</summary>
    public event Action<bool>? OnPiggyVisibilityChanged;

    /// <summary>It holds something that the player can lose.</summary>
    public bool IsPigEnabled => IsFeatureStarted && CoinsAmount > 0;

    public int CoinsAmount => _piggyBank.Alive()?.GetCoinsCount ?? 0;

    /// <summary>Beside the board it is there whenever no window is, though the main bar stays away.</summary>
    protected override bool NeedToShowPanel =>
        base.NeedToShowPanel || (InterfaceNeighbours.Match3.IsLevelCurrent && !InterfaceController.Instance.HasOpenWindows);

    public void ChangeVisibility(bool needShowPanel)
    {
        _isPigShowed = needShowPanel;
        _piggyBank.Alive()?.Show(needShowPanel);
        OnPiggyVisibilityChanged?.Invoke(needShowPanel);
    }

    /// <summary>Shows or hides it a little later, as long as it holds coins now.</summary>
    public void ShowPig(bool needShowPanel) => ChangePanelState(needShowPanel);

    /// <summary>For a new level.</summary>
    public void Initialize() => _piggyBank.Alive()?.Initialize();

    /// <param name="from">In the world of the interface.</param>
    public void AddCoins(int amount, Vector2 from, bool showPig)
    {
        _piggyBank.Alive()?.AddCoins(amount, from);
        if (showPig && !_isPigShowed)
            ChangeVisibility(true);
    }

    public void ResetCoins() => _piggyBank.Alive()?.ResetCoins();

    public Vector2? GetDropPosition() => _piggyBank.Alive()?.GetDropPosition();

    protected override void Init()
    {
        _piggyBank = InterfaceController.Instance.ShowUIButton(PiggyBankPanel.Create(), isShow: true) as PiggyBankUIPanel;
        Initialize();
        ChangeVisibility(false);
        base.Init();
    }

    protected override void ChangePanelState(bool needShowPanel)
    {
        if (!IsPigEnabled)
            return;
        _isPigShowed = needShowPanel;
        OnPiggyVisibilityChanged?.Invoke(needShowPanel);
        Loom.QueueOnMainThread(ChangeVisibilityLater());
    }

    private IEnumerator<Wait> ChangeVisibilityLater()
    {
        for (int i = 0; i < FramesToWait; i++)
            yield return Wait.NextFrame;
        ChangeVisibility(_isPigShowed);
    }
}

public sealed class PiggyBankUIPanel : UIMainButton<PiggyBankPanel>, IDropTarget
{
    [Authored] private PanelPiggyBank _piggyBank;

    public int GetCoinsCount => _piggyBank.CoinsAmount;

    public override void Show()
    {
        base.Show();
        Loom.CallInNextFrame(() => _piggyBank.Alive()?.SetPanelVisibleAnimated(true));
    }

    public void Initialize() => _piggyBank.Initialize(-1);

    public void AddCoins(int amount, Vector2 from) => _piggyBank.AddCoins(amount, new Vector3(from, 0));

    public void ResetCoins() => _piggyBank.ResetCoins();

    public Vector2? GetDropPosition() => _piggyBank.GetDropPosition().AsVector2();
}
