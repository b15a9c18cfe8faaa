using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Orvane;

namespace QVX.BackEnd;

/// <summary>Connects a client to a back end in the same process. It carries the same bytes as any other link.</summary>
/// <param name="isInline">Whether calls are answered on the calling thread, one after the other. Makes tests deterministic.</param>
/// <param name="client">The client id that the back end sees; null for the owner of the process, who may act for any player.</param>
public class InProcessLink(BackEndCore core, bool isInline = false, string? client = null) : IBackEndLink, IFunctionInvoker
{
    private readonly string _client = client ?? core.Owner;

    public BackEndCore Core => core;

    public Version AppVersion => core.AppVersion;

    public IReadOnlyList<string> RaceServerRegions => BackEndCore.RaceServerRegions;

    public bool ChecksRaces => core.Setup.ChecksRaces;

    public Uri? SignInPage => core.Setup.Publisher is null ? null : new(OrvaneIdentityAuth.OAuthUrl);

    public IFunctionInvoker Functions => this;

    /// <exception cref="UnauthorizedAccessException">The client has not signed in as the player whose queue it is.</exception>
    public IMessageQueue OpenQueue(string name) => core.Clients.IsAuthorized(_client, ChatRooms.GetQueueOwner(name))
        ? core.Events.Listen(name)
        : throw new UnauthorizedAccessException("The caller has not signed in as the owner of this queue.");

    public virtual Task<FunctionAnswer> Invoke(string function, string context, ReadOnlyMemory<byte> payload, CancellationToken cancellation = default)
    {
        if (isInline) return Task.FromResult(Call());
        return Task.Run(Call, cancellation);

        FunctionAnswer Call() => core.Call(function, CallContext.FromJson(context, _client), payload);
    }
}
