using Vantra;

namespace QVX.Sound;

/// <summary>What the player feels: on a desktop the gamepad shakes. Devices with finer feedback derive from this.</summary>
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

    /// <summary>For every frame of something that lasts.</summary>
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

    /// <summary>Called by whoever creates services, once their dependencies are set.</summary>
    protected virtual void PostConstruct() { }
}
