using QVX.Sound;
using Vantra;
using Vyro;
using Vyro.Internal;

namespace Q2X.Dealer;

/// <summary>Starts, revs and stops the engine of a car on a platform. The body leans under the engine's torque.</summary>
public sealed class GarageEngineStarter : Component
{
    private const float StopSeconds = 3;

    private VYROCar? _car;
    private CarSound? _sound;
    private CarDesc _carDesc = new();
    private double _engineMaxTorque;
    private float _originalFrontPercent, _originalRightPercent;
    private int _turns; // how often the engine was started or stopped

    /// <summary>Silent while the engine runs.</summary>
    [Authored(Optional = true)] public MusicController? MusicController { get; init; }

    public void StartEngine(VYROCar car, CarSound sound)
    {
        (_car, _sound) = (car, sound);
        _turns++;
        (car.Starter, car.Ignition, car.AllowWheelRotation) = (1, true, false);
        _carDesc = car.GetCarDesc();
        _engineMaxTorque = _carDesc.engine.maxTorque;
        (_originalFrontPercent, _originalRightPercent) = (_carDesc.weight.frontPercent, _carDesc.weight.rightPercent);
        sound.PlayGarageSound(true);
        StartRoutine(ReleaseStarter(car, sound.StarterSoundLength));
        MusicController?.MuteMusic(true);
    }

    public void StopEngine()
    {
        if (_car is not { } car || _sound is not { } sound) return;
        (car.Starter, car.Accelerate) = (0, 0);
        SetWeight(0, 0);
        FadeOut(car, sound, ++_turns).Forget();
    }

    /// <param name="accel">Position of the throttle, from 0 to 1.</param>
    public void Accelerate(float accel)
    {
        if (_car is not { IsEngineWorks: true } car || Math.Abs(car.Accelerate - accel) < float.Epsilon) return;
        car.Accelerate = (car.Rpm * .7 / car.EngineRevLimiter + .3) * accel;
        if (accel > 0) SetWeight((float)Math.Clamp(_engineMaxTorque * accel / 120, 2, 20), (float)Math.Clamp(_engineMaxTorque * accel / 70, 5, 20));
        else SetWeight(0, 0);
    }

    protected override void LateUpdate()
    {
        if (_car is { IsEngineWorks: true }) _sound!.LateTickBase();
    }

    protected override void FixedUpdate()
    {
        if (_car.Exists()) Simulator.Instance.Update(_car.CommonCar);
    }

    private static IEnumerator<Wait> ReleaseStarter(VYROCar car, float seconds)
    {
        yield return Wait.Seconds(seconds);
        if (car.Exists()) car.Starter = 0;
    }

    /// <summary>Switches the ignition off after the engine has run down, also if the platform is destroyed, but not if the engine is restarted.</summary>
    private async Task FadeOut(VYROCar car, CarSound sound, int turn)
    {
        await Wait.Seconds(StopSeconds);
        if (turn == _turns)
        {
            (_car, _sound) = (null, null);
            if (MusicController.Exists()) MusicController.MuteMusic(false);
        }
        if (_car == car || !car.Exists()) return;
        car.Ignition = false;
        sound.PlayGarageSound(false);
    }

    /// <param name="back">Weight to shift from the front to the rear, in per cent; the other parameter shifts from right to left.</param>
    private void SetWeight(float back, float left)
    {
        (_carDesc.weight.frontPercent, _carDesc.weight.rightPercent) = (_originalFrontPercent - back, _originalRightPercent - left);
        _car!.SetCarDesc(_carDesc);
    }
}
