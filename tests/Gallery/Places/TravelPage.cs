using Mirel.App;
using Mirel.Travel;

namespace Gallery;

/// <summary>
/// The whole start, and then ways on: T travels to the next place, G shows the gates of the theatre and hangs a mask on
/// them, C lets clouds close and open as before a level, W does it with wallpaper.
/// </summary>
internal static class TravelPage
{
    private static readonly string[] Places = ["grandfather", "ml_1_07_carl", "ml_1_08_dramatist", "greenhouse"];

    public static void Fill(Game game)
    {
        Boot.Start();
        game.Scenes.Keep(new SceneObject("Traveller"));
        game.Scenes.Find("Traveller")!.Add<Traveller>();
    }

    private sealed class Traveller : Component
    {
        protected override void OnFrame()
        {
            if (!GameState.IsReady || ObjectScene.IsSceneLoading)
                return;
            if (Input.WasPressed(Key.T))
                LoadLocationCommand.CreateAndExecute(
                    Places[(Array.FindIndex(Places, static place => ObjectScene.GetCurrentLocationName().EndsWith(place)) + 1) % Places.Length]);
            if (Input.WasPressed(Key.C))
                Match3.LoadingScreen.Show(static () => Match3.LoadingScreen.Hide(null));
            if (Input.WasPressed(Key.W))
            {
                var wallpapers = Assets.Get<SceneObject>("match3/loading/wallpapers")!.Copy().Get<Match3.WallpapersLoadingScreenController>()!;
                wallpapers.ShowTips(() => wallpapers.Hide(null));
            }
            if (Input.WasPressed(Key.G))
                ShowGates();
        }

        private static void ShowGates()
        {
            var gates = CollectionSceneController.Instance;
            if (CollectionSceneController.HasActiveScene)
                gates.UnloadSceneWithFading(null);
            else
                gates.LoadScene(DramaturgGates.NAME, () => gates.AnimateScene("alf_mask_anim", null));
        }
    }
}
