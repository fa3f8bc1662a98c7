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

    /// <param name="asksPlayer">Somebody who is not known yet may give a name.</param>
    /// <param name="onAnswer">Gets whether the player is signed in now.</param>
    void SignIn(bool asksPlayer, Action<bool> onAnswer);

    /// <summary>Does nothing while nobody is signed in.</summary>
    void ShowAchievementsUI();
}

/// <inheritdoc cref="IPlatformSocial"/>
public sealed class PlatformSocialFacade(IPlatformSocial platform, IPlayerStats stats) : Inst<PlatformSocialFacade>
{
    private readonly IPlatformSocial _platform = platform;
    private readonly IPlayerStats _stats = stats;

    public static bool IsAuthenticated => Instance._platform.IsAuthenticated;

    public static void Configure() => Instance._platform.Configure();

    public static void SignIn(bool asksPlayer, Action<bool> onAnswer) => Instance._platform.SignIn(asksPlayer, onAnswer);

    public static void ShowAchievementsUI() => Instance._platform.ShowAchievementsUI();

    public static void GetStats(Action<PlayerStats>? callback) => Instance._stats.GetStats(callback);
}

public sealed class MockPlatformSocial : IPlatformSocial, IPlayerStats
{
    public bool IsAuthenticated => false;

    public void Configure() { }

    public void SignIn(bool asksPlayer, Action<bool> onAnswer) => onAnswer(false);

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
