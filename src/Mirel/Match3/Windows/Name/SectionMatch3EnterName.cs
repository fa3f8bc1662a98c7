using UI.Setup.Match3;

namespace Kernova.UI;

/// <summary>Asks the player for a name. Only a name closes it.</summary>
public sealed class SectionMatch3EnterName : WindowSection<Match3EnterName>
{
    [Authored] private TextField _nameField;
    [Authored] private Button _yesButton;

    private bool _isPlayerHasName;

    protected override bool IsCanClose => false;

    public override void InitWith(Match3EnterName? setup)
    {
        base.InitWith(setup);
        var player = SaveFacade.UserInfo;
        _isPlayerHasName = !string.IsNullOrEmpty(player.UserName);
        player.UserName ??= Match3EnterName.DefaultName;
        _nameField.Value = player.UserName;
        UpdateButtonState(_nameField.Value);
    }

    /// <summary>Bound in the template, like <see cref="OnNameAccept"/>.</summary>
    public void UpdateButtonState(string name) => _yesButton.Interactable = name.Length > 0;

    public void OnNameAccept()
    {
        string name = _nameField.Value;
        if (name.Length == 0 || IsAnimating)
            return;
        BugTrack.Instance.SetUserName(name);
        new TrackInputName(name, isFirstTime: !_isPlayerHasName).Execute();
        SaveFacade.UserInfo.UserName = name;
        CloseWindowAnimated();
        SignalsContext.Dispatch(EventEnum.PlayerHasName);
    }

    protected override void OnStart() => _nameField.Select();
}
