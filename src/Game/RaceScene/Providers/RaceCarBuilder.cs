using QVX.Customizer;

namespace QVX.Race;

/// <summary>Builds the cars of the race scene.</summary>
public static class RaceCarBuilder
{
    /// <summary>
    /// A car with all that is seen and heard of it in a race, whose physics equals to the last bit what a race server
    /// builds from the same parameters.
    /// </summary>
    public static CarBuilder.CarData ClientCreateCar(RaceClient.CarParams carParams, CarLightsSetter? lightsSetter)
    {
        var builder = CarBuilder.NewCar(carParams.AssetName, physics: true, sound: true, rpm: true)
            .For(inRace: true, lightsSetter)
            .AddOptions(CarBuilder.AdditionalOptions.All);
        if (carParams.Customization is { } customization) builder.SetCustomizer(CarCustomizer.From(customization, carParams.AssetName));
        var car = builder.CustomPlate(carParams.PlateOwner).Create();
        RaceCarFactory.PrepareForRace(car.Vyro!.CommonCar, carParams.IsWetAsphalt, carParams.UpgradeParams);
        return car;
    }
}
