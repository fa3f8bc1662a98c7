namespace Match3.Infrastructure.View;

/// <summary>How many views of each kind are made before play.</summary>
public sealed record ViewFactorySettings
{
    /// <summary>Keep views that come back to a full store.</summary>
    public bool GrowPools { get; init; } = true;

    public int GemsPoolSize { get; init; } = 10;

    public int SpecialsPoolSize { get; init; } = 3;

    public int BooksPoolSize { get; init; } = 3;

    public int CoinsPoolSize { get; init; } = 10;

    public int BonusCoinsPoolSize { get; init; } = 81;

    public int EffectsPoolSize { get; init; } = 5;

    public int ExplosionEffectPoolSize { get; init; } = 30;

    public int MatchSpawnCellEffectPoolSize { get; init; } = 2;

    public int MatchConstrictionEffectPoolSize { get; init; } = 5;

    public int BombExplosionEffectPoolSize { get; init; } = 2;

    public int RocketExplosionEffectPoolSize { get; init; } = 4;
}
