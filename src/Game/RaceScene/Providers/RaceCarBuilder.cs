using QVX.Customizer;

namespace QVX.Race;

/// <summary>Builds the cars of the race scene.</summary>
public static class RaceCarBuilder
{
    /// <summary>
    /// Builds a car with all that is seen and heard of it in a race. Its physics is bit-identical to that of a race server with the same
    /// parameters.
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
