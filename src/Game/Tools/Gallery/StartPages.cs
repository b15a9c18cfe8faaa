using QVX.Cloud.Shared.Extensions;
using QVX.UI;
using Vantra;
using static QVX.Tools.Gallery;

namespace QVX.Tools;

/// <summary>Screens that come before the game, and errors that stop it from starting.</summary>
internal static class StartPages
{
    [Address("Gallery/Start/Age")]
    private static SceneObject[] Age() => Opens(AgeGateScreen.Open);

    [Address("Gallery/Start/Version")]
    private static SceneObject[] Version() => Opens(MinVersionScreen.Open);

    [Address("Gallery/Start/Title")]
    private static SceneObject[] Title() => Opens(static async () =>
    {
        await TitlePlace.Build();
        await LoginScreen.Open();
    });

    [Address("Gallery/Start/Failed")]
    private static SceneObject[] Failed() =>
        Tells(new BalanceContentException("The installation is incomplete: \"Balance/Generated/CityPackageData\" is missing. Install the game again."));

    [Address("Gallery/Start/Connection")]
    private static SceneObject[] Connection() => Tells(new ApplicationException(AppErrorsHandler.NetworkNotAvailable));

    [Address("Gallery/Start/AnotherSession")]
    private static SceneObject[] AnotherSession() => Tells(new ApplicationException(SessionErrors.AnotherSession));

    [Address("Gallery/Start/WhichPlayer")]
    private static SceneObject[] WhichPlayer() => OpensInGarage(static () => WhichPlayerPopup.Ask(
        [new("1", "Mika", "pomlo_tik"), new("2", "Somebody with a long name", "brannock_thresher"), new("3", "New", null)]));

    private static SceneObject[] Tells(Exception error) => OpensInGarage(() =>
    {
        AppErrorsHandler.Create();
        Scenes.Find<AppErrorsHandler>()!.ShowToPlayer(error);
        return Task.CompletedTask;
    });
}
