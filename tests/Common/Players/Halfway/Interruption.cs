using Kernova.Localizations;
using Kernova.UI;
using Match3.Infrastructure;
using Mirel.Location;
using Mirel.Quests;
using Mirel.Travel;
using UI.Setup.Error;

namespace Common;

/// <summary>Something that comes between.</summary>
/// <param name="Come">False when it can't come now.</param>
internal sealed record Interruption(string Name, Func<HalfwayPlayer, bool> Come)
{
    private static readonly (int Width, int Height)[] Sizes = [(1280, 720), (900, 900), (2560, 1024), (640, 360)];

    public static readonly Interruption[] All =
    [
        new("a level", static _ => IsFree && Do(static () => M3LevelController.StartCurrentM3Level())),
        new("a scene", static _ => IsPlaceInSight && GlobalQuestManager.Instance.GetActiveQuest() is { } quest && Do(() =>
        {
            // Time has ended a repair, say.
            quest.Finish();
            ObjectScene.LetStoryGoFirst();
        })),
        new("a journey", static player => IsFree && Do(() => LoadLocationCommand.CreateAndExecute(player.FindOtherPlace()))),
        new("a window", static _ => !InterfaceController.Instance.IsWindowSetuped<SaveNotWritten>()
            && Do(static () => InterfaceController.Instance.ShowWindow(SaveNotWritten.Create(null)))),
        new("Escape", static player => Do(() =>
        {
            Input.Press(Key.Escape);
            player.Step();
            Input.Release(Key.Escape);
        })),
        new("another window size", static player => Do(() =>
        {
            var (width, height) = Sizes[player.Random.Next(Sizes.Length)];
            Screen.Resize(width, height);
        })),
        new("another language", static _ => Do(static () =>
            Localization.Instance.SetLanguage(Localization.Instance.Language == "English" ? "German" : "English"))),
    ];

    private static bool IsPlaceInSight => !InterfaceController.Instance.HasActiveWindows && !ObjectScene.IsTellingStory && !ObjectScene.IsPlaceOutOfSight;

    /// <summary>The player could press the buttons that lead away.</summary>
    private static bool IsFree => InterfaceController.Instance.IsMainUIActive && IsPlaceInSight && !WorldInteraction.Instance.HasWorldInteractionOccupants;

    private static bool Do(Action come)
    {
        come();
        return true;
    }
}
