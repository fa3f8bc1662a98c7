/*
 * Keeps the player's items by id and tells listeners when a count changes. AddItem and RemoveItem
 * change the data first and then call OnChangedItemCount with the difference, so a listener that
 * asks CountItem sees the new number. Listeners for one item are called before those for any item.
 * An empty or unknown id counts as 0.
 */
using Kernova.Saves;

namespace Mirel.Economy;

/// <summary>Every item that the player has, by its id. Whoever shows or needs an item hears of its changes.</summary>
public sealed class InventoryEntry(ISaver saver) : AbstractDictMirelEntry<string, TokenInventoryItem>(saver)
{
    private readonly Dictionary<string, Action<int>> _onResourceChange = [];
    private Action<string, int>? _onAnyResourceChange;

    public override string GetKey() => "inventory";

    public int CountItem(string? item) => item.IsFilled() && Data.TryGetValue(item, out var held) ? held.Count : 0;

    /// <summary>
    /// A count above 0 proves that the id is filled and present, so the lookup cannot fail. An
    /// entry with nothing left is treated as absent.
    /// </summary>
    public TokenInventoryItem? GetItem(string? item) => CountItem(item) > 0 ? Data[item!] : null;

    /// <summary>Items whose ids contain the text, in the order of their ids.</summary>
    public SortedDictionary<string, TokenInventoryItem> GetItemsByMask(string mask)
    {
        var items = new SortedDictionary<string, TokenInventoryItem>(StringComparer.Ordinal);
        if (!IsLoaded)
            return items;
        foreach (var (item, held) in Data)
        {
            if (item.Contains(mask, StringComparison.Ordinal))
                items.Add(item, held);
        }
        return items;
    }

    public bool IsContains(TokenStateItemNeeded needed) => CountItem(needed.Item) >= needed.Value;

    public bool IsContains(List<TokenStateItemNeeded> needed) => needed.TrueForAll(IsContains);

    public bool IsContains(string? item) => CountItem(item) > 0;

    public void AddItem(string? item, TokenInventoryItem? added)
    {
        if (added is null || string.IsNullOrEmpty(item))
            return;
        // Read before the merge, so the difference reported does not depend on what Add does to
        // its argument.
        int count = added.Count;
        if (Data.TryGetValue(item, out var held))
        {
            held.Add(added);
            SetChanged();
        }
        else
        {
            SetObject(item, added);
        }
        OnChangedItemCount(item, count);
    }

    /// <returns>The part that was taken; null, and nothing taken, when there is not enough.</returns>
    public TokenInventoryItem? RemoveItem(string item, int amount)
    {
        if (!Data.TryGetValue(item, out var held))
            return null;
        var removed = held.SubtractItem(amount);
        // Done before the listeners are called, so an entry with nothing left is already gone when
        // they hear of it.
        if (held.Count == 0)
            Data.RemoveObject(item);
        if (removed is null)
        {
            Log.Error(this, "Error deleting item:", item, "with value:", amount);
            return null;
        }
        removed.Name = item;
        SetChanged();
        OnChangedItemCount(item, -amount);
        return removed;
    }

    /// <summary>An item gets a new id, and joins those that have it already.</summary>
    public void RemapItem(string oldItem, string newItem)
    {
        if (!Data.TryGetValue(oldItem, out var held))
        {
            Log.Error(this, "Not found item with key =", oldItem);
            return;
        }
        // Without this the entry would be added to itself, then stored and removed under the same
        // id, and the item would be lost.
        if (oldItem == newItem)
            return;
        if (Data.TryGetValue(newItem, out var other))
            held.Add(other);
        SetObject(newItem, held);
        RemoveObject(oldItem);
    }

    /// <param name="handler">Gets the difference.</param>
    public void SubscribeOnChange(string item, Action<int> handler) =>
        _onResourceChange[item] = _onResourceChange.GetValueOrDefault(item) + handler;

    public void UnsubscribeOnChange(string item, Action<int> handler)
    {
        if (!_onResourceChange.TryGetValue(item, out var handlers))
            return;
        // Taking away the last handler gives null, and then the key goes too. Only an equal
        // delegate is taken out, so a subscriber that passes a lambda has to keep it for this
        // call.
        if (handlers - handler is { } rest)
            _onResourceChange[item] = rest;
        else
            _onResourceChange.Remove(item);
    }

    /// <param name="handler">Gets the item and the difference.</param>
    public void SubscribeOnAnyChange(Action<string, int> handler) => _onAnyResourceChange += handler;

    public void UnsubscribeOnAnyChange(Action<string, int> handler) => _onAnyResourceChange -= handler;

    /// <summary>A listener that fails harms nobody else.</summary>
    internal void OnChangedItemCount(string item, int amount)
    {
        // One call of the combined delegate would stop at the first exception, so the listeners
        // are called one by one. Delegates are immutable, so a listener that unsubscribes
        // meanwhile does not disturb the loop. Without subscribers the delegate is null and the
        // loop is empty.
        foreach (var listener in Delegate.EnumerateInvocationList(_onResourceChange.GetValueOrDefault(item)))
            EngineLog.Guard((listener, amount), static call => call.listener(call.amount));
        foreach (var listener in Delegate.EnumerateInvocationList(_onAnyResourceChange))
            EngineLog.Guard((listener, item, amount), static call => call.listener(call.item, call.amount));
    }
}
