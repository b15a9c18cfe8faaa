using Q2X.RaceServer;

namespace QVX;

public static partial class Services
{
    /// <summary>Where races against others can be hosted, and the player's choice.</summary>
    public static RaceServerRegionProcessor RaceServerRegions => new(
        async () =>
        {
            await Server.AutoInitContext();
            return [.. Server.Link.RaceServerRegions];
        },
        () => User.Aggregate?.Address, User.Executor);
}
