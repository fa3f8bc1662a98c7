using Kernova.UI.Setup;

namespace UI.Setup.Match3;

/// <summary>What stands beside the board of the current level.</summary>
public sealed class Match3Game : AbstractSetup
{
    public override bool CreateWhileLoading => true;

    public static Match3Game Create() => new();
}
