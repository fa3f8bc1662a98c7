using Match3.ECS.View;

namespace Match3.Infrastructure.View;

/// <summary>Keeps what comes and goes in numbers for reuse; everything else is made when needed and destroyed when given back.</summary>
public sealed class Match3ViewFactory : IMatch3ViewFactory
{
    /// <summary>The object below which the stored views hang.</summary>
    public const string PoolName = "Match3ViewsPool";

    private readonly M3ViewPrefabs _viewPrefabs;
    private readonly ViewFactorySettings _settings;
    private readonly IRegularMover _mover;
    private readonly SceneObject _poolTransform;

    /// <summary>The views that are out, and where they belong.</summary>
    private readonly Dictionary<SceneObject, ViewPool> _viewToPool = new(256);

    private readonly ViewPool[] _gemsPool;
    private readonly ViewPool[] _boostersPool;
    private readonly EffectData[] _effects;
    private readonly ViewPool _bookPool, _coinPool, _bonusCoinPool;

    /// <param name="poolParent">The stored views hang below it and go with it.</param>
    public Match3ViewFactory(IRegularMover mover, M3ViewPrefabs viewPrefabs, SceneObject poolParent, ViewFactorySettings? settings = null)
    {
        _mover = mover;
        _viewPrefabs = viewPrefabs;
        _settings = settings ?? new ViewFactorySettings();
        _poolTransform = new SceneObject(PoolName, poolParent);

        _gemsPool = [.. Enum.GetValues<ElementColor>()
            .Select(color => Pool($"gem {color}", viewPrefabs.Gems.ElementAtOrDefault((int)color), _settings.GemsPoolSize))];
        SceneObject?[] boosters = [viewPrefabs.RocketRow, viewPrefabs.RocketColumn, viewPrefabs.Bomb, viewPrefabs.Frog, viewPrefabs.Rainbow];
        _boostersPool = [.. boosters.Select((template, type) => Pool($"{(BoosterViewType)type}", template, _settings.SpecialsPoolSize))];
        _effects = [.. Enum.GetValues<EffectType>().Select(EffectOf)];
        _bookPool = Pool("book", viewPrefabs.Book, _settings.BooksPoolSize);
        _coinPool = Pool("coin", viewPrefabs.Coin, _settings.CoinsPoolSize);
        _bonusCoinPool = Pool("bonus time coin", viewPrefabs.CoinForBonustime, _settings.BonusCoinsPoolSize);
    }

    public SceneObject GetGem(ElementColor color) => Take(_gemsPool[(int)color - 1]);

    public SceneObject GetBooster(BoosterViewType boosterType) => Take(_boostersPool[(int)boosterType]);

    public SceneObject? GetEffect(EffectType effectType)
    {
        if ((int)effectType < 0 || (int)effectType >= _effects.Length)
        {
            Log.Error($"No data for effect: {effectType}");
            return null;
        }
        var (pool, lifetime) = _effects[(int)effectType];
        if (!pool.HasTemplate)
        {
            Log.Error($"Null prefab for effect: {effectType}");
            return null;
        }
        var view = Take(pool);
        // It goes back after real time, but never into the next run.
        if (lifetime > 0)
            Tween.Delay(lifetime, _poolTransform).InRealTime().Then(() => TryStoreView(view));
        return view;
    }

    public SceneObject? GetDelayedExplosionEffect(float startDelay, float brightDecreaseCf)
    {
        var view = GetEffect(EffectType.ExplosionCell);
        if (view?.Get<IExplosionView>() is not { } explosion)
            return view;
        explosion.StartDelay = startDelay;
        if (brightDecreaseCf > 0)
            explosion.BrightDecrease = brightDecreaseCf;
        return view;
    }

    public SceneObject Get(string name) => New(Assets.Get<SceneObject>($"match3/{name}"), name);

    public SceneObject GetBook() => Take(_bookPool);

    public SceneObject GetChest() => New(_viewPrefabs.Coffer, "coffer");

    public SceneObject GetDarkness() => New(_viewPrefabs.Darkness, "darkness");

    public SceneObject GetGolem() => New(_viewPrefabs.Amethyst, "amethyst");

    public SceneObject GetChestDrop() => New(_viewPrefabs.CofferDrop, "coffer drop");

    public SceneObject GetCoin() => Take(_coinPool);

    public SceneObject GetBonusTimeCoin() => Take(_bonusCoinPool);

    public SceneObject GetGate() => New(_viewPrefabs.Gate, "gate");

    public SceneObject GetGateMain() => New(_viewPrefabs.GateMain, "main part of a gate");

    public SceneObject GetGateKey() => New(_viewPrefabs.GateKey, "gate key");

    public SceneObject GetEye() => New(_viewPrefabs.StoningEye, "stoning eye");

    public SceneObject GetBarrel() => New(_viewPrefabs.Barrel, "barrel");

    public SceneObject GetIce() => New(_viewPrefabs.Ice, "ice");

    public SceneObject GetLotus() => New(_viewPrefabs.Lotus, "lotus");

    public SceneObject GetEmptyBottle() => New(_viewPrefabs.EmptySpecial, "empty booster");

    public SceneObject GetChains() => New(_viewPrefabs.Chains, "chains");

    public SceneObject GetBox() => New(_viewPrefabs.Box, "box");

    public SceneObject GetLantern() => New(_viewPrefabs.Lantern, "lantern");

    public SceneObject GetAmber(int lives, bool withLotus) =>
        lives == 1 && withLotus && _viewPrefabs.AmberForLotus.Alive() is { } forLotus
            ? forLotus.Copy()
            : New(_viewPrefabs.Ambers.ElementAtOrDefault(lives - 1), $"amber with {lives} lives");

    public SceneObject GetFog(int lives) => New(_viewPrefabs.Fogs.ElementAtOrDefault(lives - 1), $"fog with {lives} lives");

    public SceneObject GetMask(IntVector2 size) => New(_viewPrefabs.GetMaskPrefab(size), $"mask of size {size}");

    public SceneObject GetConveyor() => New(_viewPrefabs.Conveyor, "conveyor");

    public SceneObject GetMrSpirit() => New(_viewPrefabs.Spirit, "spirit");

    public SceneObject GetSpiritFrame() => New(_viewPrefabs.SpiritFrame, "spirit frame");

    public SceneObject GetSludge() => New(_viewPrefabs.SludgeBack, "sludge");

    public SceneObject GetMrSludger() => New(_viewPrefabs.MrSludger, "sludger");

    public SceneObject GetCauldron() => New(_viewPrefabs.Cauldron, "cauldron");

    public SceneObject GetCauldronIngredient()
    {
        var view = New(_viewPrefabs.CauldronIngredient, "cauldron ingredient");
        view.Get<IMoverUser>()?.SetMover(_mover);
        return view;
    }

    public SceneObject GetCauldronGuide() => New(_viewPrefabs.CauldronGuide, "cauldron guide");

    public void TryStoreView(SceneObject? view)
    {
        if (view is null || view.IsDestroyed)
        {
            Log.Error("try store empty effect");
            if (view is not null)
                _viewToPool.Remove(view);
        }
        else if (_viewToPool.Remove(view, out var pool) && (_settings.GrowPools || !pool.IsFull))
        {
            pool.Store(view);
        }
        else
        {
            view.Destroy();
        }
    }

    public void WarmUp()
    {
        foreach (var pool in _gemsPool)
            pool.Fill(_settings.GemsPoolSize);
        foreach (var pool in _boostersPool)
            pool.Fill(_settings.SpecialsPoolSize);
        _bookPool.Fill(_settings.BooksPoolSize);
        _coinPool.Fill(_settings.CoinsPoolSize);
        _bonusCoinPool.Fill(_settings.BonusCoinsPoolSize);
        _effects[(int)EffectType.ExplosionCell].Pool.Fill(_settings.ExplosionEffectPoolSize);
        _effects[(int)EffectType.MatchSpawnCell].Pool.Fill(_settings.MatchSpawnCellEffectPoolSize);
        _effects[(int)EffectType.MatchConstriction].Pool.Fill(_settings.MatchConstrictionEffectPoolSize);
        _effects[(int)EffectType.BombExplosion].Pool.Fill(_settings.BombExplosionEffectPoolSize);
        _effects[(int)EffectType.RocketExplosion].Pool.Fill(_settings.RocketExplosionEffectPoolSize);
    }

    private SceneObject Take(ViewPool pool)
    {
        var view = pool.Take();
        _viewToPool.Add(view, pool);
        return view;
    }

    private static SceneObject New(SceneObject? template, string kind) =>
        template?.Copy() ?? throw new InvalidOperationException($"There is no template for {kind}");

    private ViewPool Pool(string kind, SceneObject? template, int size) => new(kind, template, size, _poolTransform);

    /// <summary>Where an effect comes from and after how many seconds it goes back; 0 leaves that to its own view.</summary>
    private EffectData EffectOf(EffectType type)
    {
        var p = _viewPrefabs;
        var (template, lifetime) = type switch
        {
            EffectType.AmethystCrack => (p.AmethystCrack, 2.5f),
            EffectType.AmethystDestroy => (p.AmethystDestroy, 2.5f),
            EffectType.ChainsBreak => (p.ChainsBreak, 2.2f),
            EffectType.AmberBreak => (p.AmberBreak, 1),
            EffectType.BoxBreak => (p.BoxBreak, 0.8f),
            EffectType.IceBreak => (p.IceBreak, 0.9f),
            EffectType.FogBreak => (p.FogBreak, 0.7f),
            EffectType.DarknessSpawn => (p.DarknessSpawn, 1.9f),
            EffectType.DarknessDestroy => (p.DarknessDestroy, 1.2f),
            EffectType.SludgeLivesChange => (p.SludgeLivesChange, 0.9f),
            EffectType.ExplosionCell => (p.Explosion, 0),
            EffectType.MatchSpawnCell => (p.MatchRebornHighlight, 0.3f),
            EffectType.MatchConstriction => (p.MatchConstrictionHighlight, 0.35f),
            EffectType.BombExplosion => (p.BombExplosion, 1.6f),
            EffectType.BombDoubleExplosion => (p.BombDoubleExplosion, 1.3f),
            EffectType.RocketExplosion => (p.RocketExplosion, 2.1f),
            EffectType.GravityReveal => (p.GravityReveal, 1),
            EffectType.StarParticles => (p.StarParticles, 1),
            EffectType.CoinParticles => (p.CoinParticles, 2),
            EffectType.FrogToteSpawn => (p.FrogToteSpawn, 1.5f),
            _ => (p.EmptyBoosterReborn, 0.75f),
        };
        return new EffectData(Pool($"{type}", template, _settings.EffectsPoolSize), lifetime);
    }

    private readonly record struct EffectData(ViewPool Pool, float Lifetime);
}
