using QVX.Sound;
using QVX.UI;
using Vantra;
using Vantra.Audio;

namespace QVX.Tests.Audio;

public sealed class PlaceSoundTests
{
    private static readonly string[] Places = [EventNames.AmbienceMain, EventNames.AmbienceGarage, EventNames.AmbienceDealer, EventNames.AmbienceRace];

    private static string Heard => Places.Single(place => MixerHelper.IsPlaying(place, MusicControllerMixer.Instance!.Object));

    [Fact]
    public void EachPlaceSoundsLikeItselfAndTheStripStaysBehindAfterARace()
    {
        using var evening = new TestEvening();
        _ = new Recording(GameLoop.Current, new GameMix());
        AudioCore.Create();
        evening.BuyFirstCar();
        evening.Session.Run(MainScreen.Open());
        Assert.Equal(EventNames.AmbienceMain, Heard);
        evening.Session.Run(GarageScreen.Open());
        Assert.Equal(EventNames.AmbienceGarage, Heard);

        SoundManager.Current.IsRacing = true;
        SoundManager.Current.UpdateMusic();
        Assert.Equal(EventNames.AmbienceRace, Heard);
        new RaceSound().StopPlace();
        evening.Session.Run(CarDealerScreen.OpenCarDealer(reloadCars: true));
        Assert.Equal(EventNames.AmbienceDealer, Heard);
    }
}
