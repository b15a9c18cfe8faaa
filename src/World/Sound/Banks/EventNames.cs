namespace QVX.Sound;

/// <summary>Names of the game's sound events. An area with its own sounds declares their names beside their list.</summary>
public static partial class EventNames
{
    public const string MusicMain = "music_main", MusicGarage = "music_garage", MusicRace = "music_race";
    public const string AmbienceMain = "ambience_main", AmbienceGarage = "ambience_garage", AmbienceDealer = "ambience_dealer", AmbienceRace = "ambience_race";

    /// <summary>The cars of a new race are in position.</summary>
    public const string RaceReady = "race_ready";
    public const string CountRegular = "race_count_regular", CountStart = "race_count_start", Finish = "race_finish";
    public const string EarlyLateShift = "shift_early_late", GoodShift = "shift_good", PerfectShift = "shift_perfect";

    public const string Button = "ui_button", MainButton = "ui_main", Back = "ui_back", Disabled = "ui_disabled", Show = "ui_show", Close = "ui_close";

    public const string Gear = "car_gear", BlowOff = "car_blow_off", Nitro = "car_nitro", NitroStop = "car_nitro_stop",
        Tyre = "car_tyre", TyreEnd = "car_tyre_end", Speed = "car_speed";

    /// <summary>Returns the engine event of a car; each has its own.</summary>
    public static string Engine(string asset) => "car_engine_" + asset;
    public static string RivalEngine(string asset) => "car_rival_engine_" + asset;
}
