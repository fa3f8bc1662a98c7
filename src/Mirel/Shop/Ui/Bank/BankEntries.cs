/*
 * Columns of the bank's list, and how they grow and shrink. BankScroll takes them from the list,
 * fills them with SetSlots or SetSlotWithItems and then calls ShowWhole, while AppearWithDelay and
 * Vanish run when the list opens or changes over to all lots. A cell may be taken again for
 * another column, so each fill has to set what an earlier one may have left.
 */
namespace UI;

/// <summary>A column in the list of lots. It pops up when the list opens.</summary>
public abstract class BankEntry : ListCell
{
    private const float AppearTime = 0.35f;
    private const float VisibilityChangeTime = 0.2f;

    /// <summary>Grows from its lower edge.</summary>
    [Authored] private SceneObject _visual;

    private Tween _growth;

    public void AppearWithDelay(float delay)
    {
        _growth.Cancel();
        if (InterfaceNeighbours.Debug.AreAnimationsSkipped)
        {
            ShowWhole();
            return;
        }
        _visual.LocalScale = Vector3.Zero;
        _growth = Tween.Scale(_visual, 1, AppearTime).Ease(Ease.OutBack).After(delay).InRealTime();
    }

    public void Vanish() => _growth = Tween.Scale(_visual, 0, VisibilityChangeTime).Ease(Ease.InBack).InRealTime();

    /// <summary>
    /// Also stops a growth still under way, which would otherwise go on changing the scale after it
    /// is set.
    /// </summary>
    public void ShowWhole()
    {
        _growth.Cancel();
        _visual.LocalScale = Vector3.One;
    }
}

/// <summary>Two plain lots, or one and the way to all others.</summary>
public sealed class SlotsContainer : BankEntry
{
    [Authored] private BankCell _topSlot;
    [Authored] private BankCell _bottomSlot;
    [Authored] private SceneObject _moreButtonSlot;
    [Authored] private Button _moreButton;

    /// <summary>
    /// With showAll the button takes the lower place, so a second token is not shown here even if
    /// the column has one.
    /// </summary>
    public void SetSlots(IReadOnlyList<TokenBankItem> tokens, Action? showAll)
    {
        _topSlot.SetToken(tokens[0]);
        _bottomSlot.SetToken(showAll is null ? tokens.ElementAtOrDefault(1) : null);
        _moreButtonSlot.Active = showAll is not null;
        // Without this a cell filled twice would run showAll twice on one press.
        _moreButton.Click.Clear();
        if (showAll is not null)
            _moreButton.Click.Add(showAll);
    }
}

/// <summary>Crystals with things.</summary>
public sealed class ItemsSetContainer : BankEntry
{
    [Authored] private BankCell _slot;
    [Authored] private Image _card;
    [Authored] private Image _shine;
    [Authored] private SetLook _plain = new();
    [Authored] private SetLook _bestPrice = new();
    [Authored] private SetLook _playersChoice = new();

    public void SetSlotWithItems(TokenBankItem token)
    {
        _slot.SetToken(token);
        var bank = BankConfig.Bank;
        // A lot in both lists counts as best price, since that list is asked first.
        var look = bank.BestPriceSets.Contains(token.LotId) ? _bestPrice : bank.PlayerChoiceSets.Contains(token.LotId) ? _playersChoice : _plain;
        (_card.Sprite, _shine.Sprite) = (look.Card, look.Shine);
        foreach (var label in (SceneObject?[])[_bestPrice.Label, _playersChoice.Label])
            label.Alive()?.Active = label == look.Label;
    }
}

public sealed class SetLook
{
    public Sprite? Card;
    public Sprite? Shine;

    /// <summary>Says what is special about it.</summary>
    public SceneObject? Label;
}
