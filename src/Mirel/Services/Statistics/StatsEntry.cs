using System.Globalization;
using Kernova.Saves;

namespace Mirel.Services;

/// <summary>The player's statistics, by name. Numbers come back from the save as 64-bit ones.</summary>
public sealed class StatsEntry(ISaver saver, ILiveGame game) : AbstractMirelEntry<ChangableDictionary<string, object>>(saver)
{
    public override string GetKey() => "stat";

    /// <summary>Waits until the statistics are complete.</summary>
    public override bool Write() => game.HasStatistics && base.Write();

    public Dictionary<string, object> CloneParams() => new(Data);

    /// <summary>Replaces all of them.</summary>
    public void UpdateFrom<TParam>(IReadOnlyDictionary<TParam, object> parameters) where TParam : struct, Enum
    {
        var replaced = new ChangableDictionary<string, object>(parameters.ToDictionary(static pair => pair.Key.ToString(), static pair => pair.Value)) { IsChanged = true };
        LoadFrom(replaced);
    }

    public bool ContainsKey(string name) => Data.ContainsKey(name);

    public void SetParam(string name, object value) => Data.SetObject(name, value);

    public object? GetParam(string name) => Data.GetObject(name);

    public void Increment(string name, int amount)
    {
        try
        {
            SetParam(name, Data.TryGetValue(name, out var value) ? Convert.ToInt32(value, CultureInfo.InvariantCulture) + amount : amount);
        }
        catch (Exception e) when (e is FormatException or OverflowException or InvalidCastException)
        {
            Log.Exception(e, "Can't increment not value for key =" + name);
        }
    }

    public string? ParamsToJson() => JsonCoder.Encode(Data, isIndented: true);
}
