using Kernova.UI.Setup;
using Mirel.Tutorial;
using Mirel.Tutorial.Configs;

namespace UI.Setup.Tutorial;

/// <summary>The overlay of one state of a tutorial.</summary>
/// <param name="rectSource">Null for a target that nobody can find: then nothing shows.</param>
public sealed class TutorialScreenSetup(TokenTutorialHighlight highlightToken, TargetRectProvider? rectSource, bool breakOnTargetLost) : AbstractSetup
{
    public TokenTutorialHighlight HighlightToken { get; } = highlightToken;

    public TargetRectProvider? RectSource { get; } = rectSource;

    public bool BreakOnTargetLost { get; } = breakOnTargetLost;

    public static TutorialScreenSetup Create(TokenTutorialHighlight token, TargetRectProvider? rectSource, bool breakOnTargetLost) =>
        new(token, rectSource, breakOnTargetLost);
}
