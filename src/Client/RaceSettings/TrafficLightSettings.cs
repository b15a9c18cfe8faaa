using QVX.Cloud.Shared.Utilities;
using QVX.Race;

namespace Game.Debug;

/// <summary>Kind and timing of the start light.</summary>
public sealed class TrafficLightSettings
{
    private const float TicksPerSecond = 50;

    public enum LightType : byte
    {
        /// <summary>Three yellow lamps one after the other, then green.</summary>
        ChristmasTree = 1,

        /// <summary>Yellow, then green.</summary>
        Classic = 3,
    }

    public bool IsActive => true;
    public LightType Type { get; set; } = LightType.ChristmasTree;
    public float DurationBetweenFirstAndSecondYellowSec { get; set; } = .4f;
    public float DurationBetweenSecondAndThirdYellowSec { get; set; } = .4f;

    /// <summary>Not used when the green is random.</summary>
    public float DurationBetweenYellowAndGreenSec { get; set; } = .5f;
    public bool IsRandomGreen { get; set; }
    public float MinDurationBetweenYellowAndGreenSec { get; set; } = .1f;
    public float MaxDurationBetweenYellowAndGreenSec { get; set; } = 1;
    public float DurationBetweenClassicYellowAndGreenSec { get; set; } = 3;

    public int TicksBetweenFirstAndSecondYellow => ToTicks(DurationBetweenFirstAndSecondYellowSec);
    public int TicksBetweenSecondAndThirdYellow => ToTicks(DurationBetweenSecondAndThirdYellowSec);
    public int TicksBetweenClassicYellowAndGreen => ToTicks(DurationBetweenClassicYellowAndGreenSec);

    /// <summary>With a random green, each read returns a new value.</summary>
    public int TicksBetweenYellowAndGreen => ToTicks(IsRandomGreen
        ? float.Lerp(MinDurationBetweenYellowAndGreenSec, MaxDurationBetweenYellowAndGreenSec, RandomSource.Shared.NextSingle())
        : DurationBetweenYellowAndGreenSec);

    public void Init(RaceFeatureSettings settings)
    {
        Type = settings.TrafficLightType;
        DurationBetweenFirstAndSecondYellowSec = settings.DurationBetweenFirstAndSecondYellowSec;
        DurationBetweenSecondAndThirdYellowSec = settings.DurationBetweenSecondAndThirdYellowSec;
        DurationBetweenYellowAndGreenSec = settings.DurationBetweenYellowAndGreenSec;
        IsRandomGreen = settings.IsRandomGreen;
        MinDurationBetweenYellowAndGreenSec = settings.MinDurationBetweenYellowAndGreenSec;
        MaxDurationBetweenYellowAndGreenSec = settings.MaxDurationBetweenYellowAndGreenSec;
        DurationBetweenClassicYellowAndGreenSec = settings.DurationBetweenClassicYellowAndGreenSec;
    }

    public void Load(BinaryReader reader)
    {
        Type = (LightType)reader.ReadByte();
        DurationBetweenFirstAndSecondYellowSec = reader.ReadSingle();
        DurationBetweenSecondAndThirdYellowSec = reader.ReadSingle();
        DurationBetweenYellowAndGreenSec = reader.ReadSingle();
        IsRandomGreen = reader.ReadBoolean();
        MinDurationBetweenYellowAndGreenSec = reader.ReadSingle();
        MaxDurationBetweenYellowAndGreenSec = reader.ReadSingle();
        DurationBetweenClassicYellowAndGreenSec = reader.ReadSingle();
    }

    public void Save(BinaryWriter writer)
    {
        writer.Write((byte)Type);
        writer.Write(DurationBetweenFirstAndSecondYellowSec);
        writer.Write(DurationBetweenSecondAndThirdYellowSec);
        writer.Write(DurationBetweenYellowAndGreenSec);
        writer.Write(IsRandomGreen);
        writer.Write(MinDurationBetweenYellowAndGreenSec);
        writer.Write(MaxDurationBetweenYellowAndGreenSec);
        writer.Write(DurationBetweenClassicYellowAndGreenSec);
    }

    private static int ToTicks(float seconds) => (int)MathF.Round(seconds * TicksPerSecond);
}
