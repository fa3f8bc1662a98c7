/*
 * Describes the windows around a match-3 level: lost, won, out of lives, no levels left, leaving
 * early, and two for developers. There are no Create methods here, so callers use the
 * constructors. Questions hand a bool callback up to AbstractTextChoice, messages an accept action
 * to AbstractTextMessage, and the texts are looked up anew on each read.
 */
using Match3.Infrastructure;

namespace UI.Setup.Match3;

/// <summary>Once more, or back to the place.</summary>
public sealed class LevelLost(Action<bool>? onChoice) : AbstractTextChoice(onChoice)
{
    public override string WindowTitle => Localization.String("match3.lost.title");

    public override string WindowText => Localization.String("match3.lost.text");

    public override string OkButtonTitle => Localization.String("match3.lost.again");

    public override string CancelButtonTitle => Localization.String("match3.lost.back");
}

public sealed class LevelWon(int crystals, Action? onAccept) : AbstractTextMessage(onAccept)
{
    public override string WindowTitle => Localization.String("match3.won.title");

    /// <summary>
    /// The number goes to the lookup as text under the name "count": 25 crystals are passed as
    /// "25".
    /// </summary>
    public override string WindowText => Localization.String("match3.won.text", "count", $"{crystals}");
}

public sealed class NoLives(Action? onAccept) : AbstractTextMessage(onAccept)
{
    public override string WindowTitle => Localization.String("match3.lives.title");

    public override string WindowText => Localization.String("match3.lives.text");
}

public sealed class LevelsEnded(TokenEndLevelsMessage message) : AbstractTextMessage(null)
{
    /// <summary>
    /// The keys come from the message, not from this class, and are read from it each time. A null
    /// key is looked up as an empty one.
    /// </summary>
    public override string WindowTitle => Localization.String(message.Header ?? "");

    public override string WindowText => Localization.String(message.Description ?? "");
}

/// <summary>The player leaves a level that has begun.</summary>
public sealed class GiveUpLevel(Action<bool>? onChoice) : AbstractTextChoice(onChoice)
{
    public override string WindowTitle => Localization.String("match3.leave.title");

    /// <summary>
    /// The button labels stay those of AbstractChoice, unlike in LevelLost.
    /// </summary>
    public override string WindowText => Localization.String("match3.leave.text");
}

/// <summary>Developers start a level or a record by its name.</summary>
public sealed class Match3CheatsEnterLevel : AbstractWindow;

/// <summary>Developers name the record that they save.</summary>
public sealed class Match3CheatsEnterSaveName(Action<string> callBack) : AbstractWindow
{
    public Action<string> CallBack { get; } = callBack;

    public override bool CreateWhileLoading => true;
}
