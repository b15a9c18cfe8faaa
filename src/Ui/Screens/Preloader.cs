using Vantra;

namespace QVX.UI;

/// <summary>Manages the screens that cover the game while it starts or loads.</summary>
public static class Preloader
{
    public static bool Exist() =>
        Screens.IsInStack<SplashScreen>() || Screens.IsInStack<LoadingScreen>() || Screens.IsInStack<TransitionScreen>();

    public static void Close()
    {
        Close<SplashScreen>();
        Close<TransitionScreen>();
        Close<LoadingScreen>();
    }

    private static void Close<T>() where T : BaseScreen
    {
        if (Screens.IsInStack<T>()) Screens.PopScreen<T>().Forget();
    }
}
