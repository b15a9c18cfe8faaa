using Balance;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Remote;

namespace QVX.Server;

/// <summary>What the client needs to speak with its back end about the same things.</summary>
public sealed record AppContext(IMethodExecutor MethodExecutor, BalanceDatabase BalanceDatabase);

/// <summary>Puts it together.</summary>
public static class AppContextLoader
{
    public static async Task<AppContext> BuildAppContext(RemoteConnection connection)
    {
        var balance = await GameContent.LoadAsync();
        return new(new RemoteMethodExecutor(new RemoteMethodProvider(connection)), balance);
    }
}
