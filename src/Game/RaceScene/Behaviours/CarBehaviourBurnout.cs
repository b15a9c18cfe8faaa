using System.Numerics;
using QVX.Customizer;
using QVX.Race;
using Vantra;
using Vyro;
using Plugins.Vyro.Common.Models;

namespace QVX;

/// <summary>
/// Animates a car's burnout: the driven wheels spin on a slippery surface with a short gear, while the body leans, shakes, and swings
/// its driven end about the other axle. It changes the simulated body, and restores it for the race.
/// </summary>
public sealed class CarBehaviourBurnout : CarBehaviour
{
    private const float BurnoutFinalDrive = BurnoutReplay.FinalDrive;

    /// <summary>The car swings once its wheels reach this share of their speed at the rev limiter.</summary>
    private const float SwingShare = .5f, WheelRadius = .32f;

    private readonly BurnoutPowerInterpolator _presetInterpolator = new();
    private readonly Matrix4x4 _worldMatrix;
    private readonly VYROCar _vyro;
    private readonly CommonCar _car;

    private bool _isInitialized, _isFinished, _isRear;
    private Vector3 _centerMass, _strafePosition;
    private IWheel _wheel = null!;

    private bool _isStrafing;
    private float _fromStrafeAngle, _toStrafeAngle, _strafeTime, _curStrafeTime, _reinitDelay;
    private float _burnoutShakeFrequency;

    private float _inertiaRatio, _brakeTorqueRatio, _finalDrive, _firstGearRatio;

    public CarBehaviourBurnout(DragRace dragRace, CarBuilder.CarData car) : base(dragRace, car)
    {
        (_vyro, _car) = (car.Vyro!, car.Vyro!.CommonCar);
        _presetInterpolator.Initialize(car, car.BurnoutSettings!.BurnoutPreset);
        _worldMatrix = _car.PhysCar.GetRigidBody().CacheAndGetMatrix();
    }

    private float RpmShare => _car.Rpm / _car.EngineRevLimiter;

    public override bool Update()
    {
        if (!DragRaceProvider.RaceIsPrepared || DragRaceProvider.RaceIsBurnouted)
        {
            if (_isInitialized && !_isFinished) Stop();
            return _isFinished;
        }
        if (!_isInitialized) Initialize();
        UpdateClutch();
        UpdateTilt();
        UpdateStrafe();
        UpdateShake();
        return false;
    }

    private void Initialize()
    {
        _isInitialized = true;
        var geometry = Car.Geometry!;
        _isRear = !_vyro.IsForwardGearType();
        _wheel = _vyro.GetWheel(_isRear ? WheelIndex.RearRight : WheelIndex.FrontRight);
        _strafePosition = (_isRear ? geometry.FrontLocator! : geometry.RearLocator!).LocalPosition;
        _car.PhysCar.SetAlignPlane(RaceCarFactory.AlignCarPlane, usePlane: false);
        _centerMass = _car.PhysCar.GetRigidBody().CacheAndGetLocalCenterMass();
        for (var right = 0; right < 2; right++)
            geometry.GetWheel((_isRear ? 2 : 0) + right).Locator.Object.GetBelow<ControlSmoke>(includeInactive: true)
                ?.SetDensity(_presetInterpolator.BurnoutSmokeDensity);
        _car.SetBurnoutMaterial();
        if (!Settings.IsAccelerometerSlider)
        {
            // A throttle that is only on or off needs an engine that responds more gently.
            (_inertiaRatio, _brakeTorqueRatio) = (_car.CarDesc.engine.inertiaRatio, _car.CarDesc.engine.brakeTorqueRatio);
            _vyro.SetBurnoutRatioDesc(_presetInterpolator.TapInertiaRatio, _presetInterpolator.TapBreakTorque);
        }
        (_finalDrive, _firstGearRatio) = (_car.PhysCar.finaldrive, _car.PhysCar.GetGearRatio(1));
        _vyro.SetFinalDrive(BurnoutFinalDrive, BurnoutFinalDrive);
    }

    private void UpdateClutch() => _vyro.Clutch = BurnoutReplay.GetClutch(_car.Rpm, _car.StandingStartRpmUp, _car.EngineRevLimiter);

    private void UpdateTilt()
    {
        var angle = _presetInterpolator.MaxBurnoutTiltAngle * _presetInterpolator.TiltCurve(RpmShare);
        Car.Geometry!.BodyLocator.LocalRotation = Rotation.About(Vector3.UnitX, _isRear ? -angle : angle);
    }

    private void UpdateStrafe()
    {
        var fastest = _car.EngineRevLimiter * MathF.Tau / 60 / (BurnoutFinalDrive * BurnoutFinalDrive) * WheelRadius;
        if (_wheel.smokeVelocity.Length() < SwingShare * fastest) return;
        if (!_isStrafing)
        {
            _reinitDelay -= GameTime.Delta;
            if (_reinitDelay > 0) return;
            BeginStrafe();
        }
        var progress = _strafeTime > 0 ? _curStrafeTime / _strafeTime : 1;
        var angle = _fromStrafeAngle + (_toStrafeAngle - _fromStrafeAngle) * _presetInterpolator.StrafeCurve(MathF.Min(progress, 1));
        _curStrafeTime += GameTime.Delta * (float)_vyro.Accelerate;
        if (progress >= 1) (_isStrafing, _fromStrafeAngle) = (false, _toStrafeAngle);
        var swing = Matrix4x4.CreateTranslation(-_strafePosition) * Matrix4x4.CreateFromQuaternion(Rotation.About(Vector3.UnitY, angle)) *
            Matrix4x4.CreateTranslation(_strafePosition);
        _car.SetMatrix(swing * _worldMatrix);
    }

    private void BeginStrafe()
    {
        var chance = VisualRandom.Shared;
        var angle = chance.Between(_presetInterpolator.MinBurnoutStrafeAngle, _presetInterpolator.MaxBurnoutStrafeAngle);
        _isStrafing = true;
        _toStrafeAngle = chance.Next() > .5f ? angle : -angle;
        _strafeTime = MathF.Abs(_toStrafeAngle - _fromStrafeAngle) / _presetInterpolator.BurnoutStrafeSpeed;
        _curStrafeTime = 0;
        _reinitDelay = chance.Between(.2f, .5f);
    }

    private void UpdateShake()
    {
        _burnoutShakeFrequency += GameTime.Delta;
        if (_burnoutShakeFrequency < _presetInterpolator.BurnoutShakeFrequency) return;
        _burnoutShakeFrequency = 0;
        var chance = VisualRandom.Shared;
        _car.PhysCar.GetRigidBody().LocalCenterMass = _centerMass +
            new Vector3(chance.Next(), chance.Next(), chance.Next()) * (_presetInterpolator.BurnoutShakeForce * RpmShare);
    }

    private void Stop()
    {
        _isFinished = true;
        var body = _car.PhysCar.GetRigidBody();
        _car.PhysCar.SetAlignPlane(RaceCarFactory.AlignCarPlane, usePlane: true);
        body.RestoreLocalCenterMass();
        body.RestoreMatrix();
        _car.RestoreSurfaceMaterial();
        if (!Settings.IsAccelerometerSlider) _vyro.SetBurnoutRatioDesc(_inertiaRatio, _brakeTorqueRatio);
        _vyro.SetFinalDrive(_finalDrive, _firstGearRatio);
        Car.Geometry!.BodyLocator.LocalRotation = Quaternion.Identity;
    }
}
