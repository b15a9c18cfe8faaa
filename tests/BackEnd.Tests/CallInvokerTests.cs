using QVX.BackEnd;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Calls;
using QVX.Cloud.Shared.Remote.Calls;

namespace QVX.Tests;

public sealed class CallInvokerTests
{
    /// <summary>Calls that no client sends.</summary>
    private static readonly Type[] Unused = [typeof(GetConnectionDetailsCall), typeof(TryClaimPreviousSeasonLeaderboardRewardCall)];

    [Fact]
    public void EveryCallHasAnAnswer() => Assert.Empty(typeof(ICall<>).Assembly.GetTypes()
        .Where(type => type.GetInterfaces().Any(call => call.IsGenericType && call.GetGenericTypeDefinition() == typeof(ICall<>)))
        .Except(Unused).Except(CallInvoker.All.Keys));
}
