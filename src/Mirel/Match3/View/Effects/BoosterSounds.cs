namespace Match3.ECS.View;

internal static class BoosterSounds
{
    /// <summary>A booster comes into being.</summary>
    public static void PlayMatch(BoosterType type)
    {
        M3SoundEnum? sound = type switch
        {
            BoosterType.Bomb => M3SoundEnum.BombMatch,
            BoosterType.Frog => M3SoundEnum.FrogMatch,
            BoosterType.RocketRow or BoosterType.RocketColumn => M3SoundEnum.ColRowBreakerMatch,
            BoosterType.Rainbow => M3SoundEnum.RainbowMatch,
            _ => null,
        };
        if (sound is { } known)
            BoardSounds.Play(known);
    }
}
