using System.Net.NetworkInformation;

namespace Vantra;

public static class Network
{
    private static volatile bool _isReachable = NetworkInterface.GetIsNetworkAvailable();

    static Network() => NetworkChange.NetworkAvailabilityChanged += (_, change) => _isReachable = change.IsAvailable;

    /// <summary>Whether the machine is on any network. Cheap enough for every frame.</summary>
    public static bool IsReachable => _isReachable;
}
