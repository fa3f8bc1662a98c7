using System.Globalization;

namespace Match3.Windows;

/// <summary>A booster for the start of a level: locked, owned, chosen, or to be bought. One panel for each.</summary>
public sealed class SelectBoosterButton : M3AbstractToolSelectButton
{
    [Authored] private SceneObject _lockedPanel;
    [Authored] private SceneObject _availablePanel;
    [Authored] private SceneObject _unAvailablePanel;
    [Authored] private SceneObject _selectedPanel;
    [Authored] private SceneObject _unlockingPanel;
    [Authored] private List<Text> _boostersCount = [];

    /// <summary>More can be bought.</summary>
    [Authored] private SceneObject _buySign;

    /// <summary>Shows instead that none is left.</summary>
    [Authored] private SceneObject _noneSign;

    /// <summary>Says when it will unlock.</summary>
    [Authored] private UITipBubbleHolder? _tipHolder;

    private double _shownSince;

    /// <summary>The player is buying one. Before it is there, this window shows for moments between those of the shop.</summary>
    public bool IsWanted { get; set; }

    /// <summary>The window has come under a quick finger, which means what was there before. A chosen booster is used up with the level.</summary>
    private bool IsTooEarly => Game.Current.Touches.AreOlderThan(_shownSince);

    /// <summary>One that was bought from here is chosen at once.</summary>
    public override State UpdateState(bool selected)
    {
        int count = Boosters.GetBoosterAmount(Type);
        foreach (var label in _boostersCount)
            label.Value = count.ToString(CultureInfo.InvariantCulture);
        SetState(!Boosters.IsUnlocked(Type) ? Boosters.IsReadyToUnlock(Type) ? State.Unlocking : State.Locked
            : count < 1 ? State.UnAvailable
            : selected || IsWanted ? State.Selected
            : State.Available);
        IsWanted &= count < 1;
        return CurrentState;
    }

    public void Select()
    {
        if (!IsTooEarly)
            SetState(State.Selected);
    }

    public void Deselect() => SetState(State.Available);

    /// <summary>None is left.</summary>
    public void Buy()
    {
        if (IsTooEarly)
            return;
        CurrentState = State.Purchasing;
        IsWanted = InterfaceNeighbours.Bank.OfferPacks(Boosters.GetBoosterConfigPath(Type));
        if (!IsWanted)
            UpdateState(selected: false);
    }

    protected override void OnEnabled()
    {
        _shownSince = Time.RealNow;
        SaveFacade.Inventory.SubscribeOnChange(Boosters.GetBoosterConfigPath(Type), OnAmountChange);
    }

    protected override void OnDisabled() => SaveFacade.Inventory.UnsubscribeOnChange(Boosters.GetBoosterConfigPath(Type), OnAmountChange);

    protected override void OnCreated()
    {
        if (_tipHolder.Alive() is { } tip && ConfigMatch3.Instance.BoosterLockedText?.GetValueOrDefault(Type) is { } key)
            tip.SetTipKey(key);
    }

    /// <summary>A gift can come while the window is open. One that was bought from here is there once the shop has closed.</summary>
    private void OnAmountChange(int difference)
    {
        if (difference > 0 && !IsWanted && CurrentState is (State.Available or State.UnAvailable or State.Selected))
            UpdateState(selected: CurrentState == State.Selected);
    }

    private void SetState(State state)
    {
        CurrentState = state;
        _lockedPanel.Active = state == State.Locked;
        _availablePanel.Active = state == State.Available;
        _unAvailablePanel.Active = state == State.UnAvailable;
        _buySign.Active = InterfaceNeighbours.Bank.IsOpen;
        _noneSign.Active = !InterfaceNeighbours.Bank.IsOpen;
        _selectedPanel.Active = state == State.Selected;
        _unlockingPanel.Active = state == State.Unlocking;
    }
}
