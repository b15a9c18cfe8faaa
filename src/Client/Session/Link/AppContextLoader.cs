using QVX.BackEnd;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Remote;
using QVX.Cloud.Shared.Remote.Cloud;
using QVX.Cloud.Shared.Remote.Local;
using Vantra;
using AppContext = QVX.Cloud.Shared.AppContext;

namespace QVX;

/// <summary>Connects to the back end, and loads the data that client and back end must share before the first call.</summary>
public static class AppContextLoader
{
    /// <param name="environment">One of <see cref="AppEnvironment"/>, or a developer's own.</param>
    /// <param name="inside">Starts the back end inside the game.</param>
    public static async Task<IBackEndLink> Connect(string environment, Version version, Func<Task<IBackEndLink>> inside)
    {
        var server = AppInfo.IsDevelopment ? LocalLink.ServerAddress : null;
        if (AppEnvironment.IsLocal(environment)) return server is null ? await inside() : await ConnectToServer(server);

        var entryPoint = await EntryPointFetcher.FetchEntryPoint(CommonAppConfig.Domain(environment), environment, version);
        return new CloudLink(entryPoint, beside: server is null ? null : new LocalLambdaClient(server));
    }

    /// <summary>Connects to a server. Its content must be the same: both sides execute the same commands and must get the same results.</summary>
    private static async Task<IBackEndLink> ConnectToServer(Uri server)
    {
        var link = await LocalLink.Connect(server);
        if (link.Content == LocalLink.ComputeContentHash(GameContent.ReadPackage().Data)) return link;
        link.Dispose();
        throw new RemoteException(LocalLink.OtherContent);
    }

    public static async Task<AppContext> BuildAppContext(IBackEndLink link, RemoteConnection connection)
    {
        var balance = await GetBalanceProvider(link).Load(link is CloudLink cloud ? cloud.EntryPoint.BalanceDefinitions : []);
        return new(GetMethodExecutor(link, connection), balance, link);
    }

    private static IBalanceProvider GetBalanceProvider(IBackEndLink link) => link is CloudLink ? new RemoteBalanceProvider() : new LocalBalanceProvider();

    private static IMethodExecutor GetMethodExecutor(IBackEndLink link, RemoteConnection connection)
    {
        var methods = new RemoteMethodProvider(connection);
        return link is InProcessLink inside ? new LocalMethodExecutor(inside.Core, methods) : new RemoteMethodExecutor(methods);
    }
}
