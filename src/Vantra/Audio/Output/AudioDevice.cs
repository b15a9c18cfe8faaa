using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Vantra.Audio;

/// <summary>Plays a mixer on the machine's sound device. The system calls for samples on a thread of its own.</summary>
internal sealed unsafe class AudioDevice : IDisposable
{
    private readonly Mixer _mixer;
    private readonly float[] _buffer = new float[4096];
    private readonly SDL_AudioStream* _stream;
    private GCHandle _self;

    /// <exception cref="InvalidOperationException">The machine has no playback device.</exception>
    public AudioDevice(Mixer mixer)
    {
        _mixer = mixer;
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO)) throw new InvalidOperationException(SDL_GetError());
        _self = GCHandle.Alloc(this);
        // 21 ms: long enough to bridge a pause for garbage collection, short enough for a key press to be heard at once.
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, "1024"u8);
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = Mixer.SampleRate };
        _stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Supply, GCHandle.ToIntPtr(_self));
        if (_stream == null || !SDL_ResumeAudioStreamDevice(_stream))
        {
            var error = SDL_GetError();
            Dispose();
            throw new InvalidOperationException(error);
        }
    }

    public void Dispose()
    {
        // Returns when no callback runs any more.
        if (_stream != null) SDL_DestroyAudioStream(_stream);
        if (_self.IsAllocated) _self.Free();
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Supply(nint self, SDL_AudioStream* stream, int missingBytes, int allBytes)
    {
        var device = (AudioDevice)GCHandle.FromIntPtr(self).Target!;
        for (var missing = missingBytes / sizeof(float); missing > 0;)
        {
            var part = device._buffer.AsSpan(0, Math.Min((missing + 1) & ~1, device._buffer.Length));
            device._mixer.Render(part);
            fixed (float* samples = part) SDL_PutAudioStreamData(stream, (nint)samples, part.Length * sizeof(float));
            missing -= part.Length;
        }
    }
}
