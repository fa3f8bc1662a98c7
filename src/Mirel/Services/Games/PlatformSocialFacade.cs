using Kernova.Services;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.DependencyInjection.Extensions;

namespace Kernova.PlatformSocial;

/// <summary>The games service of the platform: who the player is there, and what they have achieved.</summary>
public interface IPlatformSocial
{
    bool IsAuthenticated { get; }

    /// <summary>Before anybody signs in.</summary>
    void Configure();

    /// <summary>Does nothing while nobody is signed in.</summary>
    void ShowAchievementsUI();
}

/// <summary>What the games service knows of how the player plays.</summary>
public interface IPlayerStats
{
    void GetStats(Action<PlayerStats>? callback);
}

/// <summary>Empty is what the service doesn't tell.</summary>
public sealed record PlayerStats(
    int? NumberOfPurchases = null, float? AvgSessonLength = null, int? DaysSinceLastPlayed = null, int? NumberOfSessions = null,
    float? SessPercentile = null, float? SpendPercentile = null)
{
    public static PlayerStats NULL { get; } = new();
}

/// <inheritdoc cref="IPlatformSocial"/>
public sealed class PlatformSocialFacade(IPlatformSocial platform, IPlayerStats stats) : Inst<PlatformSocialFacade>
{
    private readonly IPlatformSocial _platform = platform;
    private readonly IPlayerStats _stats = stats;

    public static bool IsAuthenticated => Instance._platform.IsAuthenticated;

    public static void Configure() => Instance._platform.Configure();

    public static void ShowAchievementsUI() => Instance._platform.ShowAchievementsUI();

    public static void GetStats(Action<PlayerStats>? callback) => Instance._stats.GetStats(callback);
}

public sealed class MockPlatformSocial : IPlatformSocial, IPlayerStats
{
    public bool IsAuthenticated => false;

    public void Configure() { }

    public void ShowAchievementsUI() { }

    public void GetStats(Action<PlayerStats>? callback) => callback?.Invoke(PlayerStats.NULL);
}

public static class PlatformSocialInstaller
{
    public static void InstallBindings(IServiceCollection services)
    {
        services.TryAddSingleton<IPlatformSocial, MockPlatformSocial>();
        services.TryAddSingleton<IPlayerStats, MockPlatformSocial>();
        services.AddEager<PlatformSocialFacade>();
    }
}
