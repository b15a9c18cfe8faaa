using System.Numerics;
using Plugins.Vyro.Common.Models;
using Vantra;
using Vyro.Internal;

namespace Vyro;

/// <summary>
/// Connects an object to its simulated car: forwards the controls, reads the instruments, and moves the four visible wheels every frame
/// to where the physics has them.
/// </summary>
public class Car : Component, QVX.Render.IPostProcessorCar
{
    public const int MaxNumberOfGears = 25;
    public const int MaxNumberOfTorqueCurveSamples = 32;
    public const int MaxNumberOfClutchCurveSamples = 32;

    /// <summary>Degrees per metre by which wheels turn in slow motion; at their real speed they would seem not to turn.</summary>
    public const float WheelsAngularVelocityCoef = 175;

    private const float SlowMotion = .9f;

    private readonly Transform?[] _wheels = new Transform?[CommonCar.MaxNumberOfWheels];
    private CommonCar? _commonCar;
    private SteerAssistant? _steerAssistant;
    private int _backfires;

    /// <summary>The car's own copy; changed through <see cref="SetCarDesc"/>.</summary>
    [Authored]
    public CarDesc Description
    {
        get;
        init => field.CopyFrom(value);
    } = new();

    /// <summary>Whether the car joins the simulator while it is enabled. False for cars that their owner simulates.</summary>
    [Authored] public bool AutoSimulation { get; set; } = true;

    [Authored] public Vector3 FrontWheelTracePoint { get; set; }

    public CommonCar CommonCar
    {
        get
        {
            Initialize();
            return _commonCar!;
        }
    }

    public bool AllowWheelRotation { get; set; } = true;

    /// <summary>If set, the visible wheels turn at this speed in m/s instead of that of the physics.</summary>
    public Vector3? FakeVelocity { get; set; }

    private Internal.Car PhysCar => CommonCar.PhysCar;

    /// <summary>Reads the pedal in effect in this step, writes that of the next one.</summary>
    public double Accelerate
    {
        get => (double)PhysCar.Engine.Accelerator.PedalInput;
        set => PhysCar.Engine.Accelerator.Input((float)value);
    }

    public float Brake { get => PhysCar.brake; set => PhysCar.brake = value; }
    public float Handbrake { get => PhysCar.handBrake; set => PhysCar.handBrake = value; }
    public float Clutch { get => PhysCar.clutch; set => PhysCar.clutch = value; }
    public bool AutoClutch { get => PhysCar.autoClutch; set => PhysCar.autoClutch = value; }

    /// <summary>-1 reverse, 0 neutral.</summary>
    public int Gear { get => PhysCar.gear; set => PhysCar.gear = value; }
    public float Rpm { get => PhysCar.currentRPM; set => PhysCar.currentRPM = value; }
    public bool Ignition { get => PhysCar.ignition; set => PhysCar.ignition = value; }
    public float Starter { set => PhysCar.starter = value; }

    public float StandingStartRpmDown { get => PhysCar.standingStartRPMDown; set => CommonCar.StandingStartRpmDown = value; }
    public float StandingStartRpmUp { get => CommonCar.StandingStartRpmUp; set => CommonCar.StandingStartRpmUp = value; }

    public bool UseTc
    {
        get => PhysCar.useTC;
        set => PhysCar.useTC = CommonCar.CarDesc.engine.useTC = value;
    }

    public GearType GearType => PhysCar.gearType;
    public float EngineRevLimiter => CommonCar.EngineRevLimiter;
    public float EngineIdleRpm => CommonCar.EngineIdleRpm;
    public int NumGears => CommonCar.NumGears;
    public float Load => CommonCar.Load;
    public bool IsShifting => CommonCar.IsShifting;
    public bool IsEngineWorks => CommonCar.IsEngineWorks;
    public bool EngineTurboCharged => PhysCar.Engine.Turbo.IsActive;
    public bool HasNitro => PhysCar.Engine.Nitro.Exists;
    public bool IsNitroActive => PhysCar.Engine.Nitro.IsActive;
    public float NitroProgress => PhysCar.Engine.Nitro.Process;

    /// <summary>Whether the exhaust has backfired since the last frame. There may be several steps between two frames, or none.</summary>
    public bool IsExhaustShooting { get; private set; }

    public Vector3 Velocity => PhysCar.GetRigidBody().velocity;
    public float SpeedKmh => Velocity.Length() * 3.6f;
    public float SpeedMph => Velocity.Length() * 2.237f;

    /// <summary>Pose of the simulated body after its last step; the object may lag behind.</summary>
    public Vector3 Position => CommonCar.Position;

    public Quaternion Rotation
    {
        get
        {
            var body = PhysCar.GetRigidBody().matrix;
            return Vantra.Rotation.Look(new(body.M31, body.M32, body.M33), new(body.M21, body.M22, body.M23));
        }
    }

    public void GearUp() => CommonCar.GearUp();
    public void GearDown() => CommonCar.GearDown();
    public IWheel GetWheel(WheelIndex index) => CommonCar.GetWheel((int)index);
    public void SetNitro(float torque, float durationSeconds, int count) => PhysCar.Engine.Nitro.Set(torque, durationSeconds, count);
    public void SetRayTracer(IRayTracer rayTracer) => CommonCar.RayTracer = rayTracer;
    public void SetSurfaceMaterial(float friction, float roll) => CommonCar.SetSurfaceMaterial(friction, roll);
    public void ApplyCarDesc() => CommonCar.ApplyCarDesc();
    public void SetAlignPlane(Plane plane, bool usePlane) => PhysCar.SetAlignPlane(plane, usePlane);

    public void GetDynoGraphAtRpm(float rpm, out float torque, out float hp, out float whp) =>
        PhysCar.GetDynoGraphAtRPM(rpm, out torque, out hp, out whp);

    /// <param name="max">Always 0; the largest pressure is found in the car's description.</param>
    public void GetEngineTurboParams(out float max, out float current, out float blowOff)
    {
        max = 0;
        PhysCar.Engine.Turbo.Get(out current, out blowOff);
    }

    /// <summary>Creates the simulated car on the first call. The builder may call it before the object wakes.</summary>
    public void Initialize()
    {
        if (_commonCar is not null) return;
        _commonCar = new(new CarDesc(), [], Transform.LocalToWorld);
        _steerAssistant = new(_commonCar.PhysCar);
        AllowWheelRotation = true;
        for (var i = 0; i < _wheels.Length; i++) SetWheel((WheelIndex)i, _wheels[i]);
        SetRigidbody();
    }

    /// <summary>Lets the car settle on its springs, and moves the object there.</summary>
    public void PrewarmPhysics(int numFrames)
    {
        CommonCar.PrewarmPhysics(numFrames);
        Transform.SetPose(Position, Rotation);
    }

    public CarDesc GetCarDesc()
    {
        var copy = new CarDesc();
        copy.CopyFrom(Description);
        return copy;
    }

    public void SetCarDesc(CarDesc desc)
    {
        Description.CopyFrom(desc);
        CommonCar.CarDesc.CopyFrom(desc);
        SetRigidbody();
        CommonCar.ApplyCarDesc();
    }

    public void SetBurnoutRatioDesc(float inertia, float brakeTorque)
    {
        foreach (var engine in (ReadOnlySpan<CarDesc.Engine>)[Description.engine, CommonCar.CarDesc.engine])
        {
            engine.inertiaRatio = inertia;
            engine.brakeTorqueRatio = brakeTorque;
        }
        PhysCar.Engine.Set(CommonCar.CarDesc.engine);
    }

    public void SetFinalDrive(float finalDrive, float firstGearRatio)
    {
        PhysCar.finaldrive = finalDrive;
        PhysCar.SetGearRatio(1, firstGearRatio);
        Description.gearBox.finalDrive = finalDrive;
        Description.gearBox.gears[0] = firstGearRatio;
    }

    /// <summary>Moves the simulated body to the object's pose, at rest.</summary>
    public void SetRigidbody() => CommonCar.SetRigidbody(Transform.LocalToWorld);

    /// <summary>Returns the steering angle as a share of full lock.</summary>
    public float GetSteer() => Maths.ToDegrees(PhysCar.steerAngle) / CommonCar.CarDesc.frontSuspension.frontLock;

    public void SetSteer(float steer, bool useAssistant)
    {
        Initialize();
        if (useAssistant) _steerAssistant!.Steer(steer, GameTime.Delta);
        else _steerAssistant!.SteerAbsoluteParam(steer);
    }

    public void SetSteerAndUpdateWheelsAngle(float steer)
    {
        SetSteer(steer, useAssistant: false);
        UpdateWheels();
    }

    /// <summary>Assigns a visible wheel. A wheel without one takes no part in the simulation.</summary>
    public void SetWheel(WheelIndex index, Transform? wheel)
    {
        ref var place = ref _wheels[(int)index];
        if (place.Exists() && AccessorOf(place) is { } old) old.Car = null;
        var physics = GetWheel(index);
        physics.enabled = false;
        if (wheel is null) return;

        place = wheel;
        CommonCar.SetWheel((int)index, PlaceInCar(wheel));
        physics.leftHanded = Vector3.Dot(wheel.Right, Transform.Right) <= 0;
        if (AccessorOf(wheel) is not { } accessor) return;
        accessor.Car = this;
        accessor.WheelIndex = index;
    }

    public Transform? GetWheelTransform(WheelIndex index) =>
        (int)index is >= 0 and < CommonCar.MaxNumberOfWheels ? _wheels[(int)index] : null;

    public void UpdateWheels()
    {
        PhysCar.UpdateWheels(Transform.LocalToWorld);
        for (var i = 0; i < _wheels.Length; i++)
            if (_wheels[i] is { } place && place.Exists()) UpdateWheelTransform(GetWheel((WheelIndex)i), place);
    }

    protected override void OnWake() => Initialize();

    protected override void OnEnable()
    {
        if (AutoSimulation) CommonCar.AddToVyroSimulator();
    }

    protected override void OnDisable()
    {
        if (AutoSimulation) CommonCar.RemoveFromVyroSimulator();
    }

    protected override void Update()
    {
        var backfires = PhysCar.Engine.Turbo.Backfires;
        (IsExhaustShooting, _backfires) = (backfires != _backfires, backfires);
        UpdateWheels();
    }

    private void UpdateWheelTransform(IWheel wheel, Transform place)
    {
        if (!wheel.enabled) return;
        wheel.GetRotationAndPosition(out var rotation, out var position);
        place.Position = position;
        if (!AllowWheelRotation) return;
        if (FakeVelocity is { } fake) Roll(place, fake.Length());
        else if (GameTime.Scale < SlowMotion) Roll(place, Velocity.Length());
        else place.Rotation = Quaternion.Normalize(rotation);
    }

    /// <summary>
    /// Turns a wheel according to the distance covered. Wheels on the left side are turned by 180 degrees, and roll the other way around
    /// their own axle.
    /// </summary>
    private void Roll(Transform wheel, float speed)
    {
        var degrees = speed * WheelsAngularVelocityCoef * GameTime.Delta;
        var (axle, right) = (Vector3.Transform(Vector3.UnitX, wheel.Rotation), Vector3.Transform(Vector3.UnitX, Transform.Rotation));
        wheel.TurnLocal(Vector3.UnitX, Vector3.Dot(axle, right) < 0 ? -degrees : degrees);
    }

    /// <summary>
    /// Returns a wheel's position in the car's space, which is its local one: all parents between wheel and model have an identity pose.
    /// </summary>
    private static Vector3 PlaceInCar(Transform wheel) => wheel.LocalPosition;

    private static WheelAccessor? AccessorOf(Transform wheel) => wheel.Object.GetBelow<WheelAccessor>(includeInactive: true);
}

/// <summary>The car component that the game puts on every car.</summary>
public sealed class VYROCar : Car, QVX.Render.IPostProcessorCar;
