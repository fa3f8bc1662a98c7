using Kernova.UI.Setup;

namespace UI.Setup.Match3;

/// <summary>What stands beside the board of the current level.</summary>
public sealed class Match3Game : AbstractSetup
{
    public override bool CreateWhileLoading => true;

    public static Match3Game Create() => new();
}

/// <summary>All levels are won; more will come.</summary>
public sealed class LevelsEnded(TokenEndLevelsMessage message) : AbstractTextMessage(null)
{
    public override string WindowTitle => Localization.String(message.Header ?? "");

    public override string WindowText => Localization.String(message.Description ?? "");
}

/// <summary>Developers start a level or a record by its name.</summary>
public sealed class Match3CheatsEnterLevel : AbstractWindow;

/// <summary>Developers name the record that they save.</summary>
public sealed class Match3CheatsEnterSaveName(Action<string> callBack) : AbstractWindow
{
    public Action<string> CallBack { get; } = callBack;

    public override bool CreateWhileLoading => true;
}
