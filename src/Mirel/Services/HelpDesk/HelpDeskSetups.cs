using Kernova.Support;

namespace UI.Setup.HelpDesk;

/// <summary>What others have asked before, with the answers.</summary>
public sealed class HelpCenter : AbstractWindow
{
    public override bool CreateWhileLoading => true;

}

/// <summary>The letters of the player.</summary>
public sealed class RequestList(IReadOnlyList<SupportRequest> requests) : AbstractWindow
{
    public IReadOnlyList<SupportRequest> Requests { get; } = requests;

}

/// <summary>A sheet of paper.</summary>
/// <param name="send">Tells whether the letter has arrived.</param>
public sealed class NewRequest(Action<string, Action<bool>> send) : AbstractWindow
{
    public Action<string, Action<bool>> Send { get; } = send;

    /// <summary>What stands on it. Whoever leaves in the middle of a sentence goes on from there, also in the next game.</summary>
    public string Letter
    {
        get => SaveFacade.MiscInfo.HelpLetter ?? "";
        set => SaveFacade.MiscInfo.HelpLetter = value.Length == 0 ? null : value;
    }

    public override bool CreateWhileLoading => true;

}
