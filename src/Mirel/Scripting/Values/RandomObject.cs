namespace GameCore.Scripting;

/// <summary>One of several values, each as likely as the others.</summary>
public abstract class RandomObject<T>(List<IValue<T>>? values) : IValue<T>
{
    public T? GetValue() => values is null ? default : values[Random.Shared.Next(values.Count)].GetValue();
}

public sealed class RandomIntObject([JsonConverter(typeof(RandomIntValuesConverter))] List<IValue<int>>? values) : RandomObject<int>(values);

public sealed class RandomStringObject([JsonConverter(typeof(RandomStringValuesConverter))] List<IValue<string>>? values) : RandomObject<string>(values);

/// <summary>A number from <see cref="Min"/> up to, but without, <see cref="Max"/>; 0 unless both are there.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class MinMaxObject : IValue<int>
{
    [JsonProperty]
    public int? Min { get; set; }

    [JsonProperty]
    public int? Max { get; set; }

    public int GetValue() => Min is { } min && Max is { } max ? Random.Shared.Next(min, max) : 0;
}
