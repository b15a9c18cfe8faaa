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

/// <summary>Brings a call to the class that answers it, and its answer into the form of the wire.</summary>
internal abstract class Answerer
{
    private static readonly IMethodSerializer Wire = RemoteProtocol.CreateRemoteSerializer();

    /// <summary>By the type of the call.</summary>
    public static FrozenDictionary<Type, Answerer> All { get; } = FindAll().ToFrozenDictionary(entry => entry.Call, entry => entry.Answerer);

    public abstract FunctionAnswer Answer(BackEndCore core, CallContext context, object call);

    protected static FunctionAnswer Write<TResult>(TResult result, long? lastEvent) => new(Wire.SerializeAsArray(result), LastEvent: lastEvent);

    private static IEnumerable<(Type Call, Answerer Answerer)> FindAll()
    {
        foreach (var type in typeof(Answerer).Assembly.GetTypes().Where(type => type is { IsClass: true, IsAbstract: false }))
            foreach (var answer in type.GetInterfaces().Where(candidate => candidate.IsGenericType && candidate.GetGenericTypeDefinition() == typeof(IAnswer<,,>)))
            {
                var (request, call, result) = (answer.GetGenericArguments()[0], answer.GetGenericArguments()[1], answer.GetGenericArguments()[2]);
                var answerer = (request == typeof(PlayerRequest) ? typeof(PlayerAnswerer<,>) : typeof(OpenAnswerer<,>)).MakeGenericType(call, result);
                yield return (call, (Answerer)Activator.CreateInstance(answerer, Activator.CreateInstance(type))!);
            }

        // These two name the player themselves.
        yield return (typeof(AggregateCommandEnvelop), new EnvelopeAnswerer());
        yield return (typeof(AggregateLoadQuery<GameAggregate>), new LoadAnswerer());
    }

    protected static void Require(BackEndCore core, CallContext context, [NotNull] string? playerId)
    {
        if (!LocalStateFileStorage.IsPlayerId(playerId) || !core.Clients.SpeaksFor(context.Client, playerId))
            throw new SignedOutException();
    }
}

/// <summary>For calls of the player whom the context names.</summary>
internal sealed class PlayerAnswerer<TCall, TResult>(IAnswer<PlayerRequest, TCall, TResult> answer) : Answerer where TCall : ICall<TResult>
{
    public override FunctionAnswer Answer(BackEndCore core, CallContext context, object call)
    {
        Require(core, context, context.PlayerId);
        return core.With(context.PlayerId, context, request =>
        {
            var result = answer.Answer(request, (TCall)call);
            return Write(result, request.Version);
        });
    }
}

/// <summary>For calls that need no player, or another one than the caller.</summary>
internal sealed class OpenAnswerer<TCall, TResult>(IAnswer<OpenRequest, TCall, TResult> answer) : Answerer where TCall : ICall<TResult>
{
    public override FunctionAnswer Answer(BackEndCore core, CallContext context, object call) =>
        Write(answer.Answer(new OpenRequest(core, context), (TCall)call), lastEvent: null);
}

/// <summary>Gives out a whole game. It is written before anybody changes the game again.</summary>
internal sealed class LoadAnswerer : Answerer
{
    public override FunctionAnswer Answer(BackEndCore core, CallContext context, object call)
    {
        var playerId = ((AggregateLoadQuery)call).AggregateAddress;
        Require(core, context, playerId);
        return core.With(playerId, context, request => Write(new AggregateStateSnapshot
        {
            AggregateAddress = playerId,
            Version = request.HasGame ? request.Version : 0,
            State = request.HasGame ? request.Game.StateSnapshot : null,
        }, request.Version));
    }
}

/// <summary>Executes the commands of players' clients.</summary>
internal sealed class EnvelopeAnswerer : Answerer
{
    public override FunctionAnswer Answer(BackEndCore core, CallContext context, object call)
    {
        var envelope = (AggregateCommandEnvelop)call;
        // A stake goes to the duel, and names its player itself.
        var playerId = envelope.Command is PvpMakeStakeCommand stake ? stake.PlayerId : envelope.AggregateAddress;
        Require(core, context, playerId);
        try
        {
            return core.With(playerId, context, request => Write(new ClientCommand(request, envelope).Execute(), request.Version), FindMoment(envelope));
        }
        catch (TargetInvocationException e)
        {
            Log.Error(e);
            return Write(CommandExecutionResult.Failure(new RefusedException("The command has failed.")), lastEvent: null);
        }
    }

    /// <summary>When a prize was claimed that is the player's for a day only; null for all other commands. The time comes from outside.</summary>
    private static DateTime? FindMoment(AggregateCommandEnvelop envelope) => envelope.Command is ClaimMissionRewardCommand or ClaimDailyRewardCommand
        ? DateTimeOffset.FromUnixTimeMilliseconds(Math.Clamp(envelope.Timestamp, 0, DateTimeOffset.MaxValue.ToUnixTimeMilliseconds())).UtcDateTime
        : null;
}
