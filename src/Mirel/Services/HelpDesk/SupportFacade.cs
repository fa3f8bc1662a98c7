using Kernova.Connection;
using Kernova.Services;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.DependencyInjection.Extensions;

namespace Kernova.Support;

/// <summary>The screens of the help desk.</summary>
public interface ISupport
{
    void Initialize();

    void SetUserLocale(string locale);

    void ShowRequestCreation();

    void ShowHelpCenter();

    void ShowRequestList();

    bool IsInitied { get; }
}

/// <summary>Sends the support the player's save when that was asked for.</summary>
public interface ISendSupportSave
{
    void SetNeedSend();

    void DispatchSave();
}

/// <summary>Who the game is for the help desk, and what each request tells the support without the player's doing.</summary>
public interface IZendeskDataProvider
{
    string ApplicationId { get; }

    string Url { get; }

    string AuthClientId { get; }

    /// <summary>By the number of the field.</summary>
    IReadOnlyDictionary<long, string> GetCustomFields();
}

/// <summary>Something has failed for which the player may want help.</summary>
/// <param name="OnCallBack">Called once the player has answered.</param>
public sealed record ShowSupportSignal(Action? OnCallBack);

/// <summary>
/// Leads the player to the help desk. Each screen needs a connection, and takes along what the support was promised.
/// </summary>
public sealed class SupportFacade(ISupport support, ISendSupportSave sender, SignalBus signalBus) : Inst<SupportFacade>
{
    private readonly ISupport _support = support;
    private readonly ISendSupportSave _sender = sender;
    private readonly SignalBus _signalBus = signalBus;

    public static bool IsInitied => Instance._support.IsInitied;

    public static void Initialize() => Instance._support.Initialize();

    public static void SetUserLocale(string locale) => Instance._support.SetUserLocale(locale);

    public static void ShowRequestCreation() => Instance.Open(Instance._support.ShowRequestCreation);

    public static void ShowHelpCenter() => Instance.Open(Instance._support.ShowHelpCenter);

    public static void ShowRequestList() => Instance.Open(Instance._support.ShowRequestList);

    /// <summary>The next screen sends the save, too.</summary>
    public static void SetNeedSaveSend() => Instance._sender.SetNeedSend();

    public static void ShowSupportWindow(Action? callback) => Instance._signalBus.Fire(new ShowSupportSignal(callback));

    private void Open(Action show)
    {
        if (!ConnectionFacade.IsConnected)
        {
            ConnectionFacade.SendNoInternetSignal(GetType(), null);
            return;
        }
        _sender.DispatchSave();
        show();
    }
}

public sealed class MockSupport : ISupport
{
    public bool IsInitied { get; private set; }

    public void Initialize() => IsInitied = true;

    public void SetUserLocale(string locale) { }

    public void ShowRequestCreation() { }

    public void ShowHelpCenter() { }

    public void ShowRequestList() { }
}

/// <summary>Has no screens: whoever asks for one only sends the save.</summary>
public sealed class EditorSupport(ISendSupportSave sender) : ISupport
{
    public bool IsInitied { get; private set; }

    public void Initialize() => IsInitied = true;

    public void SetUserLocale(string locale) { }

    public void ShowRequestCreation() => Send();

    public void ShowHelpCenter() { }

    public void ShowRequestList() => Send();

    private void Send()
    {
        if (IsInitied)
            sender.DispatchSave();
        else
            Log.Error(this, "Not initied!");
    }
}

public sealed class MockSendSaveSupport : ISendSupportSave
{
    public void SetNeedSend() { }

    public void DispatchSave() { }
}

public static class SupportInstaller
{
    public static void InstallBindings(IServiceCollection services)
    {
        services.TryAddSingleton<ISupport, MockSupport>();
        services.TryAddSingleton<ISendSupportSave, MockSendSaveSupport>();
        services.AddEager<SupportFacade>();
    }
}
