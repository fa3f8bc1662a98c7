namespace UI.Setup.Match3;

/// <summary>Developers start a level or a record by its name.</summary>
public sealed class Match3CheatsEnterLevel : AbstractWindow;

/// <summary>Developers name the record that they save.</summary>
public sealed class Match3CheatsEnterSaveName(Action<string> callBack) : AbstractWindow
{
    public Action<string> CallBack { get; } = callBack;

    public override bool CreateWhileLoading => true;
}
