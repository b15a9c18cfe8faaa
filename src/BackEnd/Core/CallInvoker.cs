using System.Collections.Frozen;
using System.Diagnostics.CodeAnalysis;
using System.Reflection;
using Q2X.Server.Embedded;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Aggregates.Commands;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Remote.Serializer;

namespace QVX.BackEnd;

/// <summary>Passes a call to its handler, and serializes the answer.</summary>
internal abstract class CallInvoker
{
    private static readonly IMethodSerializer Wire = RemoteProtocol.CreateRemoteSerializer();

    /// <summary>Invokers by call type.</summary>
    public static FrozenDictionary<Type, CallInvoker> All { get; } = FindAll().ToFrozenDictionary(entry => entry.Call, entry => entry.Invoker);

    public abstract FunctionAnswer Invoke(BackEndCore core, CallContext context, object call);

    protected static FunctionAnswer Write<TResult>(TResult result, long? lastEvent) => new(Wire.SerializeAsArray(result), LastEvent: lastEvent);

    private static IEnumerable<(Type Call, CallInvoker Invoker)> FindAll()
    {
        foreach (var type in typeof(CallInvoker).Assembly.GetTypes().Where(type => type is { IsClass: true, IsAbstract: false }))
            foreach (var contract in type.GetInterfaces().Where(candidate => candidate.IsGenericType && candidate.GetGenericTypeDefinition() == typeof(ICallHandler<,,>)))
            {
                var (request, call, result) = (contract.GetGenericArguments()[0], contract.GetGenericArguments()[1], contract.GetGenericArguments()[2]);
                var invoker = (request == typeof(PlayerRequest) ? typeof(PlayerCallInvoker<,>) : typeof(AnonymousCallInvoker<,>)).MakeGenericType(call, result);
                yield return (call, (CallInvoker)Activator.CreateInstance(invoker, Activator.CreateInstance(type))!);
            }

        // These two name the player themselves.
        yield return (typeof(AggregateCommandEnvelop), new CommandInvoker());
        yield return (typeof(AggregateLoadQuery<GameAggregate>), new StateLoadInvoker());
    }

    protected static void RequireSignIn(BackEndCore core, CallContext context, [NotNull] string? playerId)
    {
        if (!LocalStateFileStorage.IsPlayerId(playerId) || !core.Clients.IsAuthorized(context.Client, playerId))
            throw new SignedOutException();
    }
}

/// <summary>Handles calls of the player named in the context.</summary>
internal sealed class PlayerCallInvoker<TCall, TResult>(ICallHandler<PlayerRequest, TCall, TResult> handler) : CallInvoker where TCall : ICall<TResult>
{
    public override FunctionAnswer Invoke(BackEndCore core, CallContext context, object call)
    {
        RequireSignIn(core, context, context.PlayerId);
        return core.RunForPlayer<FunctionAnswer?>(context.PlayerId, context, request =>
        {
            // A stalled network may deliver the last call of a game that was closed, when the player has decided otherwise.
            if (call is INonIdempotentCall && !core.Clients.IsPlaying(context.Client, context.PlayerId))
            {
                request.AnnounceSession();
                return null;
            }
            var result = handler.Handle(request, (TCall)call);
            return Write(result, request.Version);
        }) ?? throw new RefusedException("The player has started another game since.");
    }
}

/// <summary>Handles calls that need no player, or concern a player other than the caller.</summary>
internal sealed class AnonymousCallInvoker<TCall, TResult>(ICallHandler<AnonymousRequest, TCall, TResult> handler) : CallInvoker where TCall : ICall<TResult>
{
    public override FunctionAnswer Invoke(BackEndCore core, CallContext context, object call) =>
        Write(handler.Handle(new AnonymousRequest(core, context), (TCall)call), lastEvent: null);
}

/// <summary>Returns a player's whole state. It is serialized within the request, before anything can change it again.</summary>
internal sealed class StateLoadInvoker : CallInvoker
{
    public override FunctionAnswer Invoke(BackEndCore core, CallContext context, object call)
    {
        var playerId = ((AggregateLoadQuery)call).AggregateAddress;
        RequireSignIn(core, context, playerId);
        return core.RunForPlayer(playerId, context, request =>
        {
            // A client that continues its session after a restart of the back end. An earlier one names another session.
            if (context.SessionId is { Length: > 0 } session && session == request.Record.SessionId) core.Clients.Play(context.Client, playerId);
            return Write(new AggregateStateSnapshot
            {
                AggregateAddress = playerId,
                Version = request.HasGame ? request.Version : 0,
                State = request.HasGame ? request.Game.StateSnapshot : null,
            }, request.Version);
        });
    }
}

/// <summary>Executes the commands of players' clients.</summary>
internal sealed class CommandInvoker : CallInvoker
{
    public override FunctionAnswer Invoke(BackEndCore core, CallContext context, object call)
    {
        var envelope = (AggregateCommandEnvelop)call;
        // A stake is addressed to the duel, so the command itself names the player.
        var playerId = envelope.Command is PvpMakeStakeCommand stake ? stake.PlayerId : envelope.AggregateAddress;
        RequireSignIn(core, context, playerId);
        try
        {
            return core.RunForPlayer(playerId, context, request => Write(new ClientCommandExecutor(request, envelope).Execute(), request.Version), FindSendTime(envelope));
        }
        catch (TargetInvocationException e)
        {
            Log.Error(e);
            return Write(CommandExecutionResult.Failure(new RefusedException("The command failed; see the back end's log.")), lastEvent: null);
        }
    }

    /// <summary>Returns when a command for one day's missions was sent; null for other commands. Clamped, because the client's time is untrusted.</summary>
    private static DateTime? FindSendTime(AggregateCommandEnvelop envelope) => envelope.Command is UpdateMissionProgressCommand or ClaimMissionRewardCommand or ClaimDailyRewardCommand
        ? DateTimeOffset.FromUnixTimeMilliseconds(Math.Clamp(envelope.Timestamp, 0, DateTimeOffset.MaxValue.ToUnixTimeMilliseconds())).UtcDateTime
        : null;
}
