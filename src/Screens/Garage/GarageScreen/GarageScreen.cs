using QVX.Cloud.Shared.Data;
using Vantra;

namespace QVX.UI;

/// <summary>The car that the player drives, and all work that can be done on it.</summary>
public sealed class GarageScreen : ScreenPresenter<GarageScreen, GarageScreenModel, GarageScreenView, GarageScreenPresenter>, IShownCar
{
    public CarState? ShownCar => Services.User.CurrentCar?.State;

    protected override Task AsyncActivate() => RepaintAsyncTask();

    [Address("Screens/GarageScreen")]
    private static SceneObject Template() => new GarageScreen { Options = { AdditiveScene = SceneLoader.WorkshopSceneName } }.Build(new GarageScreenView());
}

public sealed class GarageScreenModel
{
    /// <summary>Null for who has none yet: all that is left then is the way to the dealer.</summary>
    public CarStateObject? CurrentCar { get; set; }
    public bool HasAnyAvailableUpgradesForPurchase { get; set; }
}

/// <summary>Turns the camera back to the whole car whenever the screen is shown.</summary>
public sealed class GarageFreeLookAxisValuesSetter : FreeLookAxisValuesSetter
{
    protected override void OnEnable()
    {
        base.OnEnable();
        Activate("None");
    }
}
