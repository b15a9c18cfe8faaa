using Newtonsoft.Json;
using QVX.SerializationData.Balance.Impl;

namespace QVX.Cloud.Shared.Data;

/// <summary>Tuning of the final drive, which is the value of the base class, and of the gear ratios.</summary>
public sealed class CarTuningGearboxState : CarTuningState<CarGearboxTuningBalance>
{
    [JsonProperty] private List<decimal>? _gearsValues;

    private List<decimal>? _gearsTestValues;

    public IReadOnlyList<decimal>? GetGearsValues() => _gearsValues;

    /// <inheritdoc cref="CarTuningState.GetTuningValue"/>
    public IReadOnlyList<decimal>? GetGearsTuningValues() => _gearsTestValues ?? _gearsValues;

    /// <summary>Returns 0 if the gears are those of the car's model.</summary>
    public float GetGearTuningValue(int gear) => (float)(GetGearsTuningValues()?[gear] ?? 0);

    /// <summary>Sets the ratios to try out. Gears beyond the given ones keep their trial ratios. Null ends the trial.</summary>
    public void SetGearTuningValue(IReadOnlyCollection<float>? values) => _gearsTestValues = values is null
        ? null
        : [.. values.Select(value => (decimal)value), .. (_gearsTestValues ?? []).Skip(values.Count)];

    public override void ResetTuning()
    {
        base.ResetTuning();
        _gearsTestValues = _gearsValues?.ToList();
    }

    public override void CopyTrialFrom(CarTuningState former)
    {
        base.CopyTrialFrom(former);
        _gearsTestValues = ((CarTuningGearboxState)former)._gearsTestValues;
    }

    public override bool IsDirty() =>
        (_gearsTestValues is not null && (_gearsValues is null || !_gearsTestValues.SequenceEqual(_gearsValues))) || base.IsDirty();

    public override TuningCommand GetTuningCommand() => new CarGearboxTuningCommand(CarObjectId, this);

    protected override void ApplyTuning(TuningCommand command)
    {
        var gears = ((CarGearboxTuningCommand)command).GearsValues;
        base.ApplyTuning(command);
        _gearsValues = gears?.Select(ratio => Limit(ratio, Balance?.GearMin, Balance?.GearMax)).ToList();
    }

    /// <summary>0 stands for the final drive of the car's model.</summary>
    protected override decimal Limit(decimal value) => value == 0 ? 0 : Limit(value, Balance?.FinalDriveMin, Balance?.FinalDriveMax);

    private static decimal Limit(decimal ratio, float? min, float? max) => Math.Clamp(ratio, (decimal?)min ?? ratio, (decimal?)max ?? ratio);
}
