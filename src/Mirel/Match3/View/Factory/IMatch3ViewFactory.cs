using Match3.ECS;

namespace Match3.Infrastructure.View;

public enum BoosterViewType
{
    Row = 0,
    Column = 1,
    Bomb = 2,
    Frog = 3,
    Rainbow = 4,
}

public enum EffectType
{
    AmethystCrack = 0,
    AmethystDestroy = 1,
    AmberBreak = 2,
    BoxBreak = 3,
    ChainsBreak = 4,
    FogBreak = 5,
    IceBreak = 6,
    DarknessSpawn = 7,
    DarknessDestroy = 8,
    BombExplosion = 9,
    BombDoubleExplosion = 10,
    RocketExplosion = 11,
    FrogToteSpawn = 12,
    EmptyBoosterReborn = 13,
    SludgeLivesChange = 14,
    ExplosionCell = 15,
    MatchSpawnCell = 16,
    MatchConstriction = 17,
    StarParticles = 18,
    CoinParticles = 19,
    GravityReveal = 20,
}

/// <summary>
/// Makes the scene objects of the board. Each one comes active and without a parent: the caller places it, and gives it
/// back through <see cref="IViewStore.TryStoreView"/>. A kind without a template throws.
/// </summary>
public interface IMatch3ViewFactory : IViewStore
{
    SceneObject GetGem(ElementColor color);

    SceneObject GetBooster(BoosterViewType boosterType);

    /// <summary>Null, with a line in the log, when there is no such effect. Most go back by themselves.</summary>
    SceneObject? GetEffect(EffectType effectType);

    /// <summary>The explosion of a cell, to be seen after a delay. Its own view gives it back.</summary>
    /// <param name="brightDecreaseCf">How fast it loses its light; 0 for the usual.</param>
    SceneObject? GetDelayedExplosionEffect(float startDelay, float brightDecreaseCf);

    /// <summary>An element by the name of its template in match3/, for kinds that have no method of their own.</summary>
    SceneObject Get(string name);

    SceneObject GetBook();

    SceneObject GetChest();

    SceneObject GetDarkness();

    SceneObject GetGolem();

    SceneObject GetChestDrop();

    SceneObject GetCoin();

    SceneObject GetBonusTimeCoin();

    SceneObject GetGate();

    SceneObject GetGateMain();

    SceneObject GetGateKey();

    SceneObject GetEye();

    SceneObject GetBarrel();

    SceneObject GetIce();

    SceneObject GetLotus();

    SceneObject GetEmptyBottle();

    SceneObject GetChains();

    SceneObject GetBox();

    SceneObject GetLantern();

    SceneObject GetAmber(int lives, bool withLotus);

    SceneObject GetFog(int lives);

    SceneObject GetMask(IntVector2 size);

    SceneObject GetConveyor();

    SceneObject GetMrSpirit();

    SceneObject GetSpiritFrame();

    SceneObject GetSludge();

    SceneObject GetMrSludger();

    SceneObject GetCauldron();

    SceneObject GetCauldronIngredient();

    SceneObject GetCauldronGuide();

    /// <summary>Fills the stores, so that play makes few new objects.</summary>
    void WarmUp();
}
