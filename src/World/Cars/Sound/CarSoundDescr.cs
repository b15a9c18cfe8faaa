using Vantra;

namespace QVX.Sound;

/// <summary>Kinds of sounds that a car makes. The numbers are stored in descriptions.</summary>
public enum CarSoundTypes
{
    EngineSound = 0,
    EngineSoundOpponent = 1,
    GearSound = 2,
    TurboSound = 4,
    TurboBlowSound = 5,
    NitroSound = 6,
    NitroStopSound = 7,
    TyreSound = 17,
    SpeedSound = 18,
    TyreSoundEnd = 19,
}

/// <summary>Describes a kind of sound: its event, and the names of the parameters, which the car sets by index.</summary>
[Authored]
public sealed class CarSoundDescr
{
    public CarSoundTypes Type { get; init; }
    public string? Event { get; init; }
    public string[] Parameter { get; init; } = [];
    public (string Group, string Value)[] Switch { get; init; } = [];
}

/// <summary>Descriptions of the sounds that all cars have in common.</summary>
public sealed class CarSoundMixerInfo
{
    public static readonly CarSoundMixerInfo Common = new()
    {
        CarSoundDescriptions =
        [
            new() { Type = CarSoundTypes.GearSound, Event = EventNames.Gear },
            // Part of the engine's sound, which depends on the turbo's pressure.
            new() { Type = CarSoundTypes.TurboSound, Parameter = [SoundParameters.Turbo] },
            new() { Type = CarSoundTypes.TurboBlowSound, Event = EventNames.BlowOff },
            new() { Type = CarSoundTypes.NitroSound, Event = EventNames.Nitro, Parameter = [SoundParameters.Nitro] },
            new() { Type = CarSoundTypes.NitroStopSound, Event = EventNames.NitroStop },
            new() { Type = CarSoundTypes.TyreSound, Event = EventNames.Tyre, Parameter = [SoundParameters.Skid, SoundParameters.Burnout] },
            new() { Type = CarSoundTypes.TyreSoundEnd, Event = EventNames.TyreEnd },
            new() { Type = CarSoundTypes.SpeedSound, Event = EventNames.Speed, Parameter = [SoundParameters.Speed] },
        ],
    };

    public CarSoundDescr[] CarSoundDescriptions { get; init; } = [];

    /// <summary>Returns the engine sounds of a car: its own, and a copy for when a rival drives it.</summary>
    public static CarSoundDescr[] EnginesOf(string asset)
    {
        string[] parameters = [SoundParameters.Rpm, SoundParameters.Gear, SoundParameters.Load, SoundParameters.Limiter];
        return
        [
            new() { Type = CarSoundTypes.EngineSound, Event = EventNames.Engine(asset), Parameter = parameters },
            new() { Type = CarSoundTypes.EngineSoundOpponent, Event = EventNames.RivalEngine(asset), Parameter = parameters },
        ];
    }
}
