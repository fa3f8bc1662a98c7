using System.Numerics;

namespace Common;

/// <summary>Buttons as a player finds them: by name, and with the place to tap.</summary>
public static class ScreenButtons
{
    /// <summary>All that can be pressed now, also those behind others and beside the screen.</summary>
    public static IEnumerable<Button> All =>
        Game.Current.Scenes.FindAll<Button>().Where(static button => button is { Interactable: true, Owner.ActiveInTree: true });

    extension(Button button)
    {
        /// <summary>Its middle, in pixels from the lower left.</summary>
        public Vector2 ScreenPlace
        {
            get
            {
                var world = button.Owner.LocalToWorld(new Vector3(button.Owner.Area!.Rect.Center, 0));
                // What lies over all cameras is measured in pixels.
                return (Canvas.Around(button.Owner)?.TouchCamera?.WorldToScreen(world) ?? world).AsVector2();
            }
        }

        /// <summary>A finger on its middle meets nothing else.</summary>
        public bool IsInReach => Touches.FindHandler<ITouchClick>(Game.Current.Touches.Find(button.ScreenPlace).Target) == button.Owner;

        /// <summary>It has this name, or belongs to something that has it. A part of the path does too: "LevelStart/Whole/Go".</summary>
        public bool IsNamed(string name) => $"/{button.Owner.Path}/".Contains($"/{name}/", StringComparison.Ordinal);
    }
}
