using Vantra;
using Vantra.Audio;

namespace QVX.Sound;

/// <summary>An engine recording and its range of revs. Neighbouring ranges overlap and cross-fade.</summary>
[Authored]
public sealed class RangeRPM
{
    /// <summary>Ordered by revs.</summary>
    public List<CurveValue> CurvePoints { get; init; } = [];
    public Clip? SoundClip { get; init; }
    public AudioSource? SoundSource { get; set; }

    /// <summary>Returns the volume and pitch of the recording at the given revs, or null outside its range.</summary>
    public (float Volume, float Pitch)? Blend(float rpm, float load)
    {
        for (var i = 0; i + 1 < CurvePoints.Count; i++)
        {
            var (from, to) = (CurvePoints[i], CurvePoints[i + 1]);
            if (rpm < from.Rpm || rpm >= to.Rpm) continue;
            var share = (rpm - from.Rpm) / (to.Rpm - from.Rpm);
            var pitch = Maths.Lerp(from.Pitch, to.Pitch, share) + (from.UseLoadOnPitch ? from.LoadMult * load : 0);
            return (Maths.Lerp(from.Volume, to.Volume, share), pitch);
        }
        return null;
    }
}

[Authored]
public sealed class CurveValue
{
    public float Rpm { get; set; }
    public float Pitch { get; init; } = 1;
    public float Volume { get; init; } = 1;

    /// <summary>Pitch increase at full load.</summary>
    public float LoadMult { get; init; }
    public bool UseLoadOnPitch { get; init; }
}
