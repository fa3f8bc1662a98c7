using SDL;

namespace Engine;

/// <summary>The system's clipboard. Without a window the text stays within the game.</summary>
public static class Clipboard
{
    private static string _text = "";

    public static string Text
    {
        get => Game.Current?.Window is null ? _text : SDL3.SDL_GetClipboardText() ?? "";
        set
        {
            _text = value;
            if (Game.Current?.Window is not null)
                SDL3.SDL_SetClipboardText(value);
        }
    }
}
