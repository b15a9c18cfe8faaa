using Q2X;
using Vantra;

namespace QVX.UI;

/// <summary>Sets the scene behind a screen to that of the workshop that does the work.</summary>
internal static class WorkshopBackground
{
    public static void Set(BaseScreen screen, IWorkshopService workshop)
    {
        screen.Options.AdditiveScene = workshop.AdditiveSceneName;
        if (screen.Get<FreeLookAxisValuesSetter>() is { } camera) camera.FreeLookObjectName = workshop.AdditiveSceneName;
    }
}
