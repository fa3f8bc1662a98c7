using Kernova.Saves;

namespace Mirel.Economy;

public sealed class AbilitiesData : EmptyChangableData
{
    [JsonProperty("info")]
    public TokenAbilitiesData Info { get; } = new();
}

/// <summary>Powers that last for a time, with the Unix second when each ends.</summary>
public sealed class AbilitiesEntry(ISaver saver) : AbstractMirelEntry<AbilitiesData>(saver)
{
    /// <summary>Whoever changes it calls <see cref="AbstractEntry{TData}.SetChanged"/>.</summary>
    public Dictionary<Abilities, int> TemporaryAbilities => Data.Info.TemporaryAbilities;

    public override string GetKey() => "abilities";

    public bool HasAbility(Abilities ability) => TemporaryAbilities.ContainsKey(ability);

    public void Add(Abilities ability, int finishTime)
    {
        TemporaryAbilities.Add(ability, finishTime);
        SetChanged();
    }

    public void Remove(Abilities ability)
    {
        if (TemporaryAbilities.Remove(ability))
            SetChanged();
    }
}
