using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Tells <see cref="Input"/> what the system says of mouse, fingers and keyboard.</summary>
internal sealed unsafe class WindowInput(Window window)
{
    private readonly Dictionary<SDL_FingerID, int> _fingers = [];

    public void React(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN:
                Input.Hover(Place(e.button.x, e.button.y));
                Input.Press(Place(e.button.x, e.button.y), TouchOf(e.button.Button));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP:
                Input.Release(Place(e.button.x, e.button.y), TouchOf(e.button.Button));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                Input.Hover(Place(e.motion.x, e.motion.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                Input.Turn(new Vector2(e.wheel.x, e.wheel.y));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN:
                Input.Press(Place(e.tfinger), Finger(e.tfinger));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_MOTION:
                Input.Move(Place(e.tfinger), Finger(e.tfinger));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_UP:
                Input.Release(Place(e.tfinger), Finger(e.tfinger));
                _fingers.Remove(e.tfinger.fingerID);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                Input.Cancel(Finger(e.tfinger));
                _fingers.Remove(e.tfinger.fingerID);
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN:
                Input.Press(KeyOf(e.key), e.key.repeat);
                break;
            case SDL_EventType.SDL_EVENT_KEY_UP:
                Input.Release(KeyOf(e.key));
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                Input.Write(Marshal.PtrToStringUTF8((nint)e.text.text) ?? "");
                break;
        }
    }

    /// <summary>The system writes texts, and phones show their keyboard, only while somebody takes them.</summary>
    public void FollowTextInput()
    {
        if (Input.TakesText == SDL_TextInputActive(window.Handle))
            return;
        if (Input.TakesText)
            SDL_StartTextInput(window.Handle);
        else
            SDL_StopTextInput(window.Handle);
    }

    /// <summary>
    /// Letters go by what the key writes, all others by their place, which the system numbers as <see cref="Key"/> does. The back
    /// button of a phone is its Escape.
    /// </summary>
    private static Key KeyOf(in SDL_KeyboardEvent e) => e.key switch
    {
        >= SDL_Keycode.SDLK_A and <= SDL_Keycode.SDLK_Z => Key.A + (int)(e.key - SDL_Keycode.SDLK_A),
        SDL_Keycode.SDLK_AC_BACK => Key.Escape,
        // What writes something else where others have a letter, as the comma in France, has no name here.
        not SDL_Keycode.SDLK_UNKNOWN when (Key)(int)e.scancode is >= Key.A and <= Key.Z => Key.None,
        _ => (Key)(int)e.scancode,
    };

    private static int TouchOf(SDLButton button) => Touch.MouseId - button switch
    {
        SDLButton.SDL_BUTTON_LEFT => 0,
        SDLButton.SDL_BUTTON_RIGHT => 1,
        SDLButton.SDL_BUTTON_MIDDLE => 2,
        _ => (int)button,
    };

    /// <summary>A small number for as long as the finger is down.</summary>
    private int Finger(in SDL_TouchFingerEvent e)
    {
        if (_fingers.TryGetValue(e.fingerID, out int id))
            return id;
        while (_fingers.ContainsValue(id))
            id++;
        return _fingers[e.fingerID] = id;
    }

    private Vector2 Place(in SDL_TouchFingerEvent e) => new(e.x * window.Width, window.Height - e.y * window.Height);

    /// <summary>From the system's window units, which count from the top, to pixels from the lower left.</summary>
    private Vector2 Place(float x, float y) => new(x * window.PixelDensity, window.Height - y * window.PixelDensity);
}
