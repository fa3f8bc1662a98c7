using UI.Setup.Support;

namespace UI;

/// <summary>The player tells in own words what is wrong.</summary>
public sealed class GameFeedbackAlert : BaseAlert<EnterGameFeedback>
{
    [Authored] private UIButtonHolder _sendButtonHolder;
    [Authored] private TextField _inputField;

    private Action<string>? _callBack;

    public override void InitWith(EnterGameFeedback? setup)
    {
        base.InitWith(setup);
        if (setup is null)
            return;
        _callBack = setup.CallBack;
        _inputField.Value = "";
        SetHeaderText(setup.WindowTitle);
        _sendButtonHolder.GetOrInstantiate()?.InitWith(CloseWindowAnimated, Localization.String("mobile.feedback.send"));
    }

    public override void Close()
    {
        string text = _inputField.Value;
        base.Close();
        Once.Tell(ref _callBack, text);
    }

    protected override void OnStart() => _inputField.Select();

    protected override void CleanUpListeners() => _sendButtonHolder.GetOrInstantiate()?.ClearListeners();
}
