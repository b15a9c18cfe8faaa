using Newtonsoft.Json;
using QVX.Cloud.Shared.Game;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Serialization;
using QVX.SerializationData.Balance.Impl;

namespace QVX.Cloud.Shared.Data;

/// <summary>A car's look. A new look is applied at once, but the car stays in the workshop for the duration of the job.</summary>
[Record]
[JsonObject(MemberSerialization.OptIn)]
public sealed partial class CustomizationState
{
    /// <summary>The look of the last job.</summary>
    [JsonProperty] private Customize _installingCustomization;

    /// <summary>When the last job ends, or has ended.</summary>
    [JsonProperty] private DateTime _timeUpdate;

    [JsonProperty] private TimeSpan _timeDuration;

    private string _carObjectId = "";
    private GameTimeManager? _timeManager;

    [JsonProperty] public Customize Customization { get; set; }

    /// <summary>Whether the factory look of the model still has to be applied.</summary>
    [JsonProperty] public bool NeedApplyPreinstalledCustomization { get; set; }

    /// <summary>The end of the last job, even if it is over.</summary>
    public DateTime InstallationEnd => _timeUpdate;

    /// <summary>The duration of the last job.</summary>
    public TimeSpan InstallationDuration => _timeDuration;

    public void Initialize(string carObjectId, GameTimeManager? timeManager)
    {
        (_carObjectId, _timeManager) = (carObjectId, timeManager);
        _timeUpdate = _timeUpdate.ClampFutureEnd(_timeDuration, timeManager.GetTime());
        SetEndTimer();
    }

    /// <inheritdoc cref="CarState.ForgetJobsBefore"/>
    public void ForgetInstallationBefore(DateTime time)
    {
        if (_timeUpdate <= time) _timeUpdate = default;
    }

    public bool IsInstalling() => _timeUpdate > _timeManager.GetTime();

    public void StartInstalling(Command command, Customize customization, TimeSpan installDuration)
    {
        Customization = _installingCustomization = customization;
        _timeDuration = installDuration;
        _timeUpdate = command.IssueTime + installDuration;
        SetEndTimer();
        // Otherwise a factory look that is added to the model later would replace the look that the player has paid for.
        NeedApplyPreinstalledCustomization = false;
        command.MarkDirty(_carObjectId);
    }

    public void SkipInstallation(Command command, DateTime timeEnd)
    {
        _timeUpdate = timeEnd;
        _timeDuration = timeEnd - command.IssueTime;
        SetEndTimer();
        command.MarkDirty(_carObjectId);
    }

    public CustomizationState Copy() => new() { Customization = Customization };

    /// <summary>Depends on the look only.</summary>
    public override int GetHashCode() => Customization.GetHashCode();

    /// <summary>Sets a timer for the end of the job. It has nothing to do, but makes screens show that the car is available again.</summary>
    private void SetEndTimer()
    {
        if (IsInstalling()) _timeManager?.AddTimer(this, _timeUpdate, static () => { });
    }

    internal void ApplyPreinstalledCustomization(CarPreinstalledCustomizeBalance factoryLook)
    {
        var look = Customization;
        look.ApplyPreinstalledCustomization(factoryLook);
        Customization = look;
        NeedApplyPreinstalledCustomization = false;
    }
}
