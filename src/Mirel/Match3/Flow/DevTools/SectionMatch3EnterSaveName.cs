using UI.Setup.Match3;

namespace Match3.Infrastructure;

/// <summary>Asks for the name of a record.</summary>
public sealed class SectionMatch3EnterSaveName : WindowSection<Match3CheatsEnterSaveName>
{
    [Authored] private TextField _textField;

    private Match3CheatsEnterSaveName? _setup;

    public override void InitWith(Match3CheatsEnterSaveName? setup)
    {
        base.InitWith(setup);
        _setup = setup;
    }

    public void OnAccept()
    {
        if (_textField.Value.Length == 0)
            return;
        _setup?.CallBack(_textField.Value);
        CloseWindowAnimated();
    }
}
