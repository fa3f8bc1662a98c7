namespace Mirel.Debuggers;

/// <summary>A window of developers that can be moved: it lies over the game, which goes on.</summary>
public abstract class DevWindow : GuiPanel
{
    private Rect? _room;

    public override float Scale => DevSkin.Scale;

    protected abstract string Title { get; }

    protected abstract Vector2 Size { get; }

    /// <summary>Opens it, or closes the one that is open.</summary>
    public static void Toggle<T>() where T : DevWindow, new()
    {
        if (Game.Current.Scenes.Find<T>() is { } open)
            open.Owner.Destroy();
        else
            Game.Current.Scenes.Keep<T>(typeof(T).Name);
    }

    protected override bool GoBack()
    {
        Owner.Destroy();
        return true;
    }

    protected abstract void DrawContent(Gui gui, DevSkin skin);

    protected override void Draw(Gui gui)
    {
        var skin = DevSkin.Current;
        var room = _room ?? Rect.Around(gui.Screen / 2, Size);
        // Whatever the window's size has become, its title stays in reach.
        room = room with { X = Math.Clamp(room.X, 60 - room.Width, gui.Screen.X - 60), Y = Math.Clamp(room.Y, 0, gui.Screen.Y - 40) };
        bool isClosed;
        using (gui.Area(room, skin.Panel))
        {
            using (gui.Row())
            {
                gui.Label(Title, skin.Title, new GuiSize(Height: 30, Stretch: true));
                isClosed = gui.Button(skin.Cross, skin.Button, new GuiSize(34, 30));
            }
            DrawContent(gui, skin);
        }
        _room = gui.DragHandle(room);
        if (isClosed)
            Owner.Destroy();
    }
}
