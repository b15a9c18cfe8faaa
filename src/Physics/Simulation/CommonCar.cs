using System.Numerics;
using FixMath;
using Vyro;
using Vyro.Internal;

namespace Plugins.Vyro.Common.Models;

/// <summary>
/// A car as the race, the garage and the bots use it: built from a description, driven through controls, stepped by
/// <see cref="Simulation"/>. Equal inputs give equal states to the last bit.
/// </summary>
public sealed partial class CommonCar
{
    public const int MaxNumberOfWheels = Car.MAX_WHEELS;
    private const int IntegrationSteps = 7;

    private readonly Car _car = new();
    private readonly CarDesc _carDesc = new();

    private bool _isInSimulator;
    private BaseRoadMaterial? _surfaceMaterial;
    private BaseRoadMaterial? _cacheSurfaceMaterial;

    /// <param name="carDesc">Copied.</param>
    /// <param name="wheelsPos">
    /// Mounts of the wheels in the order of <see cref="WheelIndex"/>, or none to place them later with
    /// <see cref="SetWheel"/>.
    /// </param>
    /// <param name="bodyLocalMatrix">The pose to start in.</param>
    public CommonCar(CarDesc carDesc, Vector3[] wheelsPos, Matrix4x4 bodyLocalMatrix)
    {
        _car.integrationSteps = IntegrationSteps;
        _car.SetFront((int)WheelIndex.FrontLeft, (int)WheelIndex.FrontRight);
        _car.SetRear((int)WheelIndex.RearLeft, (int)WheelIndex.RearRight);
        SetCarDesc(carDesc);
        if (wheelsPos.Length == MaxNumberOfWheels)
        {
            for (int i = 0; i < MaxNumberOfWheels; i++)
                SetWheel(i, wheelsPos[i]);
        }
        SetRigidbody(bodyLocalMatrix);
        _car.positionIntegration = true;
        _car.UpdateWheels(bodyLocalMatrix);
    }

    public Car PhysCar => _car;

    /// <summary>The car's own description. After changing it in place, call <see cref="ApplyCarDesc"/>.</summary>
    public CarDesc CarDesc => _carDesc;

    /// <summary>The body's origin after the last step.</summary>
    public Vector3 Position { get; set; }

    /// <summary>The position of the front left wheel's mount before the last step. This is the point that crosses the finish line.</summary>
    public Vector3 PositionByFrontWheel { get; set; }

    public IRayTracer RayTracer { get; set; } = new FastRayTracer();

    /// <summary>Stored for code that calculates with the car; the car itself does not use them.</summary>
    public CarDesc.TorqueCurveSample[] TorqueCurveSamples { get; set; } = [];

    // Set by the race, never cleared or read by the car.
    public bool IsStarted { get; set; }
    public bool IsFalseStart { get; set; }

    /// <summary>The accelerator pedal from 0 to 1, applied from the next step on. A shift overrides it.</summary>
    public float Accelerate { set => _car.Engine.Accelerator.Input(value); }

    /// <summary>The clutch, from 0 (engaged) to 1 (disengaged).</summary>
    public float Clutch { set => _car.clutch = value; }

    public bool AutoClutch { set => _car.autoClutch = value; }

    public float Rpm
    {
        get => _car.currentRPM;
        set => _car.currentRPM = value;
    }

    // Engine speeds between which the clutch slips at the start. The description stores them too, so that applying it again keeps them.
    public float StandingStartRpmDown
    {
        set => _car.standingStartRPMDown = _carDesc.gearBox.standingStartRPMDown = value;
    }

    public float StandingStartRpmUp
    {
        get => _car.standingStartRPMUp;
        set => _car.standingStartRPMUp = _carDesc.gearBox.standingStartRPMUp = value;
    }

    public float EngineRevLimiter => (float)_car.Engine.RevLimiterRpm;
    public float EngineIdleRpm => (float)_car.Engine.IdleRpm;
    public bool IsEngineWorks => _car.isEngineWorks;
    public bool IsShifting => _car.isShifting;
    public float Load => _car.load;
    public int NumGears => _car.numGears;

    public void StartCar() => IsStarted = true;

    public void FalseStarted() => IsFalseStart = true;

    public void GearUp() => _car.GearUp();

    public void GearDown() => _car.GearDown();

    /// <summary>Returns false if a use is already running or none is left.</summary>
    public bool ActivateNitro() => _car.Engine.Nitro.Activate();

    /// <summary>Adds the grip earned in a burnout to all tyres.</summary>
    public void ApplyBurnout(Fix64 value)
    {
        for (int i = 0; i < MaxNumberOfWheels; i++)
            GetWheel(i).AddFrictionMultiplier(value);
    }

    public IWheel GetWheel(int i) => _car.m_wheels[i];

    public void SetWheel(int wheelIndex, Vector3 topPos) => GetWheel(wheelIndex).Activate(topPos);

    public void SetMatrix(Matrix4x4 m)
    {
        _car.GetRigidBody().SetMatrix(m);
        Position = m.Translation;
    }

    public Matrix4x4 GetMatrix() => _car.GetRigidBody().matrix;

    /// <summary>Gives the body the description's mass and places it at rest in the given pose. A changed mass takes effect only here.</summary>
    public void SetRigidbody(Matrix4x4 bodyLocalMatrix)
    {
        var mass = (Fix64)_carDesc.weight.mass;
        _car.SetRigidBody(new RigidBodyDesc
        {
            mass = mass,
            inertia = _car.CalcInertia(mass, ((Fix64Bounds)_carDesc.weight.bounds).Size),
            localToWorldMatrix = (Fix64Matrix4x4)bodyLocalMatrix,
            localCenterMass = _car.CalcCenterMassLocalSpace(_carDesc),
        });
        PostSimulation();
    }

    /// <summary>Sets one surface for all wheels, which replaces those found by the ray tracer.</summary>
    public void SetSurfaceMaterial(float friction, float roll) =>
        _surfaceMaterial = new DefaultMaterial { friction = friction, rollFriction = roll };

    public void SetBurnoutMaterial()
    {
        _cacheSurfaceMaterial = _surfaceMaterial;
        _surfaceMaterial = new BurnoutMaterial();
    }

    public void RestoreSurfaceMaterial()
    {
        _surfaceMaterial = _cacheSurfaceMaterial;
        _cacheSurfaceMaterial = null;
    }

    /// <summary>Lets <see cref="Simulator.Update()"/> step this car with all others.</summary>
    public void AddToVyroSimulator()
    {
        if (!_isInSimulator)
            Simulator.Instance.AddCar(this);
        _isInSimulator = true;
    }

    public void RemoveFromVyroSimulator()
    {
        if (_isInSimulator)
            Simulator.Instance.RemoveCar(this);
        _isInSimulator = false;
    }

    /// <summary>Lets the car settle on its suspension.</summary>
    public void PrewarmPhysics(int numFrames)
    {
        for (int i = 0; i < numFrames; i++)
            Simulator.Instance.Update(this);
    }

    /// <summary>Simulates one step.</summary>
    public void Simulation(Fix64Vector3 gravity, Fix64 dt, Fix64 invDt)
    {
        PreSimulation();
        _car.Update(gravity, dt, invDt, _car.integrationSteps);
        PostSimulation();
    }

    /// <summary>Finds the road under the wheels.</summary>
    public void PreSimulation()
    {
        RayTraceInfo road = default;
        for (int i = 0; i < MaxNumberOfWheels; i++)
        {
            IWheel wheel = GetWheel(i);
            if (!wheel.enabled)
                continue;
            if (wheel.GetRayTracePoints(out Fix64Vector3 top, out Fix64Vector3 bottom))
            {
                bool hit = RayTracer.RayTrace(top, bottom, ref road);
                road.material = _surfaceMaterial ?? road.material;
                wheel.SetRayTraceResult(hit, road);
            }
            if (i == (int)WheelIndex.FrontLeft)
                PositionByFrontWheel = (Vector3)top;
        }
    }

    /// <summary>Updates <see cref="Position"/> from the body. Must be called after restoring a state.</summary>
    public void PostSimulation() => Position = (Vector3)_car.GetRigidBody().fMatrix.Translation;
}
