using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;
using Vantra;

namespace QVX.UI;

public sealed class TestDriveSettingsPopupPresenter : Presenter<TestDriveSettingsPopupModel>
{
    private static TestDriveSettingsState? Stored => Services.User.GameContext?.PlayerState.TestDriveSettings;

    /// <summary>Once: later openings show what the player left.</summary>
    public void Setup()
    {
        if (Stored is { } stored) (Model.Distance, Model.HasBurnout, Model.RaceSurface, Model.IsManualStart) = (stored.Distance, stored.HasBurnout, stored.RaceSurface, stored.IsManualStart);
    }

    public override Task UpdateModel() => Task.CompletedTask;

    public bool IsSettingsChanged() =>
        Stored is { } stored && (Model.Distance, Model.HasBurnout, Model.RaceSurface, Model.IsManualStart) != (stored.Distance, stored.HasBurnout, stored.RaceSurface, stored.IsManualStart);

    public void StartRace() => Start().Forget();
    public void ClosePopup() => TestDriveSettingsPopup.Close().Forget();

    private async Task Start()
    {
        // Figures of another kind of run are no measure for this one.
        if (IsSettingsChanged()) Services.User.CurrentCar?.State.RaceStatsState.Clear();
        Services.User.Execute(new TestDriveSettingsState.TestDriveSettingsChangedCommand(Model.Distance, Model.HasBurnout, Model.RaceSurface, Model.IsManualStart)).Forget();
        var mode = Array.Find(Services.User.Game.GameBalance.RaceModes, mode => mode.Mode == RaceMode.Tuning)!;
        await Services.Races.RunTestingRace(mode, Model.HasBurnout, Model.Distance, Model.RaceSurface, Model.IsManualStart);
    }
}
