using Q2X;

namespace QVX;

public static partial class Services
{
    public static IWorkshopService UserWorkshop => GetOrCreate<IWorkshopService, UserWorkshopService>();
}
