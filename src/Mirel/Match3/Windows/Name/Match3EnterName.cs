using Kernova.UI.Setup;

namespace UI.Setup.Match3;

/// <summary>Asks the player for a name.</summary>
public sealed class Match3EnterName : AbstractWindow, ISkippable
{
    public static string DefaultName => Localization.String("match3.playername.default");

    public void Skip()
    {
        if (string.IsNullOrEmpty(SaveFacade.UserInfo.UserName))
            SaveFacade.UserInfo.UserName = DefaultName;
    }
}
