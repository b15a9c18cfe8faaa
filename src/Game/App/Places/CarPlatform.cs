using System.Numerics;
using QVX;
using QVX.Cloud.Shared.Data;
using QVX.Customizer;
using QVX.Presentation;
using QVX.Render;
using QVX.SerializationData.Balance.Impl;
using Vantra;
using Vyro.Common;
using Vyro.Internal;

namespace Q2X.Dealer;

/// <summary>
/// Shows one car, standing on its suspension. The next car is built in the background while the last one is still shown, and a
/// sweep of light hides the change, so that the floor is never empty.
/// </summary>
internal sealed partial class CarPlatform : Component, IBackgroundContent
{
    private const float MinTurn = .5f; // degrees per physics step

    private string? _carExternalId, _carObjectId;
    private Customize? _customizeData;
    private Vector3 _gravity;
    private float _gravityDuration;
    private Vector3 _restPose; // pitch, height and roll on its suspension

    /// <summary>Angle of the front wheels, as a share of full lock.</summary>
    [Authored] public float SteerAngle { get; init; }
    [Authored(Optional = true)] public CarLightsSetter? CarLightsSetter { get; init; }
    [Authored(Optional = true)] public CarUnderglowLightProbesApplier? CarLightsApplier { get; init; }

    /// <summary>Adjusted to each new car.</summary>
    [Authored(Optional = true)] public FreeLookAxisPresetSetter? View { get; init; }
    [Authored(Optional = true)] public LightSweep? Sweep { get; init; }
    [Authored] public Vector3 InitialGravity { get; init; }
    [Authored] public float ApplyGravityDurationSec { get; init; } = .1f;
    [Authored] public float RotationGravityMax { get; init; } = 5;
    [Authored] public Vector3 DefaultGravity { get; init; } = (Vector3)PhysicsConstants.Gravity;

    /// <summary>None while the platform is empty.</summary>
    public CarBuilder.CarData? CarData { get; private set; }

    /// <summary>Shows this car, or a new look of the one that stands there; null empties the platform.</summary>
    public void Set(CarState? carState)
    {
        var before = CarData;
        Customize? look = carState?.Customization;
        if (carState is not null && before is not null && before.AssetName == carState.Balance.AssetName && IsOutdated(carState) && HasSameWheels(look, _customizeData))
        {
            (_carExternalId, _carObjectId, _customizeData) = (carState.ExternalId, carState.ObjectId, look);
            before.Refresh(carState, CarLightsApplier);
            return;
        }
        Clear();
        // Stored before the car is built, so that a failed build is not repeated in every frame.
        (_carExternalId, _carObjectId, _customizeData) = (carState?.ExternalId, carState?.ObjectId, look);
        if (carState is null) return;
        try
        {
            Build(carState, isFirst: before is null);
        }
        catch (Exception e)
        {
            Log.Error(e);
            CarData?.Destroy();
            CarData = null;
        }
    }

    public void SetUnderglowColor(Color? color)
    {
        CarLightsApplier?.RestoreOriginalProbes();
        CarLightsApplier?.Apply(color, null);
    }

    public void TryResetGravity(float dt)
    {
        if (_gravityDuration <= 0) return;
        _gravityDuration -= dt;
        if (_gravityDuration <= 0) (_gravity, _gravityDuration) = (DefaultGravity, 0);
    }

    /// <summary>Lets the body lean while the platform turns.</summary>
    public void SimulateCentripetalAcceleration(float carAngleY, float platformAngleY)
    {
        var turn = Maths.Repeat(carAngleY - platformAngleY + 180, 360) - 180;
        if (MathF.Abs(turn) <= MinTurn) return;
        _gravity = new(MathF.Sign(turn) * MathF.Min(MathF.Abs(turn), RotationGravityMax), DefaultGravity.Y, 0);
        _gravityDuration = ApplyGravityDurationSec;
    }

    protected override void OnDisable() => Clear();

    protected override void FixedUpdate()
    {
        if (CarData?.Vyro is not { } vyro) return;
        var car = vyro.CommonCar;
        car.Simulation((FixMath.Fix64Vector3)_gravity, PhysicsConstants.FixedDeltaTime, PhysicsConstants.InvFixedDeltaTime);
        var matrix = car.GetMatrix();
        var angles = Rotation.ToEuler(Quaternion.Normalize(MathExt.QuaternionFromMatrix(matrix)));
        _restPose = new(angles.X, matrix.Translation.Y, angles.Z);

        var pose = Matrix4x4.CreateFromQuaternion(Rotation.Euler(angles.X, Transform.EulerAngles.Y, angles.Z));
        pose.Translation = Transform.Position with { Y = matrix.Translation.Y };
        car.SetMatrix(pose);
        TryResetGravity(PhysicsConstants.FloatFixedDeltaTime);
        SimulateCentripetalAcceleration(angles.Y, Transform.EulerAngles.Y);
    }

    /// <summary>The platform also turns between physics steps.</summary>
    protected override void LateUpdate()
    {
        if (CarData?.Root is not { } root) return;
        root.SetPose(Transform.Position with { Y = _restPose.Y }, Rotation.Euler(_restPose.X, Transform.EulerAngles.Y, _restPose.Z));
    }

    /// <summary>Other wheels need a new car, because its physics keeps the positions of the old ones.</summary>
    private static bool HasSameWheels(Customize? look, Customize? before) =>
        (look?.BodyKits.FrontWheels, look?.BodyKits.RearWheels) == (before?.BodyKits.FrontWheels, before?.BodyKits.RearWheels);

    private void Build(CarState carState, bool isFirst)
    {
        var customizer = CarCustomizer.From(carState);
        var car = CarData = CarBuilder.NewCar(carState.Balance.AssetName, physics: true, sound: false, rpm: false)
            .For(inRace: false, CarLightsSetter).SetCustomizer(customizer).Create();
        car.SetupToTransform(Transform, SteerAngle, prewarm: true, allowWheelRotation: false);
        (_gravity, _gravityDuration) = (InitialGravity, ApplyGravityDurationSec);
        SetUnderglowColor(customizer.UnderglowColor);
        FixedUpdate();
        LateUpdate();
        if (View is null) return;
        View.Body = car.Geometry!.Bounds.Transform(car.Geometry.Transform.LocalToWorld);
        if (isFirst) View.Mover?.InstantDesired();
    }

    private void Clear()
    {
        CarData?.Destroy();
        (CarData, _customizeData) = (null, null);
    }
}
