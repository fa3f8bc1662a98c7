namespace UI.Setup.Match3;

/// <summary>Developers start a level or a record by its name.</summary>
public sealed class Match3CheatsEnterLevel : AbstractWindow;

/// <summary>Testers say how a level would have ended.</summary>
public sealed class M3FakeChoise(Action<bool>? onChoice) : AbstractTextChoice(onChoice)
{
    public override string WindowTitle => "";

    public override string WindowText => Localization.String("Типа m3 уровень. Выиграли?");

    public static M3FakeChoise Create(Action<bool>? onChoice) => new(onChoice);
}

/// <summary>Developers name the record that they save.</summary>
public sealed class Match3CheatsEnterSaveName(Action<string> callBack) : AbstractWindow
{
    public Action<string> CallBack { get; } = callBack;

    public override bool CreateWhileLoading => true;
}
