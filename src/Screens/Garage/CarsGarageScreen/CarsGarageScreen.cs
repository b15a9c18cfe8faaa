using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;
using Vantra;

namespace QVX.UI;

/// <summary>All cars of the player, one of them large. He sits down in it by a press.</summary>
public sealed class CarsGarageScreen : ScreenPresenter<CarsGarageScreen, CarsGarageScreenModel, CarsGarageScreenView, CarsGarageScreenPresenter>, IShownCar
{
    private CarClassBalance? _wanted;

    public CarState? ShownCar => Presenter.Model.CurrentCar?.State;

    /// <param name="additiveScene">The place behind it: the player's garage, or that of his club.</param>
    /// <param name="wanted">What a race asks for: he looks first at a car of that class.</param>
    public static Task OpenWithScene(string additiveScene, CarClassBalance? wanted = null)
    {
        Screen._wanted = wanted;
        Screen.Options.AdditiveScene = Screen.Get<GarageFreeLookAxisValuesSetter>()!.FreeLookObjectName = additiveScene;
        return Open();
    }

    protected override async Task AsyncActivate()
    {
        Presenter.LoadCars(_wanted);
        _wanted = null;
        await RepaintAsyncTask();
    }

    [Address("Screens/CarsGarageScreen")]
    private static SceneObject Template() => new CarsGarageScreen { Options = { AdditiveScene = SceneLoader.WorkshopSceneName } }.Build(new CarsGarageScreenView());
}

public sealed class CarsGarageScreenModel
{
    public List<CarStateObject> Cars { get; set; } = [];

    /// <summary>The one that is looked at; the player still drives his own.</summary>
    public CarStateObject? CurrentCar { get; set; }
    public bool AvailableSelectCar { get; set; }
    public bool AvailableBuyMoreCar { get; set; }

    /// <summary>The list begins at its start again.</summary>
    public bool ResetScroll { get; set; }
}
