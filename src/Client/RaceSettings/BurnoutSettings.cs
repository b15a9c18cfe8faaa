using QVX.Race;

namespace Game.Debug;

/// <summary>Duration and score of the burnout.</summary>
public sealed class BurnoutSettings
{
    private const int TickMilliseconds = 20;

    private float _durationSec = 8, _moveToStartDurationSec = 4;

    public bool IsActive { get; set; } = true;

    public float DurationSec
    {
        get => _durationSec;
        set
        {
            _durationSec = value;
            UpdateParams();
        }
    }

    public float MoveToStartDurationSec
    {
        get => _moveToStartDurationSec;
        set
        {
            _moveToStartDurationSec = value;
            UpdateParams();
        }
    }

    // Ticks are 0 until a duration was set or loaded.
    public int Ticks { get; private set; }

    /// <summary>The score of a burnout that never left the perfect zone.</summary>
    public int MaxScore { get; private set; }
    public int MoveToStartTicks { get; private set; }

    public float GoodMultiplier { get; private set; }
    public float GreatMultiplier { get; private set; }
    public float PerfectMultiplier { get; private set; }

    public void Init(RaceFeatureSettings settings)
    {
        (_durationSec, _moveToStartDurationSec) = (settings.BurnoutDurationSec, settings.MoveCarsToStartDurationSec);
        GoodMultiplier = settings.BurnoutGoodMultiplier;
        GreatMultiplier = settings.BurnoutGreatMultiplier;
        PerfectMultiplier = settings.BurnoutPerfectMultiplier;
        UpdateParams();
    }

    public void UpdateParams()
    {
        Ticks = MaxScore = ToTicks(DurationSec);
        MoveToStartTicks = ToTicks(MoveToStartDurationSec);
    }

    /// <summary>Returns the score of one tick.</summary>
    public int GetScore(Grade grade) => grade == Grade.PERFECT ? 1 : 0;

    public void Load(BinaryReader reader)
    {
        IsActive = reader.ReadBoolean();
        _durationSec = reader.ReadSingle();
        _moveToStartDurationSec = reader.ReadSingle();
        GoodMultiplier = reader.ReadSingle();
        GreatMultiplier = reader.ReadSingle();
        PerfectMultiplier = reader.ReadSingle();
        UpdateParams();
    }

    public void Save(BinaryWriter writer)
    {
        writer.Write(IsActive);
        writer.Write(DurationSec);
        writer.Write(MoveToStartDurationSec);
        writer.Write(GoodMultiplier);
        writer.Write(GreatMultiplier);
        writer.Write(PerfectMultiplier);
    }

    /// <summary>Rounds down to whole ticks.</summary>
    private static int ToTicks(float seconds) => (int)MathF.Round(seconds * 1000) / TickMilliseconds;
}
