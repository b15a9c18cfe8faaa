using QVX.Sound.Synthesis;
using Vantra.Audio;

namespace QVX.Sound;

public static partial class GameBanks
{
    public static readonly SoundBank Race = new("race", () => new()
    {
        Events =
        [
            new(EventNames.RaceReady, new Stop(RacePiece, SoundReach.Everywhere, .5f),
                new SetParameter(SoundParameters.Drums, 1, isGlobal: true),
                new SetParameter(SoundParameters.Intensity, RaceIntensity.Waiting, isGlobal: true)),
            new(EventNames.CountRegular, Once(RaceCues.Count, GameMix.Cues)),
            new(EventNames.CountStart, Once(RaceCues.Go, GameMix.Cues), new Stop(LinePiece, SoundReach.Everywhere, .1f),
                new Play(new(RacePiece, _ => new RaceMusic()) { Bus = GameMix.MusicBus, Decibels = RaceDecibels, OncePer = SoundReach.Everywhere })),
            new(EventNames.Finish,
                new Play(null)
                {
                    Switch = MusicControllerMixer.SwitchWinLoseGroup,
                    Variants =
                    {
                        [MusicControllerMixer.SwitchWin] = Source(RaceCues.Win, GameMix.Cues),
                        [MusicControllerMixer.SwitchLose] = Source(RaceCues.Lose, GameMix.Cues),
                    },
                },
                new Play(null)
                {
                    Switch = MusicControllerMixer.SwitchWinLoseGroup,
                    Variants = { [MusicControllerMixer.SwitchWin] = Source(Ambience.Cheer, GameMix.Ambience) },
                },
                new Stop(RacePiece, SoundReach.Everywhere, .4f),
                new SetParameter(SoundParameters.Drums, 0, isGlobal: true), new SetParameter(SoundParameters.Intensity, 0, isGlobal: true),
                new Play(Line()) { DelaySeconds = .5f }),
            new(EventNames.EarlyLateShift, new Play(Source(RaceCues.Early, GameMix.Cues))
            {
                Switch = MusicControllerMixer.OverRevGroup,
                Variants = { [MusicControllerMixer.OverRev] = Source(RaceCues.OverRev, GameMix.Cues) },
            }),
            new(EventNames.GoodShift, Once(RaceCues.Shift, GameMix.Cues)),
            new(EventNames.PerfectShift, Once(RaceCues.Perfect, GameMix.Cues)),
        ],
    });
}
