namespace Kernova.Saves;

/// <summary>A list that marks itself as changed; the plain operations of a list do not.</summary>
public sealed class ChangableList<TValue> : List<TValue>, IChangableData
{
    public ChangableList()
    {
    }

    public ChangableList(IEnumerable<TValue> items) : base(items)
    {
    }

    public bool IsChanged { get; set; }

    public static ChangableList<TValue> Get(IEnumerable<TValue>? items) => items is null ? [] : new(items);

    public TValue? GetObject(int index) => this.ElementAtOrDefault(index);

    public void AddObject(TValue item)
    {
        Add(item);
        IsChanged = true;
    }

    public void RemoveObjet(TValue item) => IsChanged |= Remove(item);
}
