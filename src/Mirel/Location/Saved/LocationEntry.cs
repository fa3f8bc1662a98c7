using System.Globalization;
using Kernova.Saves;

namespace Mirel.Location;

/// <summary>
/// What has changed in each location. Each is a record of its own in the save, read when it is first needed and kept
/// here until it has been saved; that of the current location stays.
/// </summary>
public sealed class LocationEntry(ISaver saver, ILiveGame game) : AbstractMirelEntry<AllwaysChangableData>(saver)
{
    public const string LOCATION_ENTRY_MASK = "locations/{0}.sav";

    private const string NewMark = "@new";
    private readonly HashSet<string> _written = [];

    /// <summary>Null marks a location that the next save forgets.</summary>
    private Dictionary<string, TokenCachedLocation?> Cache { get; } = [];

    public override string GetKey() => "locations";

    public TokenCachedLocation? GetLocation(string? location)
    {
        if (string.IsNullOrEmpty(location))
            return null;
        if (Cache.TryGetValue(location, out var cached))
            return cached;
        if (!_saver.Exists(NameOf(location)) || _saver.Read<TokenCachedLocation>(NameOf(location)) is not { } saved)
            return null;
        return Cache[location] = saved;
    }

    public TokenCachedLocation? Get(string? location) => GetLocation(location);

    public bool IsContains(string location) => GetLocation(location) is not null;

    public void SetLocation(string location, TokenCachedLocation record) => Cache[location] = record;

    public TokenCachedLocation GetOrCreateLocation(string location) => GetLocation(location) ?? (Cache[location] = new TokenCachedLocation());

    public void Delete(string location)
    {
        if (IsContains(location))
            Cache[location] = null;
    }

    /// <summary>Takes the place of the record with the same identifier.</summary>
    public void AddModifiedObject(string location, TokenCachedObject? record)
    {
        if (record is null)
            return;
        var objects = GetOrCreateLocation(location).Objects;
        int index = objects.FindIndex(other => other.Identifier == record.Identifier);
        if (index < 0)
            objects.Add(record);
        else
            objects[index] = record;
    }

    /// <param name="strong">Whether the marks of new objects in the identifiers count.</param>
    public TokenCachedObject? GetCachedObject(string location, string identifier, bool strong) =>
        GetLocation(location)?.Objects.Find(record => strong ? record.Identifier == identifier : Unmarked(record.Identifier) == Unmarked(identifier));

    public TokenCachedInteraction? GetCachedInteraction(string location, string item) => GetLocation(location)?.Interactions.GetValueOrDefault(item);

    public void IncCachedInteraction(string location, string item, int interactions, int successes)
    {
        var counters = GetOrCreateLocation(location).Interactions;
        if (!counters.TryGetValue(item, out var counter))
            counters.Add(item, counter = new TokenCachedInteraction());
        counter.Interaction += interactions;
        counter.InteractionSucc += successes;
    }

    /// <summary>Drops what the save has taken in, except the current location.</summary>
    public void ClearCache()
    {
        foreach (string location in _written)
        {
            if (location != game.CurrentLocation)
                Cache.Remove(location);
        }
        _written.Clear();
    }

    public override void Load()
    {
        Cache.Clear();
        _written.Clear();
    }

    public override bool Write()
    {
        _written.Clear();
        foreach (var (location, record) in Cache.ToList())
        {
            if (record is null)
            {
                _saver.Delete(NameOf(location));
                Cache.Remove(location);
            }
            else if (_saver.Write(NameOf(location), record))
            {
                _written.Add(location);
            }
        }
        return true;
    }

    private static string NameOf(string location) => string.Format(CultureInfo.InvariantCulture, LOCATION_ENTRY_MASK, location);

    private static string? Unmarked(string? identifier) => identifier?.Replace(NewMark, "", StringComparison.Ordinal);
}
