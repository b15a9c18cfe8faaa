using Newtonsoft.Json;
using QVX.Cloud.Shared.Game;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Serialization;
using QVX.SerializationData.Balance.Impl;

namespace QVX.Cloud.Shared.Data;

/// <summary>A car's look. A new one is there at once; the car only stays in the workshop for the time of the job.</summary>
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

    /// <summary>The car still waits for the look that its model is bought with.</summary>
    [JsonProperty] public bool NeedApplyPreinstalledCustomization { get; set; }

    /// <summary>Of the last job, also of one that is over.</summary>
    public DateTime InstallationEnd => _timeUpdate;

    /// <summary>Of the last job.</summary>
    public TimeSpan InstallationDuration => _timeDuration;

    public void Initialize(string carObjectId, GameTimeManager? timeManager)
    {
        (_carObjectId, _timeManager) = (carObjectId, timeManager);
        _timeUpdate = _timeUpdate.GetEndWithin(_timeDuration, timeManager.GetTime());
        AnnounceEnd();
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
        AnnounceEnd();
        // Or a factory look that the model gets later would replace the one that was paid for.
        NeedApplyPreinstalledCustomization = false;
        command.MarkDirty(_carObjectId);
    }

    public void SkipInstallation(Command command, DateTime timeEnd)
    {
        _timeUpdate = timeEnd;
        _timeDuration = timeEnd - command.IssueTime;
        AnnounceEnd();
        command.MarkDirty(_carObjectId);
    }

    public CustomizationState Copy() => new() { Customization = Customization };

    /// <summary>Changes with the look.</summary>
    public override int GetHashCode() => Customization.GetHashCode();

    /// <summary>Nothing is left to do then, but pages show that the car is free again.</summary>
    private void AnnounceEnd()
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
