using System.Reflection;
using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Aggregates.Commands;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Orvane;
using QVX.Cloud.Shared.Utilities;

namespace QVX.BackEnd;

/// <summary>
/// Executes a command from a player's client. The client has already applied it; if it is refused here, the client rolls it back by
/// reloading its state.
/// </summary>
internal sealed class ClientCommandExecutor(PlayerRequest request, AggregateCommandEnvelop envelope)
{
    /// <summary>Limited because the ids are stored.</summary>
    public const int MaxIdLength = 64;

    private PlayerRecord Record => request.Record;

    private bool IsFromEarlierSession => Record.SessionId is not null && request.Context.SessionId is not null && Record.SessionId != request.Context.SessionId;

    public CommandExecutionResult Execute()
    {
        if (envelope.Command is not { } command) return Refuse("The envelope is empty.");
        if (envelope.CommandId is null or { Length: 0 or > MaxIdLength }) return Refuse($"A command id must have 1 to {MaxIdLength} characters.");
        // A retry. A purchase is answered again, because its event was lost; purchases grant nothing here, so that is safe.
        if (command is not PurchaseProductCommand && Record.CommandIds.Contains(envelope.CommandId)) return CommandExecutionResult.Success();
        if (FindRefusalReason(command) is { } refusalReason)
        {
            if (IsFromEarlierSession) request.AnnounceSession();
            return Refuse(refusalReason);
        }
        if (command is Command own) own.GameTime = default; // only the back end's clock counts

        if (command is StartCampaignRaceCommand) new LocalRaces(request).FinishInterrupted();
        try
        {
            if (!TryExecuteHere(command)) request.Raise(Check(command), envelope.CommandId, request.Context.SessionId);
        }
        catch (RefusedException refusal)
        {
            return Refuse(refusal.Message); // without the stack trace
        }

        if (command is FinishCampaignRaceCommand) Record.SettledRace = Record.SettledRace! with { IsFinished = true };
        Record.RememberCommand(envelope.CommandId);
        request.Save();
        return CommandExecutionResult.Success();
    }

    private static CommandExecutionResult Refuse(string reason) => CommandExecutionResult.Failure(new RefusedException(reason));

    private string? FindRefusalReason(IAggregateCommand command)
    {
        if (!ClientCommands.IsAccepted(command) && !(command is AdminCommand && request.Core.Setup.AllowsAdminCommands))
            return $"Clients are not allowed to send {command.GetType().Name}.";
        // A client that was updated sends its version before it begins its session.
        return command is not (RevalidateOrvaneStateCommand or UpdateVersionCommand) && IsFromEarlierSession ? "The player has signed in elsewhere." : null;
    }

    /// <summary>Validates a command by the rules and returns its event. Changes nothing.</summary>
    private IAggregateEvent<GameAggregate> Check(IAggregateCommand command)
    {
        if (command is not IAggregateCommand<GameAggregate> own) throw new RefusedException($"{command.GetType().Name} is not a command for a player's game.");
        _ = request.Game;
        Require(command);
        try
        {
            return request.Aggregate.Execute(own).GetAwaiter().GetResult() ?? throw new RefusedException($"{command.GetType().Name} has no handler.");
        }
        catch (TargetInvocationException e)
        {
            // The details are only logged: an error may name files of this machine.
            Log.Warning($"The rules refused {command.GetType().Name}: {e.InnerException}");
            throw new RefusedException($"The rules refused {command.GetType().Name}.");
        }
    }

    /// <summary>Checks conditions that the rules cannot know.</summary>
    private void Require(IAggregateCommand command)
    {
        switch (command)
        {
            case FinishCampaignRaceCommand finish:
                if (Record.SettledRace is not { Campaign: { } place, IsFinished: false } race || race.IsWon != finish.Win || place != request.Game.PlayerState.CampaignProgress.CurrentRace)
                    throw new RefusedException("The command does not match the last settled race.");
                break;
            case UpdateMissionProgressCommand update when !new Missions(request).IsPossible(update):
                throw new RefusedException("The player has not made this much progress in the mission.");
            case IncrementLimitedPurchaseCommand purchase when !new LimitedPurchases(request).IsMissing(purchase.LimitedPurchaseKey):
                throw new RefusedException("There is no uncounted purchase with this key.");
            case SetRaceServerRegionCommand region when region.RaceServerRegion is null || !BackEndCore.RaceServerRegions.Contains(region.RaceServerRegion):
                throw new RefusedException($"There are no race servers in the region \"{region.RaceServerRegion}\".");
        }
    }

    /// <summary>Executes commands that only the back end implements.</summary>
    private bool TryExecuteHere(IAggregateCommand command)
    {
        switch (command)
        {
            case InitializeGameContextCommand:
                if (request.HasGame) throw new RefusedException("The player already has a game.");
                NewGame.Begin(request);
                return true;
            case UpdateVersionCommand update:
                UpdateVersion(update.Version);
                return true;
            case RevalidateOrvaneStateCommand:
                BeginSession();
                return true;
            case PurchaseProductCommand purchase:
                // There is no store, but the client waits for the event.
                _ = request.Game;
                request.Raise(new PurchaseCompletedEvent(false, false, purchase.PurchaseId, purchase), envelope.CommandId, request.Context.SessionId);
                return true;
            case PvpMakeStakeCommand stake:
                request.Core.Duels.Stake(request, envelope, stake);
                return true;
            case AdminGrantOrvaneItemCommand grant:
                if (!request.Balance.ExistCar(grant.ExternalId)) throw new RefusedException($"The balance has no car \"{grant.ExternalId}\".");
                request.Game.AddCar(RandomSource.NewId(), 0, new CarState(grant.ExternalId, false, ""));
                request.ReloadClient();
                return true;
            default:
                return false;
        }
    }

    private void UpdateVersion(string? text)
    {
        if (!Version.TryParse(text, out var version)) throw new RefusedException($"\"{text}\" is not a version number.");
        // A later version would lock the player out of every client that this back end serves.
        if (version > request.Core.AppVersion) throw new RefusedException($"Version {version} has not been released yet.");
        if (Version.TryParse(request.Game.PlayerState.Version, out var present) && version < present)
            throw new RefusedException($"The player has already played version {present}, which is later.");
        request.Raise(new VersionUpdated(text), envelope.CommandId, request.Context.SessionId);
    }

    /// <summary>Begins the session that the client names, if any: a client that only reloads the player names none.</summary>
    private void BeginSession()
    {
        if (request.Context.SessionId is { Length: > 0 } session)
        {
            request.Core.Clients.Play(request.Context.Client, request.PlayerId);
            if (session != Record.SessionId)
            {
                Record.SessionId = session;
                new Missions(request).Count(SerializationData.Balance.Impl.MissionTriggerType.LaunchGame);
                if (request.HasGame) CatchUp.RepairInterrupted(request);
            }
            else if (request.HasGame)
            {
                // The client has restarted after an error, which may have been that of its last report.
                new LocalRaces(request).FinishInterrupted();
                new Missions(request).CountMissing();
            }
        }
        // From the session id, the player's other clients learn that they were signed out.
        if (request.HasGame) request.Raise(new OrvaneStateUpdated(request.Game.OrvanePlayerState), envelope.CommandId, request.Context.SessionId);
    }
}
