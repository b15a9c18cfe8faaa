using Plugins.Vyro.Common.Models;
using QVX.Net.Packets;

namespace QVX.Race;

/// <summary>
/// Builds the cars of a networked race with the steps of <see cref="RaceCarFactory"/>, so that they are
/// identical to the server's. The game's scene also adds everything visible and audible.
/// </summary>
public interface IRaceCarBuilder
{
    /// <summary>Called on the thread that polls the race client, one car after the other in the order of their lanes.</summary>
    Task<CommonCar> BuildCar(RaceParametersPacket.RaceCar car, bool isWetAsphalt);
}
