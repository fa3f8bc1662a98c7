using System.Diagnostics.CodeAnalysis;
using Kernova.Saves;

namespace Mirel.Persistence;

public interface IMirelEntry : IEntry;

/// <summary>An entry of the game's save, named by its key.</summary>
public abstract class AbstractMirelEntry<TData>(ISaver saver) : AbstractEntry<TData>(saver), IMirelEntry
    where TData : class, IChangableData, new()
{
    public override string GetName() => GetKey() + ".sav";

    public abstract string GetKey();
}

/// <summary>An entry that is a map and nothing else.</summary>
public abstract class AbstractDictMirelEntry<TKey, TValue>(ISaver saver) : AbstractMirelEntry<ChangableDictionary<TKey, TValue>>(saver)
    where TKey : notnull
{
    public int Count => Data.Count;

    public IEnumerable<TKey> GetKeys => Data.Keys;

    public bool ContainsKey(TKey key) => Data.ContainsKey(key);

    public TValue? GetObject(TKey key) => Data.GetObject(key);

    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out TValue value) => Data.TryGetValue(key, out value);

    public bool AddObject(TKey key, TValue value) => Data.AddObject(key, value);

    public void SetObject(TKey key, TValue value) => Data.SetObject(key, value);

    public void RemoveObject(TKey key) => Data.RemoveObject(key);

    public void ClearAll() => Data.ClearAll();
}
