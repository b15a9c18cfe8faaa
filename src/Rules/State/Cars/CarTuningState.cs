using Newtonsoft.Json;
using QVX.Cloud.Shared.Game;
using QVX.Serialization;
using QVX.SerializationData.Balance.Impl;

namespace QVX.Cloud.Shared.Data;

/// <summary>One type of tuning: the value used in races, and a trial value that the player is testing. Trial values are not stored.</summary>
[Record]
[JsonObject(MemberSerialization.OptIn)]
public abstract partial class CarTuningState
{
    private const float Tolerance = 0.001f;

    /// <summary>Null until the player has tuned the car.</summary>
    [JsonProperty] private decimal? _value;

    private decimal? _testValue;

    public string CarObjectId { get; private set; } = "";

    /// <summary>The limits of the tuning; null if there are none.</summary>
    public CarTuningBalance? TuningBalance { get; private set; }

    /// <summary>Returns all types of tuning, in the order in which they are applied.</summary>
    public static IReadOnlyList<Type> GetTuningStateTypes() => Kinds;

    /// <summary>Creates a state for every type of tuning.</summary>
    internal static CarTuningState[] CreateAll() => [new CarTuningGearboxState(), new CarTuningNitroState(), new CarTuningPowerTractionState()];

    public virtual void Initialize(string carObjectId, CarBalance carBalance, UnitInitializer initializer)
    {
        CarObjectId = carObjectId;
        TuningBalance = ChooseBalance(carBalance, initializer.GameBalance);
    }

    public float GetValue() => (float)(_value ?? 0);
    public bool HasValue() => _value is not null;

    /// <summary>Returns the trial value, or the car's value if there is no trial.</summary>
    public float GetTuningValue() => _testValue is { } value ? (float)value : GetValue();

    public void SetTuningValue(float value) => _testValue = (decimal)value;

    /// <summary>Ends the trial.</summary>
    public virtual void ResetTuning() => _testValue = _value;

    /// <summary>Continues the trial of an earlier copy of the car, which is no longer in use.</summary>
    public virtual void CopyTrialFrom(CarTuningState former) => _testValue = former._testValue;

    public virtual bool IsDirty() => Math.Abs(GetValue() - GetTuningValue()) > Tolerance;

    /// <summary>Returns the command that applies the trial value to the car.</summary>
    public virtual TuningCommand GetTuningCommand() => new(CarObjectId, this);

    protected virtual void ApplyTuning(TuningCommand command) => _value = Limit(command.Value);

    /// <summary>Clamps a value. Screens respect the limits, but commands are untrusted, and higher values would make cars faster.</summary>
    protected virtual decimal Limit(decimal value) => Math.Clamp(value, -1, 1);

    protected abstract CarTuningBalance? ChooseBalance(CarBalance carBalance, GameBalance gameBalance);

    private static readonly Type[] Kinds = [.. CreateAll().Select(state => state.GetType())];
}

/// <typeparam name="TBalance">The type of the records that define the limits.</typeparam>
public abstract class CarTuningState<TBalance> : CarTuningState where TBalance : CarTuningBalance
{
    public TBalance? Balance => (TBalance?)TuningBalance;

    /// <summary>If a car has records of its own, the common ones are never used.</summary>
    protected override CarTuningBalance? ChooseBalance(CarBalance carBalance, GameBalance gameBalance)
    {
        var own = carBalance.Tunings.OfType<TBalance>().ToArray();
        var choice = own.Length > 0 ? own : gameBalance.TuningBalances.OfType<TBalance>();
        return choice.FirstOrDefault(tuning => tuning.CarClassRestriction is null || tuning.CarClassRestriction == carBalance.CarClass);
    }
}

/// <summary>Trades the power of the nitro for its duration.</summary>
public sealed class CarTuningNitroState : CarTuningState<CarNitroTuningBalance>;

/// <summary>Trades engine power for traction.</summary>
public sealed class CarTuningPowerTractionState : CarTuningState<CarPowerTractionTuningBalance>;
