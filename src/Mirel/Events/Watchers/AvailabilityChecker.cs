/*
 * Watches the key item and the start and end conditions of a token. Each change leads to Check,
 * which judges the whole token again and calls back only when the answer differs from the last.
 */
namespace Events;

/// <summary>Tells whether something is there, at once and after every change, as long as the game runs.</summary>
public sealed class AvailabilityChecker
{
    private readonly TokenAvailability _token;
    private readonly Action<bool> _onChange;

    public AvailabilityChecker(TokenAvailability token, Action<bool> onChange)
    {
        (_token, _onChange) = (token, onChange);
        if (token.KeyItem.IsFilled())
            SaveFacade.Inventory.SubscribeOnChange(token.KeyItem, _ => Check());
        foreach (var conditions in new[] { token.Start, token.End })
        {
            if (conditions.Count > 0)
                new EventChecker().Init(conditions, Check);
        }
        // The first answer is reported even when false, so the receiver needs no separate query.
        IsChecked = token.Check();
        onChange(IsChecked);
    }

    public bool IsChecked { get; private set; }

    public void Check()
    {
        bool isAvailable = _token.Check();
        if (isAvailable == IsChecked)
            return;
        IsChecked = isAvailable;
        _onChange(isAvailable);
    }
}
