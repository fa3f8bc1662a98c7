using System.Runtime.Serialization;
using Kernova.Saves;

namespace Mirel.Location;

/// <summary>A crafting object and what it is doing. Times are UTC ticks.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class TokenCachedMachine
{
    public const long NoTime = -1;

    /// <summary>-1 when nothing is being repaired.</summary>
    [JsonProperty("repair_end")]
    public long RepairEnd { get; set; } = NoTime;

    /// <summary>-1 or 0 when nothing is being crafted.</summary>
    [JsonProperty("craft_end")]
    public long CraftEnd { get; set; }

    /// <summary>Empty when nothing is being crafted.</summary>
    [JsonProperty("craftItem")]
    public string CraftItem { get; set; } = "";

    /// <summary>On the running craft.</summary>
    [JsonProperty("spent_value")]
    public TokenCachedItemPack SpentValue { get; set; } = new(timestamp: 0);

    [JsonProperty("mp_data")]
    public TokenMonetizationPointData MonetizationPointData { get; } = new();

    public void Vacate() => (CraftEnd, CraftItem) = (0, "");

    [OnDeserialized]
    private void HandleRead(StreamingContext context)
    {
        if (string.IsNullOrEmpty(CraftItem))
            Vacate();
    }
}

/// <summary>The crafting objects, by name.</summary>
public sealed class MachinesEntry(ISaver saver) : AbstractDictMirelEntry<string, TokenCachedMachine>(saver)
{
    public override string GetKey() => "machines";

    public TokenCachedMachine GetObjectOrCreate(string machine)
    {
        if (!TryGetValue(machine, out var record))
            SetObject(machine, record = new TokenCachedMachine());
        return record;
    }

    public long GetCraftEnd(string machine) => GetObject(machine)?.CraftEnd ?? 0;

    public long GetRepairEnd(string machine) => GetObject(machine)?.RepairEnd ?? 0;

    public string GetCraftItem(string machine) => GetObject(machine)?.CraftItem ?? "";

    public TokenCachedItemPack? GetSpentValue(string machine) => GetObject(machine)?.SpentValue;

    public void SaveProgress(string machine, long craftEnd, string? craftItem, long repairEnd)
    {
        var record = GetObjectOrCreate(machine);
        (record.CraftEnd, record.CraftItem, record.RepairEnd) = (craftEnd, craftItem ?? "", repairEnd);
        SetChanged();
    }

    public void SetSpentValue(string machine, TokenCachedItemPack spent)
    {
        GetObjectOrCreate(machine).SpentValue = spent;
        SetChanged();
    }

    public TokenMonetizationPointData GetMonetizationPointData(string machine) => GetObjectOrCreate(machine).MonetizationPointData;

    /// <summary>The repair data changes without the entry.</summary>
    public override bool Write()
    {
        foreach (var machine in Data.Values)
        {
            if (!machine.MonetizationPointData.IsChanged)
                continue;
            machine.MonetizationPointData.IsChanged = false;
            SetChanged();
        }
        return base.Write();
    }
}
