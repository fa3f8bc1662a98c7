using UI.Setup.Info;

namespace UI;

public sealed class SectionCoinsInfo : WindowSection<CoinsInfo>
{
    [Authored] private UIButtonHolder _buttonOKHolder;

    private Action? _onAccept;

    public override void InitWith(CoinsInfo? setup)
    {
        base.InitWith(setup);
        _onAccept = setup?.OnAccept;
        SetHeaderText(setup?.WindowTitle ?? "");
        _buttonOKHolder.GetOrInstantiate()?.InitWith(CloseWindowAnimated, setup?.AcceptButtonTitle ?? "");
    }

    public override void Close()
    {
        base.Close();
        Once.Tell(ref _onAccept);
    }
}
