using QVX.Sound.Synthesis;
using Vantra.Audio;

namespace QVX.Sound;

public static partial class GameBanks
{
    private const string MenuPiece = "menu piece", LinePiece = "line piece", RacePiece = "race piece";

    /// <summary>Gain that brings each piece of music to its loudness in the mix: -24 LUFS.</summary>
    private const float MenuDecibels = -5.2f, LineDecibels = -7, RaceDecibels = -2;

    private static readonly LineMusicFactory Openings = new();

    private static readonly string[] Places = ["city", "garage", "dealer", "strip", "loudspeaker"];

    public static readonly SoundBank Music = new("music", () => new()
    {
        Events =
        [
            // One piece for all menus, so that it continues from one to the next; the garage adds the drums.
            new(EventNames.MusicMain, [.. ToMenuMusic(drums: 0)]),
            new(EventNames.MusicGarage, [.. ToMenuMusic(drums: 1)]),
            new(EventNames.MusicRace, new Stop(MenuPiece, SoundReach.Everywhere, .8f), new Play(Line()) { Unless = RacePiece }),
            Place(EventNames.AmbienceMain, "city", Ambience.City, indoors: 0),
            Place(EventNames.AmbienceGarage, "garage", Ambience.Garage, indoors: 1),
            Place(EventNames.AmbienceDealer, "dealer", Ambience.Dealer, indoors: 1),
            Place(EventNames.AmbienceRace, "strip", Ambience.Strip, indoors: 0, rainDecibels: 4, new Play(new("loudspeaker", _ => new RandomClipSignal(Ambience.Loudspeaker, 25, 50))
            {
                Bus = GameMix.Ambience, OncePer = SoundReach.Everywhere,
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

    private static SoundSource Line() =>
        new(LinePiece, _ => new MusicPlayer(Openings.Next((uint)Environment.TickCount)))
        {
            Bus = GameMix.MusicBus, Decibels = LineDecibels, OncePer = SoundReach.Everywhere, FadeInSeconds = .5f,
        };

    private static IEnumerable<SoundAction> ToMenuMusic(float drums)
    {
        yield return new Stop(LinePiece, SoundReach.Everywhere, 1.2f);
        yield return new Stop(RacePiece, SoundReach.Everywhere, 1.2f);
        yield return new SetParameter(SoundParameters.Drums, drums, isGlobal: true);
        yield return new Play(new(MenuPiece, _ => new MusicPlayer(new MenuMusic((uint)Environment.TickCount)))
        {
            Bus = GameMix.MusicBus, Decibels = MenuDecibels, OncePer = SoundReach.Everywhere,
        });
    }

    private static SoundEvent Place(string name, string place, Lazy<Task<Clip>> loop, float indoors, float rainDecibels = 0, params SoundAction[] more) => new(name,
    [
        .. Places.Where(other => other != place).Select(other => new Stop(other, SoundReach.Everywhere, 1.5f)),
        new SetParameter(SoundParameters.Indoors, indoors, isGlobal: true),
        new Play(new(place, _ => new AmbienceLoop(loop, rainDecibels)) { Bus = GameMix.Ambience, OncePer = SoundReach.Everywhere, FadeInSeconds = 1.5f }),
        .. more,
    ]);
}
