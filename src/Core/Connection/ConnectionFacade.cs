using Kernova.Connection.Http;
using Kernova.Services;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.DependencyInjection.Extensions;

namespace Kernova.Connection;

/// <summary>The way of commands to the network.</summary>
public sealed class ConnectionFacade(
    ConnectionSettings settings, IInternetVerifier internetVerifier, IRequestFactory factory, SignalBus signalBus) : Inst<ConnectionFacade>
{
    private readonly ConnectionSettings _settings = settings;
    private readonly IInternetVerifier _internetVerifier = internetVerifier;
    private readonly IRequestFactory _factory = factory;
    private readonly SignalBus _signalBus = signalBus;

    public static IInternetVerifier Verifier => Instance._internetVerifier;

    public static ConnectionSettings Settings => Instance._settings;

    public static bool IsConnected => Verifier.IsConnected;

    public static IRequest CreateRequest(RequestParams requestParams) => Instance._factory.CreateRequest(requestParams);

    /// <summary>Asks the player to try again. That checks the connection once more and then goes on, whatever came out.</summary>
    public static void SendNoInternetSignal(Type sender, Action? acceptAction) =>
        Instance._signalBus.Fire(new NoInternetSignal(sender, Verifier.ErrorCode, () =>
        {
            var check = new CheckInternetCommand(Settings.RetryCheckInternetTimeoutInSeconds);
            check.AddCompleteHandler(_ => acceptAction?.Invoke());
            check.Execute();
        }));

    /// <summary>Ends a command that has found no connection, or lets the player decide, as the settings want it.</summary>
    /// <param name="retry">What the player's answer begins.</param>
    public static void GoOnOffline(AbstractCommand command, Action retry)
    {
        if (Settings.CheckInternetBehaviour == ConnectionCheckBehaviour.NoInternetSignal)
        {
            SendNoInternetSignal(command.GetType(), retry);
            return;
        }
        if (Settings.CheckInternetBehaviour == ConnectionCheckBehaviour.ErrorLogs)
            Log.Warning($"{command.GetType().Name}: Error code: NO_CONNECTION");
        command.NotifyComplete();
    }
}

/// <summary>One internet check. Read <see cref="Result"/>; success is never set.</summary>
/// <param name="delay">Seconds to wait before.</param>
public sealed class CheckInternetCommand(float? delay = null) : AbstractProgressCommand
{
    public InternetErrorCode Result { get; private set; }

    public void SetTimeot(uint milliseconds) => TimeOut = milliseconds;

    protected override void ExecInternal() => Loom.DelayCall(() => ConnectionFacade.Verifier.CheckAsync(OnChecked), delay ?? 0);

    private void OnChecked(InternetErrorCode result)
    {
        Result = result;
        NotifyComplete();
    }
}

/// <summary>The framework's part: fills the gaps.</summary>
public static class ConnectionInstaller
{
    public static void InstallBindings(IServiceCollection services)
    {
        services.TryAddSingleton<ConnectionSettings>();
        services.AddWithInterfaces<InternetVerifier>();
        services.TryAddSingleton<IRequestFactory, MockRequestFactory>();
        services.AddEager<NoInternetHandler>();
        services.AddEager<ConnectionFacade>();
    }
}

/// <summary>The game's part, to run before the framework's.</summary>
public static class HttpClientInstaller
{
    public static void InstallBindings(IServiceCollection services) =>
        services.AddSingleton<IRequestFactory, HttpClientRequestFactory>();
}
