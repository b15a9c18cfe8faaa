using Q2X.RaceServer;

namespace QVX;

public static partial class Services
{
    /// <summary>Regions that can host races against other players, and the player's choice.</summary>
    public static RaceServerRegionProcessor RaceServerRegions => new(
        async () =>
        {
            await Server.AutoInitContext();
            return [.. Server.Link.RaceServerRegions];
        },
        () => User.Aggregate?.Address, User.Executor);
}
