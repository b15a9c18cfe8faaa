using QVX.Sound.Synthesis;
using Vantra.Audio;

namespace QVX.Sound;

/// <summary>The events that do not belong to one car.</summary>
public static class GameBanks
{
    private const string MenuPiece = "menu piece", LinePiece = "line piece", RacePiece = "race piece";

    /// <summary>What brings each piece, as it is written, to its place in the mix: -24, -24 and -28 LUFS.</summary>
    private const float MenuDecibels = -3.4f, LineDecibels = -5.6f, RaceDecibels = -6.1f;

    private static readonly string[] Places = ["city", "garage", "dealer", "strip", "loudspeaker"];

    public static readonly SoundBank Music = new("music", () => new()
    {
        Events =
        [
            // One piece for all menus, so that it goes on from one to the next; the drums come with the garage.
            new(EventNames.MusicMain, [.. ToMenuMusic(drums: 0)]),
            new(EventNames.MusicGarage, [.. ToMenuMusic(drums: 1)]),
            new(EventNames.MusicRace, new Stop(MenuPiece, SoundReach.Everywhere, .8f), new Play(Line()) { Unless = RacePiece }),
            Place(EventNames.AmbienceMain, "city", Ambience.City, indoors: 0),
            Place(EventNames.AmbienceGarage, "garage", Ambience.Garage, indoors: 1),
            Place(EventNames.AmbienceDealer, "dealer", Ambience.Dealer, indoors: 1),
            Place(EventNames.AmbienceRace, "strip", Ambience.Strip, indoors: 0, rainDecibels: 4, new Play(new("loudspeaker", _ => new NowAndThen(Ambience.Loudspeaker, 25, 50))
            {
                Bus = GameMix.Ambience, Held = SoundReach.Everywhere,
            })),
        ],
        States =
        [
            new(MusicControllerMixer.StateWeatherGroup, MusicControllerMixer.StateWeatherWet, SoundParameters.Rain, 1),
            new(MusicControllerMixer.StateWeatherGroup, MusicControllerMixer.StateWeatherSun, SoundParameters.Rain, 0),
            new(MusicControllerMixer.StateEngineGroup, MusicControllerMixer.StateEngineSlowed, SoundParameters.SlowMotion, 1),
            new(MusicControllerMixer.StateEngineGroup, MusicControllerMixer.StateEngineNormal, SoundParameters.SlowMotion, 0),
        ],
    });

    public static readonly SoundBank Race = new("race", () => new()
    {
        Events =
        [
            new(EventNames.RaceReady, new Stop(RacePiece, SoundReach.Everywhere, .5f),
                new SetParameter(SoundParameters.Drums, 1, isGlobal: true), new SetParameter(SoundParameters.Heat, RaceHeat.Waiting, isGlobal: true)),
            new(EventNames.CountRegular, Once(RaceCues.Count, GameMix.Cues)),
            new(EventNames.CountStart, Once(RaceCues.Go, GameMix.Cues), new Stop(LinePiece, SoundReach.Everywhere, .1f),
                new Play(new(RacePiece, _ => new RacePulse()) { Bus = GameMix.MusicBus, Decibels = RaceDecibels, Held = SoundReach.Everywhere })),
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
                new SetParameter(SoundParameters.Drums, 0, isGlobal: true), new SetParameter(SoundParameters.Heat, 0, isGlobal: true),
                new Play(Line()) { DelaySeconds = .5f }),
            new(EventNames.EarlyLateShift, new Play(Source(RaceCues.Early, GameMix.Cues))
            {
                Switch = MusicControllerMixer.OverRevGroup,
                Variants = { [MusicControllerMixer.OverRev] = Source(RaceCues.OverRev, GameMix.Cues) },
            }),
            new(EventNames.GoodShift, Once(RaceCues.Shift, GameMix.Cues)),
            new(EventNames.PerfectShift, Once(RaceCues.Perfect, GameMix.Cues)),
        ],
        Prepare = () => Make(RaceCues.Count, RaceCues.Go, RaceCues.Early, RaceCues.OverRev, RaceCues.Shift, RaceCues.Perfect, RaceCues.Win,
            RaceCues.Lose, Ambience.Cheer),
    });

    public static readonly SoundBank Interface = new("interface", () => new()
    {
        Events =
        [
            Press(EventNames.Button, InterfaceCues.Click), Press(EventNames.MainButton, InterfaceCues.Main), Press(EventNames.Back, InterfaceCues.Back),
            Press(EventNames.Disabled, InterfaceCues.Refused), Press(EventNames.Show, InterfaceCues.Show), Press(EventNames.Close, InterfaceCues.Close),
            Press(EventNames.UpgradeEngine, UpgradeCues.Engine), Press(EventNames.UpgradeDrivetrain, UpgradeCues.Drivetrain),
            Press(EventNames.UpgradeTyres, UpgradeCues.Tyres), Press(EventNames.UpgradeWeight, UpgradeCues.Weight),
            Press(EventNames.UpgradeNitro, UpgradeCues.Nitro),
        ],
        Prepare = () => Make(InterfaceCues.Click, InterfaceCues.Main, InterfaceCues.Back, InterfaceCues.Refused, InterfaceCues.Show, InterfaceCues.Close,
            UpgradeCues.Engine, UpgradeCues.Drivetrain, UpgradeCues.Tyres, UpgradeCues.Weight, UpgradeCues.Nitro),
    });

    internal static Play Once(ClipSet clips, string? bus = null, float reach = 0) => new(Source(clips, bus, reach));

    internal static SoundSource Source(ClipSet clips, string? bus = null, float reach = 0) =>
        new(clips.Name, _ => new ClipSignal(clips.Next())) { Bus = bus, Reach = reach };

    internal static void Make(params ReadOnlySpan<ClipSet> sets)
    {
        foreach (var set in sets) _ = set.Clips;
    }

    private static SoundEvent Press(string name, ClipSet clips) => new(name, Once(clips, GameMix.Interface));

    private static SoundSource Line() =>
        new(LinePiece, _ => new MusicPlayer(new LineMusic()))
        {
            Bus = GameMix.MusicBus, Decibels = LineDecibels, Held = SoundReach.Everywhere, FadeInSeconds = .5f,
        };

    private static IEnumerable<SoundAction> ToMenuMusic(float drums)
    {
        yield return new Stop(LinePiece, SoundReach.Everywhere, 1.2f);
        yield return new Stop(RacePiece, SoundReach.Everywhere, 1.2f);
        yield return new SetParameter(SoundParameters.Drums, drums, isGlobal: true);
        yield return new Play(new(MenuPiece, _ => new MusicPlayer(new MenuMusic((uint)Environment.TickCount)))
        {
            Bus = GameMix.MusicBus, Decibels = MenuDecibels, Held = SoundReach.Everywhere,
        });
    }

    private static SoundEvent Place(string name, string place, Lazy<Task<Clip>> loop, float indoors, float rainDecibels = 0, params SoundAction[] more) => new(name,
    [
        .. Places.Where(other => other != place).Select(other => new Stop(other, SoundReach.Everywhere, 1.5f)),
        new SetParameter(SoundParameters.Indoors, indoors, isGlobal: true),
        new Play(new(place, _ => new PlaceLoop(loop, rainDecibels)) { Bus = GameMix.Ambience, Held = SoundReach.Everywhere, FadeInSeconds = 1.5f }),
        .. more,
    ]);
}
