using Type = Vyro.CarBehaviourBurnoutPresetType;

namespace Vyro;

/// <summary>How wild a burnout looks: a stock car of the lowest class leans and sways a little, the strongest car with all upgrades most.</summary>
public static class BurnoutPresets
{
    /// <summary>The weakest and the strongest of each class.</summary>
    public static IReadOnlyList<CarBehaviourBurnoutPreset> All { get; } =
    [
        //             tilt  strafe     speed shake  smoke
        Make(Type.DMin, 1.2f, .6f, 3.0f, 4.0f, .006f, .75f), Make(Type.DMax, 1.7f, .8f, 4.2f, 4.6f, .009f, .90f),
        Make(Type.CMin, 1.4f, .7f, 3.5f, 4.3f, .007f, .80f), Make(Type.CMax, 1.9f, .9f, 4.7f, 4.9f, .010f, .95f),
        Make(Type.BMin, 1.6f, .8f, 4.0f, 4.6f, .008f, .85f), Make(Type.BMax, 2.1f, 1.0f, 5.2f, 5.2f, .011f, 1.00f),
        Make(Type.B1Min, 1.7f, .9f, 4.3f, 4.8f, .009f, .90f), Make(Type.B1Max, 2.2f, 1.1f, 5.5f, 5.4f, .012f, 1.05f),
        Make(Type.AMin, 1.8f, 1.0f, 4.5f, 5.0f, .009f, .95f), Make(Type.AMax, 2.4f, 1.2f, 5.8f, 5.6f, .013f, 1.10f),
        Make(Type.A1Min, 1.9f, 1.0f, 4.8f, 5.1f, .010f, .95f), Make(Type.A1Max, 2.6f, 1.3f, 6.1f, 5.8f, .013f, 1.10f),
        Make(Type.SMin, 2.0f, 1.1f, 5.0f, 5.3f, .010f, 1.00f), Make(Type.SMax, 2.8f, 1.4f, 6.5f, 6.0f, .014f, 1.15f),
        Make(Type.S1Min, 2.2f, 1.2f, 5.3f, 5.5f, .011f, 1.05f), Make(Type.S1Max, 3.0f, 1.5f, 7.0f, 6.3f, .015f, 1.20f),
    ];

    /// <param name="carClass">Name of the class, like "D" or "S1". A class without presets gets the default one.</param>
    public static CarBehaviourBurnoutMinMaxPreset Of(string? carClass) => new()
    {
        Min = All.FirstOrDefault(preset => preset.Type.ToString() == carClass + "Min") ?? new(),
        Max = All.FirstOrDefault(preset => preset.Type.ToString() == carClass + "Max") ?? new(),
    };

    private static CarBehaviourBurnoutPreset Make(Type type, float tilt, float minStrafe, float maxStrafe, float speed, float shake, float smoke) => new()
    {
        Type = type, MaxBurnoutTiltAngle = tilt, MinBurnoutStrafeAngle = minStrafe, MaxBurnoutStrafeAngle = maxStrafe,
        BurnoutStrafeSpeed = speed, BurnoutShakeForce = shake, BurnoutSmokeDensity = smoke,
    };
}
