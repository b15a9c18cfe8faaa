using QVX.Sound.Synthesis;
using Vantra;
using Vantra.Audio;

namespace QVX.Sound;

/// <summary>The events of one car: its engine, and all that cars have in common.</summary>
public static class CarBank
{
    /// <summary>Metres at which a rival is half as loud.</summary>
    private const float Reach = 12;

    /// <summary>The air between the cars makes a rival's engine quieter and duller.</summary>
    private const float RivalDecibels = -3, RivalCutoff = 3300;

    public static SoundBank Of(string asset) => new("car " + asset, () => new()
    {
        Events =
        [
            new(EventNames.Engine(asset), new RunOnGroup(car => car.IsPlayerInside = true), new Play(new("engine", car => MakeEngine(asset, car, seed: 1))
            {
                Bus = GameMix.Engine, OncePer = SoundReach.Object, FadeInSeconds = .08f,
            })),
            new(EventNames.RivalEngine(asset), new Play(new("engine", car => MakeEngine(asset, car, seed: 2))
            {
                Bus = GameMix.Rival, OncePer = SoundReach.Object, FadeInSeconds = .08f, Decibels = RivalDecibels, Cutoff = RivalCutoff, Reach = Reach,
            })),
        ],
    });

    public static readonly SoundBank Common = new("cars", () => new()
    {
        Events =
        [
            new(EventNames.Gear, GameBanks.Once(CarCues.Gear)),
            // The shots of the exhaust come together with its flames.
            new(EventNames.BlowOff, GameBanks.Once(CarCues.BlowOff, reach: Reach), new RunOnGroup(car => car.Shared<CarSoundState>().Shots = 3)),
            new(EventNames.Nitro, GameBanks.Once(CarCues.NitroValve, reach: Reach),
                new Play(new("nitro", car => new NitroJet(car.Shared<CarSoundState>())) { Bus = GameMix.Nitro, OncePer = SoundReach.Group, Reach = Reach })),
            new(EventNames.NitroStop, new Stop("nitro", SoundReach.Group, .06f), GameBanks.Once(CarCues.NitroStop, reach: Reach)),
            new(EventNames.Tyre, new Play(new("tyre", _ => new TyreNoise()) { Bus = GameMix.Tyres, OncePer = SoundReach.Object, Decibels = -1, Reach = Reach })),
            new(EventNames.TyreEnd, GameBanks.Once(CarCues.TyreEnd, GameMix.Tyres, Reach)),
            new(EventNames.Speed, new Play(new("wind", _ => new Wind()) { Bus = GameMix.Wind, OncePer = SoundReach.Object, Decibels = -9, FadeInSeconds = .3f })),
        ],
    });

    /// <summary>Returns the engine of a car, or null if its sound is not described.</summary>
    private static Signal? MakeEngine(string asset, SoundGroup car, uint seed)
    {
        if (Assets.Load<EngineTone>("cars/sound/" + asset) is not { } tone) return null;
        var signals = car.Shared<CarSoundState>();
        return tone.IsElectric ? new ElectricMotor(tone, signals, seed) : new PistonEngine(tone, signals, seed);
    }
}
