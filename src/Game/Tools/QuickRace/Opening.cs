using QVX.Presentation;
using QVX.Race;
using QVX.UI;
using Vantra;

namespace QVX.Tools;

/// <summary>Shows the name of the game at once, and behind it makes the scene that it begins with.</summary>
internal sealed class Opening : Component
{
    [Address("Opening")]
    private static SceneObject[] Scene() => [new("opening") { new Opening() }];

    protected override void OnStart() => Begin().Forget();

    private static async Task Begin()
    {
        var race = QuickRace.Last;
        CarSource.Prepare(race.Car).Forget();
        CarSource.Prepare(race.Rival).Forget();
        await SplashScreen.Open();
        if (!await Scenes.LoadAsync("Start")) Screens.CloseAll();
    }
}
