using QVX.Cloud.Shared.Data;
using QVX.Customizer;
using QVX.SerializationData.Balance.Impl;
using Vantra;

namespace QVX.Race;

/// <summary>In a race scene: takes over the race that was chosen before the scene was loaded.</summary>
internal sealed class RaceHandover : Component
{
    [Authored] public required DragRace DragRace { get; init; }

    protected override void OnWake()
    {
        var neighbours = RaceNeighbours.Current;
        if (neighbours.NextRace is not { } settings) return;
        var (exit, server) = (neighbours.NextExit, neighbours.NextServer);
        (neighbours.NextRace, neighbours.NextExit, neighbours.NextServer) = (null, null, null);
        if (server is not null) DragRace.StartRemoteRace(server, settings);
        else DragRace.SetupSettings((exit as LaunchedRace)?.RaceId, settings);
        if (exit is not null)
        {
            DragRace.Exit = exit;
            if (CampaignRival.Of(settings.CampaignRace) is { } rival) DragRace.OpponentCustomization = Paint(settings.OpponentCar, rival.Name);
            return;
        }
        // The rival comes as he stood beside the player before the race, unless nobody could tell the two apart.
        if (settings.OwnerCar != settings.OpponentCar) DragRace.OpponentCustomization = Customize.CreateDefault();
    }

    /// <summary>Who is met again comes in the car that he had.</summary>
    private static Customize Paint(string? car, string driver)
    {
        var look = CarCustomizer.CreateRandom(car, GameContent.Balance?.Rims ?? [], new Chance(driver.Aggregate(0, static (seed, letter) => unchecked(seed * 31 + letter))));
        if (look.PaintMaterial == PaintFinishType.PIXEL) look.PaintMaterial = PaintFinishType.GLOSS; // a new player would take it for a fault
        return look;
    }
}
