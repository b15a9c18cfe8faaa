using Balance;
using QVX.Cloud.Shared.Remote;

namespace QVX.Cloud.Shared;

/// <summary>What the client has to know before it can sign in.</summary>
public sealed class AppContext(IMethodExecutor methodExecutor, BalanceDatabase balanceDatabase, IBackEndLink? link = null)
{
    public IMethodExecutor MethodExecutor { get; } = methodExecutor;
    public BalanceDatabase BalanceDatabase { get; } = balanceDatabase;
    public IBackEndLink? Link { get; } = link;
}
