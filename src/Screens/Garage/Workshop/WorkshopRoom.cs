using Q2X;
using Vantra;

namespace QVX.UI;

/// <summary>Screens about work on a car open in the place of the workshop that does it.</summary>
internal static class WorkshopRoom
{
    public static void Set(BaseScreen screen, IWorkshopService workshop)
    {
        screen.Options.AdditiveScene = workshop.AdditiveSceneName;
        if (screen.Get<FreeLookAxisValuesSetter>() is { } camera) camera.FreeLookObjectName = workshop.AdditiveSceneName;
    }
}
