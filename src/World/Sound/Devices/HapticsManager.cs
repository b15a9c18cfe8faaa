using Vantra;

namespace QVX.Sound;

/// <summary>Haptic feedback: on a desktop the gamepad vibrates. Devices with finer feedback derive from this class.</summary>
public class HapticsManager
{
    public const float VIBRATE_PERIOD = .2f;

    private const float Strength = .6f, Seconds = .2f;

    private double _lastVibrateTime = double.NegativeInfinity;

    public void Vibrate()
    {
        if (!SoundSettings.Current.IsHapticsEnabled) return;
        _lastVibrateTime = GameTime.UnscaledNow;
        Desktop.Rumble(Strength, Seconds);
    }

    /// <summary>Vibrates at regular intervals; called in every frame of a lasting effect.</summary>
    public void VibratePeriodically()
    {
        if (Math.Abs(GameTime.UnscaledNow - _lastVibrateTime) > VIBRATE_PERIOD) Vibrate();
    }

    public virtual void HapticFeedbackSuccess() { }
    public virtual void HapticFeedbackWarning() { }
    public virtual void HapticFeedbackFailure() { }
    public virtual void HapticFeedbackImpactLight() { }
    public virtual void HapticFeedbackImpactMedium() { }
    public virtual void HapticFeedbackImpactAccel(bool accel) { }

    /// <summary>Called after the dependencies of the service have been set.</summary>
    protected virtual void PostConstruct() { }
}
