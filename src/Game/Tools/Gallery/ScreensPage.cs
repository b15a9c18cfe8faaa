using QVX.UI;
using Vantra;

namespace QVX.Tools;

/// <summary>Screens of the pattern, opened with made-up contents.</summary>
internal static class ScreensPage
{
    [Address("Gallery/Screens/TimeSlip")]
    private static SceneObject[] TimeSlip() => Opens(() => TimeSlipScreen.Open([.. new[] { 11.204, 10.984, 11.731, 12.05 }.Select(TimeSpan.FromSeconds)]));

    [Address("Gallery/Screens/Splash")]
    private static SceneObject[] Splash() => Opens(SplashScreen.Open);

    [Address("Gallery/Screens/Loading")]
    private static SceneObject[] Loading() => Opens(LoadingScreen.Open);

    [Address("Gallery/Screens/Transition")]
    private static SceneObject[] Transition() => Opens(TransitionScreen.Show);

    private static SceneObject[] Opens(Func<Task> open) => [new("page") { new OpensScreen { Open = open } }];
}
