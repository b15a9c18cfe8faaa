using QVX.Race;
using Vantra;
using static QVX.Sound.MusicControllerMixer;

namespace QVX.Sound;

/// <summary>The object that carries music, cues and interface sounds through the whole run.</summary>
public static class AudioCore
{
    private const string Address = "Audio";

    /// <summary>Does nothing on machines without sound.</summary>
    [BeforeFirstWake]
    public static void Create()
    {
        if (Vantra.Audio.Playback.Mixer is null || Assets.Load<SceneObject>(Address) is not { } template) return;
        Scenes.Persistent.Add(template.Copy());
        RaceDependencies.Current.Sound = new RaceSound();
        var manager = SoundManager.Current;
        manager.ApplyVolumes(MusicControllerMixer.Instance!);
        manager.UpdateMusic();
    }

    [Address(Address)]
    private static SceneObject Template() => new("Audio")
    {
        new MusicControllerMixer
        {
            Banks = [GameBanks.Music, GameBanks.Race],
            MusicEvents = new()
            {
                Events = [new(MusicEnv.Main, EventNames.MusicMain), new(MusicEnv.Garage, EventNames.MusicGarage), new(MusicEnv.Race, EventNames.MusicRace)],
            },
            EnvironmentEvents = new()
            {
                Events =
                [
                    new(MusicEnv.Main, EventNames.AmbienceMain), new(MusicEnv.Garage, EventNames.AmbienceGarage),
                    new(MusicEnv.CarDealer, EventNames.AmbienceDealer), new(MusicEnv.Race, EventNames.AmbienceRace),
                ],
            },
            AmbientEvents =
            [
                new(AmbientSound.CountRegular, EventNames.CountRegular), new(AmbientSound.CountStart, EventNames.CountStart),
                new(AmbientSound.Finish, EventNames.Finish),
            ],
            GearEvents =
            [
                new(GearSound.EarlyLateShift, EventNames.EarlyLateShift), new(GearSound.GoodShift, EventNames.GoodShift),
                new(GearSound.PerfectShift, EventNames.PerfectShift),
            ],
            MusicVolumeParameter = SoundParameters.MusicVolume,
            SfxVolumeParameter = SoundParameters.EffectsVolume,
        },
        new SceneObject("interface") { new UISfxPlayer { Bank = GameBanks.Interface } },
    };
}
