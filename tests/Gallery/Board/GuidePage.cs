using Kernova.UI;
using Kernova.Utils;
using Mirel.App;
using Mirel.Travel;
using Mirel.Tutorial;
using Mirel.Tutorial.Configs;
using UI.Setup.Tutorial;

namespace Gallery;

/// <summary>
/// Points at something in a place, as a state of a tutorial does: `guide grandfather --target '{ "tag": "trash", "finger": true }'`.
/// </summary>
internal static class GuidePage
{
    private const string Usual = """{ "obj": "objects/grandfather/mailbox", "finger": true, "text": "guide.mailbox", "person": "ilvie", "camera_focus": true }""";

    public static void Fill(Game game)
    {
        LocationPage.Fill(game);
        ObjectScene.FindCurrentLocation();
        var target = JsonCoder.Decode<TokenTutorialHighlight>(PlayPage.Option("--target") ?? Usual)!;
        InterfaceController.Instance.ShowWindow(TutorialScreenSetup.Create(target, TargetRectProviderFactory.Create(target), breakOnTargetLost: false));
    }
}
