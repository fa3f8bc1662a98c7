using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>
/// The device that sounds come out of. Its own thread asks the mixer for more when it needs some. Without a device the system
/// still tells when one appears.
/// </summary>
internal sealed unsafe class Speakers : IDisposable
{
    private const int Sides = 2;

    private readonly float[] _buffer = new float[4096];
    private readonly GCHandle _self;
    private readonly bool _hasSystem = SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    private Mixer? _mixer;
    private SDL_AudioStream* _stream;
    private bool _isHeld;

    public Speakers() => _self = GCHandle.Alloc(this);

    public bool IsOpen => _stream != null;

    /// <returns>False where there is no device; then the game goes on silently.</returns>
    public bool Open(Mixer mixer)
    {
        _mixer = mixer;
        if (_hasSystem && !OpenDevice(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK))
            OpenFirstDevice();
        if (!IsOpen)
            EngineLog.Warning($"No sound: {SDL_GetError()}");
        Hold(_isHeld);
        return IsOpen;
    }

    /// <summary>Holds everything, as while the game is in the background.</summary>
    public void Hold(bool hold)
    {
        _isHeld = hold;
        if (!IsOpen)
            return;
        if (hold)
            SDL_PauseAudioStreamDevice(_stream);
        else
            SDL_ResumeAudioStreamDevice(_stream);
    }

    public void Dispose()
    {
        if (IsOpen)
            SDL_DestroyAudioStream(_stream);
        _self.Free();
        if (_hasSystem)
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    /// <summary>Some systems have devices, but none that they take by themselves.</summary>
    private void OpenFirstDevice()
    {
        using var devices = SDL_GetAudioPlaybackDevices();
        if (devices is { Count: > 0 })
            OpenDevice(devices[0]);
    }

    private bool OpenDevice(SDL_AudioDeviceID device)
    {
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = Sides, freq = Mixer.Rate };
        _stream = SDL_OpenAudioDeviceStream(device, &format, &Feed, GCHandle.ToIntPtr(_self));
        return IsOpen;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Feed(IntPtr self, SDL_AudioStream* stream, int missing, int total) =>
        ((Speakers)GCHandle.FromIntPtr(self).Target!).Feed(stream, missing / sizeof(float));

    private void Feed(SDL_AudioStream* stream, int missing)
    {
        while (missing > 0)
        {
            int count = Math.Min((missing + 1) / Sides * Sides, _buffer.Length);
            _mixer!.Read(_buffer.AsSpan(0, count));
            fixed (float* samples = _buffer)
                SDL_PutAudioStreamData(stream, (IntPtr)samples, count * sizeof(float));
            missing -= count;
        }
    }
}
