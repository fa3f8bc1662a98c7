using System.Diagnostics.CodeAnalysis;

namespace Kernova.Commands;

/// <summary>Running commands by key, so that a second request for the same thing joins the first. Those of a game go with it.</summary>
public sealed class CommandsDictionary<T> where T : class, ICommand
{
    private readonly Dictionary<string, T> _commands = [];
    private Game? _game;

    private Dictionary<string, T> Cache
    {
        get
        {
            if (_game != Game.Current)
                _commands.Clear();
            _game = Game.Current;
            return _commands;
        }
    }

    public bool Contains(string key) => Cache.ContainsKey(key);

    public T? Get(string key) => Cache.GetValueOrDefault(key);

    public bool TryGetValue(string key, [NotNullWhen(true)] out T? command) => Cache.TryGetValue(key, out command);

    /// <summary>The running one, or a new one that the next who asks will share.</summary>
    public T GetOrAdd(string key, Func<T> make)
    {
        if (Get(key) is { } running)
            return running;
        var made = make();
        Add(key, made);
        return made;
    }

    public void Add(string? key, T? command)
    {
        if (command is null)
        {
            Log.Error($"Trying to add null command {typeof(T).Name} to cache of {Cache.Count} elements");
            return;
        }
        if (!key.IsFilled())
        {
            Log.Error($"Trying to add command {command} in cache with null or empty key");
            return;
        }
        if (Cache.TryGetValue(key, out var stored))
            Log.Error($"Trying to add command {command} of type {command.GetType().Name} for key {key} when command already exists {stored}");
        Cache[key] = command;
    }

    /// <summary>The command has ended. One that has taken its place stays.</summary>
    public void Release(string key, T command)
    {
        if (Get(key) == command)
            Cache.Remove(key);
    }

    public void Remove(string? key)
    {
        if (key.IsFilled())
            Cache.Remove(key);
        else
            Log.Error("Trying to remove command in cache with null or empty key");
    }
}
