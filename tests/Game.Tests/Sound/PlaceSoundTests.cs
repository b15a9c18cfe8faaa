using QVX.Race;
using QVX.Sound;
using QVX.Tutorial;
using QVX.UI;
using Vantra;
using Vantra.Audio;

namespace QVX.Tests.Audio;

public sealed class PlaceSoundTests
{
    private static readonly string[] Places = [EventNames.AmbienceMain, EventNames.AmbienceGarage, EventNames.AmbienceDealer, EventNames.AmbienceRace];

    private static string Heard => Places.Single(place => MixerHelper.IsPlaying(place, MusicControllerMixer.Instance!.Object));

    [Fact]
    public void EachPlaceHasItsOwnAmbienceAndThatOfTheStripEndsWithTheRace()
    {
        using var game = new NewPlayerGame();
        _ = new Recording(GameLoop.Current, new GameMix());
        AudioCore.Create();
        game.BuyFirstCar();
        game.Session.Run(MainScreen.Open());
        Assert.Equal(EventNames.AmbienceMain, Heard);
        game.Session.Run(GarageScreen.Open());
        Assert.Equal(EventNames.AmbienceGarage, Heard);

        SoundManager.Current.IsRacing = true;
        SoundManager.Current.UpdateMusic();
        Assert.Equal(EventNames.AmbienceRace, Heard);
        new RaceSound().StopEnvironment();
        game.Session.Run(CarDealerScreen.OpenCarDealer(reloadCars: true));
        Assert.Equal(EventNames.AmbienceDealer, Heard);
    }

    /// <summary>The engine speed remains set while the race's scene is still loaded behind the list of races.</summary>
    [Fact]
    public void APausedOrAbandonedRaceCausesNeitherVibrationNorSound()
    {
        using var stage = new RaceStage(RaceStage.Settings());
        var vibrations = new VibrationCounter();
        SoundSettings.Current = vibrations;
        RaceDependencies.Current.Sound = new RaceSound();
        SoundManager.Current.IsRacing = true;
        Input.Feed(new(InputKind.PadConnected));
        Input.Feed(new(InputKind.PadDown) { PadButton = PadButton.South });
        stage.Mode.ActivateGame();
        var car = stage.Mode.PlayerCar!.Vyro!;
        stage.StepUntil(() => stage.Mode.RaceIsStarted && car.Rpm >= car.EngineRevLimiter);
        Assert.NotEqual(0, vibrations.Count);

        TimeScaler.Hold();
        AssertStill();
        TimeScaler.Release();
        stage.Race.End();
        AssertStill();
        Assert.False(SoundManager.Current.IsRacing);

        void AssertStill()
        {
            vibrations.Count = 0;
            for (var i = 0; i < 30; i++) stage.Step();
            Assert.Equal(0, vibrations.Count);
        }
    }

    /// <summary>Counts vibrations: before each one, this setting is checked.</summary>
    private sealed class VibrationCounter : ISoundSettings
    {
        public int Count { get; set; }
        public bool IsHapticsEnabled => ++Count > 0;
        public bool IsSoundEnabled => true;
        public bool IsMusicEnabled => true;
        public float SfxVolume { get; set; } = 1;
        public float MusicVolume => 1;
    }
}
