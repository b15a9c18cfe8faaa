using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Remote.Serializer;

namespace QVX.Cloud.Shared;

/// <summary>What client and back end agree on.</summary>
public static class RemoteProtocol
{
    // Names in a call's context.
    public const string PlayerIdKey = "PlayerId";
    public const string SessionIdKey = "SessionId";

    // Limits of the back end; a single command keeps within them by itself.
    public const int CommandMaxDirtyObjects = 25;
    public const int CommandMaxPerBatch = 100;
    public const int CommandSyncPeriodSec = 20;
    public const int BatchExecutionTimeoutMs = 5000;

    public static IMethodSerializer CreateRemoteSerializer() => new JsonMarkupMethodSerializer();

    public static IChecksumCalculator CreateChecksumCalculator() => new JsonChecksumCalculator();
}
