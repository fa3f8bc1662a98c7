using System.Globalization;
using Match3.Windows;

namespace Match3.Hud;

/// <summary>The magic wand: it clears one cell without a move. It is locked, ready, chosen, or used up.</summary>
public sealed class WandToolButton : M3AbstractToolSelectButton
{
    private const string NoneLeftText = "boosters.none";

    [Authored] private Button _selectButton;
    [Authored] private Button _deselectButton;
    [Authored] private SceneObject _lockPanel;
    [Authored] private SceneObject _unlockPanel;
    [Authored] private Text _counter;
    [Authored] private SceneObject _counterBackground;

    /// <summary>More can be bought.</summary>
    [Authored] private SceneObject _buyBackground;

    [Authored] private UITipBubbleHolder _wandTipBubble;

    public void SetInteractable(bool isInteractable) => _selectButton.Interactable = _deselectButton.Interactable = isInteractable;

    public void SetSelected(bool isSelected) => UpdateState(isSelected);

    public override State UpdateState(bool selected)
    {
        int count = Boosters.GetBoosterAmount(Type);
        CurrentState = !Boosters.IsReadyToUnlock(Type) ? State.Locked : selected ? State.Selected : count > 0 ? State.Available : State.UnAvailable;
        _lockPanel.Active = CurrentState == State.Locked;
        _unlockPanel.Active = CurrentState != State.Locked;
        _selectButton.Owner.Active = !selected;
        _deselectButton.Owner.Active = selected;
        _buyBackground.Active = CurrentState == State.UnAvailable && InterfaceNeighbours.Bank.IsOpen;
        _counterBackground.Active = CurrentState is State.Available or State.UnAvailable && !_buyBackground.Active;
        _counter.Value = count.ToString(CultureInfo.InvariantCulture);
        return CurrentState;
    }

    /// <summary>Without a shop, an empty one says where more come from.</summary>
    public void OnWandSelectClick()
    {
        if (Boosters.GetBoosterAmount(Type) > 0)
            SectionMatch3Game.Instance?.SelectWand(true);
        else if (!InterfaceNeighbours.Bank.OfferPacks(Boosters.GetBoosterConfigPath(Type)))
            _wandTipBubble.ShowTip(NoneLeftText);
    }

    public void OnWandDeselectClick() => SectionMatch3Game.Instance?.SelectWand(false);

    protected override void OnCreated()
    {
        if (ConfigMatch3.Instance.BoosterLockedText?.GetValueOrDefault(Type) is { } key)
            _wandTipBubble.SetTipKey(key);
    }
}
