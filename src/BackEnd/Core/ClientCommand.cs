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
/// A command that a player's client sends. The client has executed it already; what is refused here, it takes back by loading
/// its state anew.
/// </summary>
internal sealed class ClientCommand(PlayerRequest request, AggregateCommandEnvelop envelope)
{
    private const int KeptIds = 64;

    /// <summary>They are stored, so nobody may make them long.</summary>
    public const int MaxIdLength = 64;

    private PlayerRecord Record => request.Record;

    public CommandExecutionResult Execute()
    {
        if (envelope.Command is not { } command) return Refuse("The envelope is empty.");
        if (envelope.CommandId is null or { Length: 0 or > MaxIdLength }) return Refuse($"An id has 1 to {MaxIdLength} characters.");
        // It was sent again. A purchase asks for its verdict, which was lost then; here it gives nothing, so that it can be judged twice.
        if (command is not PurchaseProductCommand && Record.CommandIds.Contains(envelope.CommandId)) return CommandExecutionResult.Success();
        if (FindObstacle(command) is { } obstacle) return Refuse(obstacle);
        if (command is Command own) own.GameTime = default; // players go by the clock of the back end

        try
        {
            if (!TryExecuteHere(command)) request.Raise(Check(command), envelope.CommandId, request.Context.SessionId);
        }
        catch (RefusedException refusal)
        {
            return Refuse(refusal.Message); // without the way that it took here
        }

        if (command is FinishCampaignRaceCommand) Record.SettledRace = Record.SettledRace! with { IsFinished = true };
        Record.CommandIds.Add(envelope.CommandId);
        if (Record.CommandIds.Count > KeptIds) Record.CommandIds.RemoveAt(0);
        request.Save();
        return CommandExecutionResult.Success();
    }

    private static CommandExecutionResult Refuse(string reason) => CommandExecutionResult.Failure(new RefusedException(reason));

    private string? FindObstacle(IAggregateCommand command)
    {
        if (!ClientCommands.IsAccepted(command) && !(command is AdminCommand && request.Core.Setup.AllowsAdminCommands))
            return $"{command.GetType().Name} is no command for a client.";
        if (command is RevalidateOrvaneStateCommand || Record.SessionId is null || request.Context.SessionId is null || Record.SessionId == request.Context.SessionId)
            return null;
        return "The player has signed in elsewhere.";
    }

    /// <summary>The first step of the rules: it changes nothing.</summary>
    private IAggregateEvent<GameAggregate> Check(IAggregateCommand command)
    {
        if (command is not IAggregateCommand<GameAggregate> own) throw new RefusedException($"{command.GetType().Name} is not for a player's game.");
        _ = request.Game;
        Require(command);
        try
        {
            return request.Aggregate.Execute(own).GetAwaiter().GetResult() ?? throw new RefusedException($"Nobody executes {command.GetType().Name}.");
        }
        catch (TargetInvocationException e)
        {
            // What it says is for this machine: an error may name its files.
            Log.Warning($"{command.GetType().Name} is refused: {e.InnerException}");
            throw new RefusedException($"The rules refuse {command.GetType().Name}.");
        }
    }

    /// <summary>What the rules cannot know.</summary>
    private void Require(IAggregateCommand command)
    {
        switch (command)
        {
            case FinishCampaignRaceCommand finish:
                if (Record.SettledRace is not { Campaign: { } place, IsFinished: false } race || race.IsWon != finish.Win || place != request.Game.PlayerState.CampaignProgress.CurrentRace)
                    throw new RefusedException("No such race was settled last.");
                break;
            case UpdateMissionProgressCommand update when !new Missions(request).IsPossible(update):
                throw new RefusedException("The player has not done so much for the mission.");
            case IncrementLimitedPurchaseCommand purchase when !new LimitedPurchases(request).IsMissing(purchase.LimitedPurchaseKey):
                throw new RefusedException("No such purchase is waiting to be counted.");
            case SetRaceServerRegionCommand region when region.RaceServerRegion is null || !BackEndCore.RaceServerRegions.Contains(region.RaceServerRegion):
                throw new RefusedException($"Races cannot be run in {region.RaceServerRegion}.");
        }
    }

    /// <summary>Commands that the back end alone knows how to execute.</summary>
    private bool TryExecuteHere(IAggregateCommand command)
    {
        switch (command)
        {
            case InitializeGameContextCommand:
                if (request.HasGame) throw new RefusedException("The player has a game already.");
                NewGame.Begin(request);
                return true;
            case UpdateVersionCommand update:
                UpdateVersion(update.Version);
                return true;
            case RevalidateOrvaneStateCommand:
                BeginSession();
                return true;
            case PurchaseProductCommand purchase:
                // There is no store; but the client waits for an answer.
                _ = request.Game;
                request.Raise(new PurchaseCompletedEvent(false, false, purchase.PurchaseId, purchase), envelope.CommandId, request.Context.SessionId);
                return true;
            case PvpMakeStakeCommand stake:
                request.Core.Duels.Stake(request, envelope, stake);
                return true;
            case AdminGrantOrvaneItemCommand grant:
                if (!request.Balance.ExistCar(grant.ExternalId)) throw new RefusedException($"There is no car {grant.ExternalId}.");
                request.Game.AddCar(Dice.NewId(), 0, new CarState(grant.ExternalId, false, ""));
                request.TellToReload();
                return true;
            default:
                return false;
        }
    }

    private void UpdateVersion(string? text)
    {
        if (!Version.TryParse(text, out var version)) throw new RefusedException($"{text} is no version.");
        // With a later one he would be sent away by every game that this back end is for.
        if (version > request.Core.AppVersion) throw new RefusedException($"Version {version} is not out yet.");
        if (Version.TryParse(request.Game.PlayerState.Version, out var present) && version < present)
            throw new RefusedException($"The player has played version {present} already.");
        request.Raise(new VersionUpdated(text), envelope.CommandId, request.Context.SessionId);
    }

    private void BeginSession()
    {
        request.Core.Clients.Play(request.Context.Client, request.PlayerId);
        if (request.Context.SessionId is { Length: > 0 } session && session != Record.SessionId)
        {
            Record.SessionId = session;
            new Missions(request).Count(SerializationData.Balance.Impl.MissionTriggerType.LaunchGame);
            if (request.HasGame) CatchUp.Mend(request);
        }
        // By its session other windows of the player learn that they are no longer his.
        if (request.HasGame) request.Raise(new OrvaneStateUpdated(request.Game.OrvanePlayerState), envelope.CommandId, request.Context.SessionId);
    }
}
