namespace QVX.UI;

/// <summary>How the throttle is held before the start.</summary>
public sealed class SettingsControlModel
{
    public bool IsThrottleSwitchSlide => Services.Settings.IsThrottleSwitchSlide;

    public void HandleThrottleSwitchToggle(bool value)
    {
        Services.Settings.IsThrottleSwitchSlide = value;
        Services.Settings.Save();
    }
}
