using System.Diagnostics.CodeAnalysis;
using Kernova.Extensions;
using Kernova.Logger;

namespace Kernova.Commands;

/// <summary>Running commands by key, so that a second request for the same thing joins the first.</summary>
public sealed class CommandsDictionary<T> where T : class, ICommand
{
    private readonly Dictionary<string, T> _cache = [];

    public bool Contains(string key) => _cache.ContainsKey(key);

    public T? Get(string key) => _cache.GetValueOrDefault(key);

    public bool TryGetValue(string key, [NotNullWhen(true)] out T? command) => _cache.TryGetValue(key, out command);

    public void Add(string? key, T? command)
    {
        if (command is null)
        {
            Log.Error($"Trying to add null command {typeof(T).Name} to cache of {_cache.Count} elements");
            return;
        }
        if (!key.IsFilled())
        {
            Log.Error($"Trying to add command {command} in cache with null or empty key");
            return;
        }
        if (_cache.TryGetValue(key, out var stored))
            Log.Error($"Trying to add command {command} of type {command.GetType().Name} for key {key} when command already exists {stored}");
        _cache[key] = command;
    }

    public void Remove(string? key)
    {
        if (key.IsFilled())
            _cache.Remove(key);
        else
            Log.Error("Trying to remove command in cache with null or empty key");
    }
}
