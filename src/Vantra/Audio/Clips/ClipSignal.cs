namespace Vantra.Audio;

/// <summary>Plays a clip, once or in a loop.</summary>
public sealed class ClipSignal(Clip clip, bool loop = false) : Signal
{
    private volatile int _position;

    public bool Loop { get; set; } = loop;
    public bool IsBackwards { get; set; }

    /// <summary>In samples; up to a block ahead of what is heard.</summary>
    public int Position
    {
        get => _position;
        set => _position = clip.Samples == 0 ? 0 : Math.Clamp(value, 0, clip.Samples - 1);
    }

    public override bool Render(Span<float> left, Span<float> right)
    {
        if (clip.Samples == 0) return false;
        var position = _position;
        for (var i = 0; i < left.Length; i++)
        {
            if (position < 0 || position >= clip.Samples)
            {
                if (!Loop)
                {
                    left[i..].Clear();
                    right[i..].Clear();
                    return false;
                }
                position = IsBackwards ? clip.Samples - 1 : 0;
            }
            (left[i], right[i]) = (clip.Left[position], clip.Right[position]);
            position += IsBackwards ? -1 : 1;
        }
        _position = position;
        return true;
    }

    public override bool Skip()
    {
        var position = _position + (IsBackwards ? -Mixer.BlockLength : Mixer.BlockLength);
        if (clip.Samples == 0 || !Loop && (position < 0 || position >= clip.Samples)) return false;
        _position = (position + clip.Samples) % clip.Samples;
        return true;
    }
}
