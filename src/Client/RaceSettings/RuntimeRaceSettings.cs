using QVX.Race;
using Vantra;

namespace Game.Debug;

/// <summary>
/// Race options that a developer changes on the device and that outlive the program. They begin as the feature settings
/// say.
/// </summary>
public static class RuntimeRaceSettings
{
    public enum RaceType
    {
        Local = 0,
        ServerSolo = 1,
        ServerTwoPlayers = 2,
    }

    public const RaceType DefaultRaceType = RaceType.Local;

    /// <summary>Of the preference that holds them.</summary>
    public const string Key = "RRS";

    public static RaceType Type { get; private set; } = DefaultRaceType;

    /// <summary>Uses in a race.</summary>
    public static int NitroUsages { get; set; }
    public static BurnoutSettings Burnout { get; set; } = new();
    public static TrafficLightSettings TrafficLight { get; set; } = new();
    public static float RaceAutoStartDelaySec { get; set; } = 1;

    /// <summary>The gears shift by themselves.</summary>
    public static bool UseAutoPilot { get; set; }

    /// <summary>None until they were found.</summary>
    public static RaceFeatureSettings? Settings { get; set; }

    public static bool HasBurnout => Type == RaceType.Local && Burnout.IsActive;
    public static bool HasAccelerationSlider => Type == RaceType.Local;

    /// <param name="forceOffline">For this run only; the stored type stays.</param>
    public static void Init(RaceFeatureSettings settings, bool forceOffline)
    {
        Settings = settings;
        if (!Load()) Reset(DefaultRaceType);
        else if (forceOffline) Type = RaceType.Local;
    }

    /// <returns>Whether all options were there. What was read before a fault is in place.</returns>
    public static bool Load()
    {
        try
        {
            if (AppData.Preferences.GetText(Key) is not { Length: > 0 } stored) return false;
            using var reader = new BinaryReader(new MemoryStream(Convert.FromBase64String(stored)));
            Type = (RaceType)reader.ReadInt32();
            RaceAutoStartDelaySec = reader.ReadSingle();
            NitroUsages = reader.ReadInt32();
            UseAutoPilot = reader.ReadBoolean();
            Burnout.Load(reader);
            TrafficLight.Load(reader);
            return true;
        }
        catch (Exception e) when (e is FormatException or EndOfStreamException)
        {
            return false;
        }
    }

    /// <summary>Back to the feature settings. Whether races have a burnout stays as it is.</summary>
    public static void Reset(RaceType type)
    {
        var settings = Settings ?? throw new InvalidOperationException("There are no feature settings to go back to.");
        Type = type;
        NitroUsages = settings.NitroUsages;
        Burnout.Init(settings);
        TrafficLight.Init(settings);
        UseAutoPilot = false;
        RaceAutoStartDelaySec = settings.RaceAutoStartDelaySec;
        Save();
    }

    public static void Save()
    {
        var stream = new MemoryStream();
        using (var writer = new BinaryWriter(stream))
        {
            writer.Write((int)Type);
            writer.Write(RaceAutoStartDelaySec);
            writer.Write(NitroUsages);
            writer.Write(UseAutoPilot);
            Burnout.Save(writer);
            TrafficLight.Save(writer);
        }
        AppData.Preferences.Set(Key, Convert.ToBase64String(stream.ToArray()));
        AppData.Preferences.Flush();
    }
}
