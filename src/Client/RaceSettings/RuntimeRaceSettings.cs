using QVX.Race;
using Vantra;

namespace Game.Debug;

/// <summary>
/// Race options that developers change on the device and that are kept between runs. They start with the values of the feature
/// settings.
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

    /// <summary>The key of the preference that stores the options.</summary>
    public const string Key = "RRS";

    public static RaceType Type { get; private set; } = DefaultRaceType;

    /// <summary>Number of nitro uses per race.</summary>
    public static int NitroUsages { get; set; }
    public static BurnoutSettings Burnout { get; set; } = new();
    public static TrafficLightSettings TrafficLight { get; set; } = new();
    public static float RaceAutoStartDelaySec { get; set; } = 1;

    /// <summary>Whether gears shift automatically.</summary>
    public static bool UseAutoPilot { get; set; }

    /// <summary>Null until <see cref="Init"/>.</summary>
    public static RaceFeatureSettings? Settings { get; set; }

    public static bool HasBurnout => Type == RaceType.Local && Burnout.IsActive;
    public static bool HasAccelerationSlider => Type == RaceType.Local;

    /// <param name="forceOffline">Uses a local race for this run only; the stored type stays.</param>
    public static void Init(RaceFeatureSettings settings, bool forceOffline)
    {
        Settings = settings;
        if (!Load()) Reset(DefaultRaceType);
        else if (forceOffline) Type = RaceType.Local;
    }

    /// <returns>Whether all options were read. Those read before an error are applied.</returns>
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

    /// <summary>Resets the options to the feature settings, except whether races have a burnout.</summary>
    public static void Reset(RaceType type)
    {
        var settings = Settings ?? throw new InvalidOperationException("The feature settings are not loaded.");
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
