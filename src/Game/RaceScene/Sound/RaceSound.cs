using QVX.Customizer;
using QVX.Race;
using Vantra;
using Vantra.Audio;

namespace QVX.Sound;

/// <summary>Turns what happens in a race into sound.</summary>
public sealed class RaceSound : IRaceSound
{
    private static MusicControllerMixer? Music => MusicControllerMixer.Instance;

    public void SelectWeather(bool isWet) => Music?.SelectWeather(isWet);

    public void StartCars(CarBuilder.CarData player, CarBuilder.CarData? opponent)
    {
        Music?.Play(EventNames.RaceReady);
        SoundManager.Current.IsRacing = true;
        SoundManager.Current.UpdateMusic();
        player.Sound?.StartEngine(opponent: false);
        opponent?.Sound?.StartEngine(opponent: true);
        foreach (var place in Scenes.FindAll<EnvironmentSound>()) place.SetPlayers(player.Vyro!, opponent?.Vyro);
        player.Root!.Object.Add(new RaceMusicFeed { Car = player.Vyro! });
    }

    public void PlayCount(bool isStart)
    {
        SoundEvents.SetParameter(SoundParameters.Intensity, RaceIntensity.Lights);
        Music?.PlayAmbient(isStart ? MusicControllerMixer.AmbientSound.CountStart : MusicControllerMixer.AmbientSound.CountRegular);
    }

    public void PlayGearSound(Grade grade) => Music?.PlayGearSound(grade);
    public void PlayWinLose(bool isWin) => Music?.PlayWinLose(isWin);

    public void StopEnvironment()
    {
        foreach (var place in Scenes.FindAll<EnvironmentSoundGroup>()) place.Stop();
        SelectWeather(false); // or the menus would sound as in the rain
        // Posted, so that the music of the next place starts when the race has gone.
        SoundManager.Current.IsRacing = false;
        GameLoop.Current.Post(SoundManager.Current.UpdateMusic);
    }
}
