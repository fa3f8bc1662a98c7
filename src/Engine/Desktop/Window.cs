using System.Reflection;
using System.Text;
using SDL;
using Silk.NET.OpenGL;
using static SDL.SDL3;

namespace Engine;

/// <summary>The native window with its OpenGL 3.3 context. Positions are pixels; y counts upwards.</summary>
public sealed unsafe class Window : IDisposable
{
    /// <summary>What part of the height they take where the system tells nothing of them.</summary>
    private const int TitleAndPanels = 10;

    private const string NewerDriver = "A newer driver for the graphics card may help.";

    private readonly Game _game;
    private readonly SDL_Window* _handle;
    private readonly SDL_GLContextState* _context;
    private readonly WindowInput _input;
    private readonly bool _hasDisplay;
    private nint _lastFrame;
    private int _turns;

    internal Window(Game game, string title, int width, int height)
    {
        _game = game;
        _input = new WindowInput(this);
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
        SDL_SetHint(SDL_HINT_PEN_TOUCH_EVENTS, "0");
        Check(SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO), "It has found no screen.");
        _hasDisplay = SDL_GetCurrentVideoDriver() != "offscreen";
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_FLAGS, (int)SDL_GLContextFlag.SDL_GL_CONTEXT_FORWARD_COMPATIBLE_FLAG);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 16);
        _handle = SDL_CreateWindow(title, width, height,
            SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY);
        Check(_handle != null, NewerDriver);
        _context = SDL_GL_CreateContext(_handle);
        Check(_context != null, NewerDriver);
        Gl = GL.GetApi(FindFunction);
        Measure();
    }

    public GL Gl { get; }

    public int Width { get; private set; }

    public int Height { get; private set; }

    /// <summary>Pixels for each of the units in which the system places windows and the mouse.</summary>
    public float PixelDensity { get; private set; }

    /// <summary>How large the system wants things drawn, 1 on plain screens.</summary>
    public float Scale { get; private set; }

    public bool IsMinimised { get; private set; }

    public bool HasFocus { get; private set; } = true;

    public string Title
    {
        get => SDL_GetWindowTitle(_handle) ?? "";
        set => SDL_SetWindowTitle(_handle, value);
    }

    internal SDL_Window* Handle => _handle;

    /// <summary>What the system shows for it.</summary>
    /// <param name="resource">The name of an icon file with PNG pictures, embedded in the program.</param>
    public void SetIcon(string resource)
    {
        using var file = Assembly.GetEntryAssembly()?.GetManifestResourceStream(resource);
        if (file is null)
            return;
        byte[] bytes = new byte[file.Length];
        file.ReadExactly(bytes);
        WindowIcon.Set(_handle, bytes);
    }

    /// <summary>Keeps the player from making it smaller or of another shape than the game can fill. Sizes are for plain screens.</summary>
    /// <param name="narrowest">Width by height.</param>
    /// <param name="widest">Width by height.</param>
    public void Limit(int smallestWidth, int smallestHeight, float narrowest, float widest)
    {
        SDL_SetWindowMinimumSize(_handle, smallestWidth, smallestHeight);
        SDL_SetWindowAspectRatio(_handle, narrowest, widest);
    }

    /// <summary>As large as it was asked for, by the scale of its screen, and less where that leaves no room. Its shape stays.</summary>
    public void FitScreen()
    {
        var display = SDL_GetDisplayForWindow(_handle);
        SDL_Rect room;
        int top = 0, left = 0, bottom = 0, right = 0;
        if (!SDL_GetDisplayUsableBounds(display, &room))
            return;
        // Not every system tells how wide its frames are.
        SDL_GetWindowBordersSize(_handle, &top, &left, &bottom, &right);
        int width, height;
        SDL_GetWindowSize(_handle, &width, &height);
        if (top + left + bottom + right == 0 && SDL_GetCurrentVideoDriver() == "wayland" && IsWholeScreen(display, room))
            room.h -= room.h / TitleAndPanels;
        float scale = Math.Min(Math.Max(SDL_GetDisplayContentScale(display), 1), Math.Min((float)(room.w - left - right) / width, (float)(room.h - top - bottom) / height));
        if (scale == 1)
            return;
        SDL_SetWindowSize(_handle, (int)(width * scale), (int)(height * scale));
        SDL_SetWindowPosition(_handle, (int)SDL_WINDOWPOS_CENTERED, (int)SDL_WINDOWPOS_CENTERED);
        SDL_SyncWindow(_handle);
        Measure();
    }

    private static bool IsWholeScreen(SDL_DisplayID display, SDL_Rect room)
    {
        SDL_Rect screen;
        return SDL_GetDisplayBounds(display, &screen) && (room.w, room.h) == (screen.w, screen.h);
    }

    /// <summary>After it was minimised. One that shows stays where it is, and as large.</summary>
    public void ComeBack()
    {
        if (!IsMinimised)
            return;
        SDL_RestoreWindow(_handle);
        SDL_RaiseWindow(_handle);
    }

    /// <summary>Hands on everything that has happened since the last frame, in its order.</summary>
    internal void ReadEvents()
    {
        SDL_Event e;
        while (SDL_PollEvent(&e))
            React(e);
        _input.FollowTextInput();
    }

    /// <summary>Sleeps until something happens; a minimised window has nothing else to do.</summary>
    internal static void WaitForEvent() => SDL_WaitEventTimeout(null, 100);

    internal void Present()
    {
        int turns = Time.TurnsOn(RefreshRate);
        // Not every driver lets a picture stay for several turns.
        if (_turns != turns && !SDL_GL_SetSwapInterval(_turns = turns))
            SDL_GL_SetSwapInterval(1);
        SDL_GL_SwapWindow(_handle);
        if (!_hasDisplay)
            WaitForLastFrame();
    }

    /// <summary>Without a display nothing else does, and frames that are not drawn yet would pile up.</summary>
    private void WaitForLastFrame()
    {
        nint frame = Gl.FenceSync(SyncCondition.SyncGpuCommandsComplete, SyncBehaviorFlags.None);
        if (_lastFrame != 0)
        {
            Gl.ClientWaitSync(_lastFrame, SyncObjectMask.Bit, ulong.MaxValue);
            Gl.DeleteSync(_lastFrame);
        }
        _lastFrame = frame;
    }

    private void React(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT:
                _game.RequestQuit();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
            case SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_SCALE_CHANGED:
            case SDL_EventType.SDL_EVENT_WINDOW_SAFE_AREA_CHANGED:
            case SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_CHANGED:
            case SDL_EventType.SDL_EVENT_DISPLAY_CURRENT_MODE_CHANGED:
                Measure();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
                SetMinimised(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED:
            case SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED:
                SetMinimised(false);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                SetFocus(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                SetFocus(false);
                break;
            case SDL_EventType.SDL_EVENT_AUDIO_DEVICE_ADDED when !e.adevice.recording:
                _game.Audio.FindDevice();
                break;
            case SDL_EventType.SDL_EVENT_LOW_MEMORY:
                _game.Callbacks.LowMemory();
                break;
            default:
                _input.React(e);
                break;
        }
    }

    private void SetMinimised(bool minimised)
    {
        if (IsMinimised == minimised)
            return;
        IsMinimised = minimised;
        _game.Pause(minimised);
    }

    private void SetFocus(bool focus)
    {
        if (HasFocus == focus)
            return;
        HasFocus = focus;
        if (!focus)
            Input.CancelAll();
        _game.Callbacks.Focus(focus);
    }

    private void Measure()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(_handle, &width, &height);
        (Width, Height) = (width, height);
        PixelDensity = SDL_GetWindowPixelDensity(_handle);
        Scale = SDL_GetWindowDisplayScale(_handle);
        var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(_handle));
        Screen.Largest = mode == null ? default : new Vector2(mode->w, mode->h) * mode->pixel_density;
        RefreshRate = mode == null ? 0 : mode->refresh_rate;
        Screen.Resize(Width, Height, Scale, MeasureSafeArea());
    }

    private Rect? MeasureSafeArea()
    {
        SDL_Rect safe;
        if (!SDL_GetWindowSafeArea(_handle, &safe) || safe.w <= 0 || safe.h <= 0)
            return null;
        return new Rect(safe.x * PixelDensity, Height - (safe.y + safe.h) * PixelDensity, safe.w * PixelDensity, safe.h * PixelDensity);
    }

    /// <summary>Of what draws.</summary>
    public string GraphicsName => field ??= Gl.GetStringS(StringName.Renderer);

    /// <summary>In megabytes; 0 where the driver doesn't tell.</summary>
    public int GraphicsMemory
    {
        get
        {
            const GetPName TotalKilobytes = (GetPName)0x9048;
            return Gl.IsExtensionPresent("GL_NVX_gpu_memory_info") ? Gl.GetInteger(TotalKilobytes) / 1024 : 0;
        }
    }

    /// <summary>Of the screen that it lies on, in hertz; 0 where that isn't known.</summary>
    public float RefreshRate { get; private set; }

    /// <summary>In pixels along one side.</summary>
    public int LargestTexture => Gl.GetInteger(GetPName.MaxTextureSize);

    /// <summary>Shows a plain message of the system, and waits until it has been read. It needs no game.</summary>
    public static void ShowMessage(string title, string text) =>
        SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, text, null);

    /// <summary>Shows a page of the web in the player's browser.</summary>
    /// <returns>False when there is nothing to open it with.</returns>
    public static bool OpenPage(string address) => SDL_OpenURL(address);

    public void Dispose()
    {
        Gl.Dispose();
        SDL_GL_DestroyContext(_context);
        SDL_DestroyWindow(_handle);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    private static nint FindFunction(string name)
    {
        fixed (byte* text = Encoding.UTF8.GetBytes(name + "\0"))
            return (nint)SDL_GL_GetProcAddress(text);
    }

    private static void Check(bool worked, string advice)
    {
        if (!worked)
            throw new PlatformNotSupportedException($"The game cannot open its window. {advice}\n{SDL_GetError()}");
    }
}
