namespace GameCore.Scripting;

/// <summary>Says whether a case runs.</summary>
public interface ICondition : IToStringWithFlags
{
    /// <summary>Of the last check.</summary>
    bool Success { get; }

    void SetSuccess(bool value);

    bool Check(CaseContext context);
}

/// <summary>Does something in the game.</summary>
public interface IInstruction : ICommand, IToStringWithFlags
{
    void Execute(CaseContext context);

    void ExecInstruction();
}

/// <summary>An instruction that can take in the next one of its case, as the lines of one talk.</summary>
public interface IJoinable
{
    /// <returns>Whether the other one is done with.</returns>
    bool TryJoin(IJoinable joint);

    /// <summary>Null for what cannot be joined.</summary>
    IJoinable? GetJointContent();
}

/// <summary>An instruction that may create objects.</summary>
public interface ILocationObjectConsumer
{
    /// <summary>Config paths of their kinds.</summary>
    IEnumerable<string> GetUsedObjects();
}

/// <summary>An instruction that shows pictures or plays sounds.</summary>
public interface IAssetsConsumer
{
    IEnumerable<AssetInfo> GetUsedAssets();
}

/// <summary>Two are equal when they mean the same picture or sound, whoever asks for it.</summary>
public readonly record struct AssetInfo(string Name, AssetType Type)
{
    /// <summary>Who asks for it, for developers.</summary>
    public string From { get; private init; } = "";

    /// <summary>It comes in a package of its own.</summary>
    public bool IsBundleType => (Type & ~AssetType.BundlesLikes) == 0;

    public AssetInfo AddDebugInfo(string from) => this with { From = from };

    public bool Equals(AssetInfo other) => Name == other.Name && Type == other.Type;

    public override int GetHashCode() => HashCode.Combine(Name, Type);

    public override string ToString() => $"{Name} : {Type}";
}

[Flags]
public enum AssetType
{
    Icon = 1,
    IconBundle = 2,
    AnimationBundle = 4,
    SpineBundle = 8,
    PrefabBundle = 16,
    ObjectBundle = 32,
    MapObjectBundle = 64,
    Sound = 128,
    Music = 256,
    BundlesLikes = 126,
}
