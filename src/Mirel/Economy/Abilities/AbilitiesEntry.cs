using Kernova.Saves;

namespace Mirel.Economy;

public sealed class AbilitiesData : EmptyChangableData
{
    [JsonProperty("info")]
    public TokenAbilitiesData Info { get; } = new();
}

/// <summary>Powers that last for a time, with the Unix second when each ends.</summary>
public sealed class AbilitiesEntry(ISaver saver) : AbstractMirelEntry<AbilitiesData>(saver), ILastingEntry
{
    private const int MostTerms = 10;

    /// <summary>One that has run out is there until somebody has told of it.</summary>
    public IReadOnlyDictionary<Abilities, int> TemporaryAbilities => Running;

    private Dictionary<Abilities, int> Running => Data.Info.TemporaryAbilities;

    public override string GetKey() => "abilities";

    public bool HasAbility(Abilities ability) => Running.GetValueOrDefault(ability) > SynchronousDateTime.UtcNowTimeStamp;

    /// <summary>It begins now, or goes on when it would have ended.</summary>
    public void Prolong(Abilities ability, int seconds)
    {
        var terms = GetTerms(ability);
        if (HasAbility(ability) && terms.MaxBy(static term => term.Finish) is { } last)
        {
            last.Finish = int.CreateSaturating((long)last.Finish + seconds);
        }
        else
        {
            if (terms.Count == MostTerms)
                terms.RemoveAt(0);
            terms.Add(new AbilityTerm { Finish = int.CreateSaturating((long)SynchronousDateTime.UtcNowTimeStamp + seconds), Clock = OwnClock.Start() });
        }
        Running[ability] = terms.Max(static term => term.Finish);
        SetChanged();
    }

    public void Remove(Abilities ability)
    {
        if (Running.Remove(ability))
            SetChanged();
    }

    public void PassTime(int saved)
    {
        int now = SynchronousDateTime.UtcNowTimeStamp;
        foreach (var ability in Enum.GetValues<Abilities>())
        {
            var terms = GetTerms(ability);
            // Older saves know only when it ends.
            if (terms.Count == 0 && Running.TryGetValue(ability, out int known))
                terms.Add(new AbilityTerm { Finish = known });
            if (terms.Count == 0)
                continue;
            terms.ForEach(term => term.Finish -= term.Clock.Pass(saved));
            // What had run out by a clock that was ahead goes on, and what the player got meanwhile follows it.
            while (terms.FindAll(term => term.Finish > now) is [var first, var next, ..])
            {
                first.Finish = int.CreateSaturating((long)first.Finish + next.Finish - now);
                terms.Remove(next);
            }
            int finish = terms.Max(static term => term.Finish);
            if (Running.ContainsKey(ability) || finish > now)
                Running[ability] = finish;
            SetChanged();
        }
    }

    private List<AbilityTerm> GetTerms(Abilities ability)
    {
        if (!Data.Info.Terms.TryGetValue(ability, out var terms))
            Data.Info.Terms.Add(ability, terms = []);
        return terms;
    }
}
