using QVX.Customizer;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using Vantra;
using Vyro;

namespace QVX;

/// <summary>Blends a car's weakest burnout with its strongest by what upgrades have added to its engine.</summary>
public sealed class BurnoutPowerInterpolator
{
    private CarBehaviourBurnoutMinMaxPreset _preset = null!;

    /// <summary>0 is the stock car, 1 one with all upgrades.</summary>
    public float Multiplier { get; set; }

    public float MaxBurnoutTiltAngle => Blend(preset => preset.MaxBurnoutTiltAngle);
    public float MaxBurnoutStrafeAngle => Blend(preset => preset.MaxBurnoutStrafeAngle);
    public float MinBurnoutStrafeAngle => Blend(preset => preset.MinBurnoutStrafeAngle);
    public float BurnoutStrafeSpeed => Blend(preset => preset.BurnoutStrafeSpeed);
    public float BurnoutShakeForce => Blend(preset => preset.BurnoutShakeForce);
    public float BurnoutShakeFrequency => Blend(preset => preset.BurnoutShakeFrequency);
    public float BurnoutSmokeDensity => Blend(preset => preset.BurnoutSmokeDensity);
    public float TapInertiaRatio => Blend(preset => preset.TapInertiaRatio);
    public float TapBreakTorque => Blend(preset => preset.TapBreakTorque);

    public void Initialize(CarBuilder.CarData carData, CarBehaviourBurnoutMinMaxPreset? carBehaviourBurnoutMinMaxPreset)
    {
        var record = GameContent.Balance?.Cars.FirstOrDefault(car => car.AssetName == carData.AssetName);
        _preset = carBehaviourBurnoutMinMaxPreset ?? BurnoutPresets.Of(record?.CarClass.Name);
        var stock = FirstTorque(CarBuilder.LoadPhysics(carData.AssetName).Description);
        var gained = FirstTorque(carData.Vyro!.CommonCar.CarDesc) - stock;
        var range = record?.Upgrades
            .Where(upgrade => upgrade.Base.Type == UpgradeType.Engine).Sum(upgrade => upgrade.Value) ?? 2 * stock;
        Multiplier = range == 0 ? 0 : MathF.Min(1, gained / range);

        static float FirstTorque(CarDesc desc) => desc.engine.torqueCurveSamples[0].torque;
    }

    public float GetInterpolatedValue(float min, float max) => min + (max - min) * Multiplier;
    public float TiltCurve(float d) => GetInterpolatedValue(_preset.Min.TiltCurve.Evaluate(d), _preset.Max.TiltCurve.Evaluate(d));
    public float StrafeCurve(float d) => GetInterpolatedValue(_preset.Min.StrafeCurve.Evaluate(d), _preset.Max.StrafeCurve.Evaluate(d));

    private float Blend(Func<CarBehaviourBurnoutPreset, float> value) => GetInterpolatedValue(value(_preset.Min), value(_preset.Max));
}
