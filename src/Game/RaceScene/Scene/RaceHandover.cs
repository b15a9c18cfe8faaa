using QVX.Cloud.Shared.Data;
using Vantra;

namespace QVX.Race;

/// <summary>In a race scene: takes over the race that was chosen before the scene was loaded.</summary>
internal sealed class RaceHandover : Component
{
    [Authored] public required DragRace DragRace { get; init; }

    protected override void OnWake()
    {
        var dependencies = RaceDependencies.Current;
        if (dependencies.NextRace is not { } settings) return;
        var (exit, server) = (dependencies.NextExit, dependencies.NextServer);
        (dependencies.NextRace, dependencies.NextExit, dependencies.NextServer) = (null, null, null);
        if (server is not null) DragRace.StartRemoteRace(server, settings);
        else DragRace.SetupSettings((exit as LaunchedRace)?.RaceId, settings);
        if (exit is not null)
        {
            DragRace.Exit = exit;
            if (CampaignRival.Of(settings.CampaignRace) is { } rival) DragRace.OpponentCustomization = rival.GetCarLook(settings.OpponentCar);
            return;
        }
        // The rival's car looks as it did beside the player before the race, unless the two could not be told apart.
        if (settings.OwnerCar != settings.OpponentCar) DragRace.OpponentCustomization = Customize.CreateDefault();
    }
}
