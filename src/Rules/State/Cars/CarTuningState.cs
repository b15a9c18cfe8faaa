using Newtonsoft.Json;
using QVX.Cloud.Shared.Game;
using QVX.Serialization;
using QVX.SerializationData.Balance.Impl;

namespace QVX.Cloud.Shared.Data;

/// <summary>
/// One way to tune a car: the value that it races with, and another that the player is trying out. Trials are not stored.
/// </summary>
[Record]
[JsonObject(MemberSerialization.OptIn)]
public abstract partial class CarTuningState
{
    private const float Tolerance = 0.001f;

    /// <summary>Null until the player has tuned the car.</summary>
    [JsonProperty] private decimal? _value;

    private decimal? _testValue;

    public string CarObjectId { get; private set; } = "";

    /// <summary>How far the car may be tuned; null when nothing says it.</summary>
    public CarTuningBalance? TuningBalance { get; private set; }

    /// <summary>All ways of tuning, in the order in which they are applied.</summary>
    public static IReadOnlyList<Type> GetTuningStateTypes() => Kinds;

    /// <summary>A new state of every kind.</summary>
    internal static CarTuningState[] CreateAll() => [new CarTuningGearboxState(), new CarTuningNitroState(), new CarTuningPowerTractionState()];

    public virtual void Initialize(string carObjectId, CarBalance carBalance, UnitInitializer initializer)
    {
        CarObjectId = carObjectId;
        TuningBalance = ChooseBalance(carBalance, initializer.GameBalance);
    }

    public float GetValue() => (float)(_value ?? 0);
    public bool HasValue() => _value is not null;

    /// <summary>What is being tried out, or else what the car has.</summary>
    public float GetTuningValue() => _testValue is { } value ? (float)value : GetValue();

    public void SetTuningValue(float value) => _testValue = (decimal)value;

    /// <summary>Ends the trial.</summary>
    public virtual void ResetTuning() => _testValue = _value;

    /// <summary>Goes on with what was tried out on a copy of the car that is no longer the player's.</summary>
    public virtual void TakeTrial(CarTuningState former) => _testValue = former._testValue;

    public virtual bool IsDirty() => Math.Abs(GetValue() - GetTuningValue()) > Tolerance;

    /// <summary>Makes the trial the car's tuning.</summary>
    public virtual TuningCommand GetTuningCommand() => new(CarObjectId, this);

    protected virtual void ApplyTuning(TuningCommand command) => _value = Limit(command.Value);

    /// <summary>Screens keep to the limits, but a command may come from anywhere, and it makes cars faster.</summary>
    protected virtual decimal Limit(decimal value) => Math.Clamp(value, -1, 1);

    protected abstract CarTuningBalance? ChooseBalance(CarBalance carBalance, GameBalance gameBalance);

    private static readonly Type[] Kinds = [.. CreateAll().Select(state => state.GetType())];
}

/// <typeparam name="TBalance">The records that limit it.</typeparam>
public abstract class CarTuningState<TBalance> : CarTuningState where TBalance : CarTuningBalance
{
    public TBalance? Balance => (TBalance?)TuningBalance;

    /// <summary>A car with records of its own never falls back to the common ones.</summary>
    protected override CarTuningBalance? ChooseBalance(CarBalance carBalance, GameBalance gameBalance)
    {
        var own = carBalance.Tunings.OfType<TBalance>().ToArray();
        var choice = own.Length > 0 ? own : gameBalance.TuningBalances.OfType<TBalance>();
        return choice.FirstOrDefault(tuning => tuning.CarClassRestriction is null || tuning.CarClassRestriction == carBalance.CarClass);
    }
}

/// <summary>More power of the nitro for a shorter time, or less for longer.</summary>
public sealed class CarTuningNitroState : CarTuningState<CarNitroTuningBalance>;

/// <summary>More power of the engine for less traction, or the other way round.</summary>
public sealed class CarTuningPowerTractionState : CarTuningState<CarPowerTractionTuningBalance>;
