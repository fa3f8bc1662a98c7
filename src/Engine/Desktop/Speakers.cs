using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>The device that sounds come out of. It mixes all open lines.</summary>
internal sealed class Speakers : IDisposable
{
    private readonly SDL_AudioDeviceID _device;

    private Speakers(SDL_AudioDeviceID device) => _device = device;

    /// <summary>Null where there is no device; then the game goes on silently.</summary>
    public static unsafe Speakers? Open()
    {
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
        {
            var device = SDL_OpenAudioDevice(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, null);
            if (device != 0)
                return new Speakers(device);
        }
        EngineLog.Warning($"No sound: {SDL_GetError()}");
        return null;
    }

    public SpeakerLine Play(Sound sound, bool loops) => new(_device, sound, loops);

    /// <summary>Holds everything, as while the game is in the background.</summary>
    public void Hold(bool hold)
    {
        if (hold)
            SDL_PauseAudioDevice(_device);
        else
            SDL_ResumeAudioDevice(_device);
    }

    public void Dispose()
    {
        SDL_CloseAudioDevice(_device);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }
}

/// <summary>One sound on its way to the speakers. The device's own thread asks for samples when it needs them.</summary>
internal sealed unsafe class SpeakerLine : IDisposable
{
    private readonly SDL_AudioDeviceID _device;
    private readonly SampleReader _samples;
    private readonly bool _loops;
    private readonly float[] _buffer = new float[4096];
    private readonly SDL_AudioStream* _stream;
    private GCHandle _self;

    public SpeakerLine(SDL_AudioDeviceID device, Sound sound, bool loops)
    {
        (_device, _samples, _loops) = (device, sound.Read(), loops);
        _self = GCHandle.Alloc(this);
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = sound.Channels, freq = sound.SampleRate };
        _stream = SDL_CreateAudioStream(&format, null);
        SDL_SetAudioStreamGetCallback(_stream, &Feed, GCHandle.ToIntPtr(_self));
    }

    public float Volume
    {
        set => SDL_SetAudioStreamGain(_stream, value);
    }

    public bool IsPaused
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (value)
                SDL_UnbindAudioStream(_stream);
            else
                SDL_BindAudioStream(_device, _stream);
        }
    } = true;

    public void Dispose()
    {
        SDL_DestroyAudioStream(_stream);
        _self.Free();
        _samples.Dispose();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Feed(IntPtr self, SDL_AudioStream* stream, int missing, int total) =>
        ((SpeakerLine)GCHandle.FromIntPtr(self).Target!).Feed(missing / sizeof(float));

    private void Feed(int missing)
    {
        bool hasRewound = false;
        while (missing > 0)
        {
            int count = _samples.Read(_buffer, Math.Min(missing, _buffer.Length));
            if (count > 0)
            {
                fixed (float* samples = _buffer)
                    SDL_PutAudioStreamData(_stream, (IntPtr)samples, count * sizeof(float));
                missing -= count;
                hasRewound = false;
            }
            else if (_loops && !hasRewound)
            {
                _samples.Rewind();
                hasRewound = true;
            }
            else
            {
                SDL_FlushAudioStream(_stream);
                return;
            }
        }
    }
}
