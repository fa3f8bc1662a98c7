using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>The device that sounds come out of. Its own thread asks the mixer for more when it needs some.</summary>
internal sealed unsafe class Speakers : IDisposable
{
    private const int Sides = 2;

    private readonly Mixer _mixer;
    private readonly float[] _buffer = new float[4096];
    private readonly GCHandle _self;
    private readonly SDL_AudioStream* _stream;

    private Speakers(Mixer mixer)
    {
        _mixer = mixer;
        _self = GCHandle.Alloc(this);
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = Sides, freq = Mixer.Rate };
        _stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Feed, GCHandle.ToIntPtr(_self));
    }

    /// <summary>Null where there is no device; then the game goes on silently.</summary>
    public static Speakers? Open(Mixer mixer)
    {
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
        {
            var speakers = new Speakers(mixer);
            if (speakers._stream != null)
            {
                speakers.Hold(false);
                return speakers;
            }
            speakers.Dispose();
        }
        EngineLog.Warning($"No sound: {SDL_GetError()}");
        return null;
    }

    /// <summary>Holds everything, as while the game is in the background.</summary>
    public void Hold(bool hold)
    {
        if (hold)
            SDL_PauseAudioStreamDevice(_stream);
        else
            SDL_ResumeAudioStreamDevice(_stream);
    }

    public void Dispose()
    {
        if (_stream != null)
            SDL_DestroyAudioStream(_stream);
        _self.Free();
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Feed(IntPtr self, SDL_AudioStream* stream, int missing, int total) =>
        ((Speakers)GCHandle.FromIntPtr(self).Target!).Feed(missing / sizeof(float));

    private void Feed(int missing)
    {
        while (missing > 0)
        {
            int count = Math.Min((missing + 1) / Sides * Sides, _buffer.Length);
            _mixer.Read(_buffer.AsSpan(0, count));
            fixed (float* samples = _buffer)
                SDL_PutAudioStreamData(_stream, (IntPtr)samples, count * sizeof(float));
            missing -= count;
        }
    }
}
