using Kernova.Support;
using Kernova.UI.Setup;
using UI.Setup.HelpDesk;
using UI.Setup.Support;

namespace Mirel.Travel;

/// <summary>The last start never got to a place: the help desk may know why.</summary>
public sealed class CheckSupportOnLoadCommand() : AbstractPhaseCommand(M3PhaseName.CHECK_SUPPORT)
{
    /// <summary>In megabytes. On smaller devices starts are cut off for want of it.</summary>
    private const int LeastMemory = 600;

    protected override void ExecInternal()
    {
        if (LoadLockFile.ExistOnStart && NativeHelper.GetSystemMemory() >= LeastMemory && InterfaceNeighbours.Support.HasHelpCenter)
            new ShowSupportOnLoadCommand(NotifySuccess).Execute();
        else
            NotifySuccess();
    }
}

/// <summary>Something went wrong while the game loaded: the player can ask for help, or just go on.</summary>
/// <param name="onSuccess">Called after the answer.</param>
public sealed class ShowSupportOnLoadCommand(Action? onSuccess) : AbstractFakeProgressCommand
{
    protected override void ExecInternal() => InterfaceController.Instance.ShowWindow(SupportOnLoad.Create(OnAnswer));

    private void OnAnswer(bool wantsHelp)
    {
        if (wantsHelp)
        {
            LoadLockFile.Delete();
            new InitializeSupportCommand().ExecuteThen(_ =>
            {
                InterfaceNeighbours.Support.ShowHelpCenter();
                Game.Current.Routines.Start(FinishOnceRead());
            });
        }
        else
        {
            Finish();
        }
    }

    /// <summary>A loading would close the answers.</summary>
    private IEnumerator<Wait> FinishOnceRead()
    {
        yield return Wait.Until(static () => InterfaceController.Instance.GetLoadedWindow(AbstractSetup.KeyName(typeof(HelpCenter))) is null);
        Finish();
    }

    private void Finish()
    {
        NotifySuccess();
        onSuccess?.Invoke();
    }
}

/// <summary>Tells the help desk which language the player reads.</summary>
public sealed class InitializeSupportCommand : AbstractFakeProgressCommand
{
    protected override void ExecInternal()
    {
        string? language = SaveFacade.MiscInfo.Settings?.Localization;
        SupportFacade.SetUserLocale(language.IsFilled() ? language : Localization.GetSystemLanguage());
        if (!SupportFacade.IsInitied)
            SupportFacade.Initialize();
        NotifySuccess();
    }
}
