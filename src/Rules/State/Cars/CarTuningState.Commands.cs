using Newtonsoft.Json;
using QVX.Cloud.Shared.Aggregates.Commands;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Serialization;

namespace QVX.Cloud.Shared.Data;

public abstract partial class CarTuningState
{
    /// <summary>Tunes a car. It costs nothing and needs no workshop.</summary>
    [ClientCommand]
    public class TuningCommand : CarActionCommand
    {
        [JsonProperty, JsonConverter(typeof(TuningKindConverter))] private Type _type;
        [JsonProperty] private decimal _value;

        /// <summary>The car's other tunings, if they are saved with this one. Older versions neither send nor read them.</summary>
        [JsonProperty(NullValueHandling = NullValueHandling.Ignore)] private List<Command>? _others;

        [JsonConstructor]
        protected TuningCommand() : base(null) => _type = null!;

        public TuningCommand(string carObjectId, CarTuningState state) : this(carObjectId, state.GetType(), (decimal)state.GetTuningValue()) { }

        public TuningCommand(string carObjectId, Type type, decimal value) : base(carObjectId) => (_type, _value) = (type, value);

        /// <summary>Raised before the value changes.</summary>
        public static event Action<TuningCommand>? TuningExecuted;

        public decimal Value => _value;

        /// <summary>Set by the check.</summary>
        public CarTuningState State { get; private set; } = null!;

        /// <summary>Adds other tunings of the car, so that either all are saved or none.</summary>
        public TuningCommand With(IEnumerable<TuningCommand> others)
        {
            _others = [.. others];
            return this;
        }

        protected override bool Check() => base.Check() && (State = CarState.GetTuningState(_type)!) is not null && Fits(State)
            && (_others is null || _others.Count < Kinds.Length && _others.TrueForAll(IsOwnTuning));

        protected override void Execute()
        {
            if (!Context.SuppressEvents) TuningExecuted.TryInvoke(this);
            State.ApplyTuning(this);
            base.Execute();
            foreach (var other in _others ?? []) other.Execute(Context);
        }

        private bool IsOwnTuning(Command other) => other is TuningCommand { _others: null } tuning && tuning.CarObjectId == CarObjectId && tuning.Check(Context);

        /// <summary>Whether the command contains exactly the values that this type of tuning has.</summary>
        protected virtual bool Fits(CarTuningState state) => state is not CarTuningGearboxState;
    }

    [ClientCommand]
    public sealed class CarGearboxTuningCommand : TuningCommand
    {
        /// <summary>No car has more gears. How many a car really has is known only to the race.</summary>
        private const int MaxGears = 12;

        [JsonProperty] private List<decimal>? _gearsValues;

        [JsonConstructor]
        private CarGearboxTuningCommand() { }

        /// <summary>Copies the gears, because the player may continue tuning before the command is sent.</summary>
        public CarGearboxTuningCommand(string carObjectId, CarTuningGearboxState state) : base(carObjectId, state) =>
            _gearsValues = state.GetGearsTuningValues()?.ToList();

        public CarGearboxTuningCommand(string carObjectId, Type type, decimal finalDriveValue, List<decimal>? gearsValues)
            : base(carObjectId, type, finalDriveValue) => _gearsValues = gearsValues;

        public IReadOnlyList<decimal>? GearsValues => _gearsValues;

        protected override bool Fits(CarTuningState state) =>
            state is CarTuningGearboxState && _gearsValues is null or { Count: <= MaxGears };
    }

    /// <summary>Converts the type of tuning in a command. Commands are untrusted, so no other types are ever looked up.</summary>
    private sealed class TuningKindConverter : JsonConverter<Type>
    {
        public override void WriteJson(JsonWriter writer, Type? value, JsonSerializer serializer) =>
            writer.WriteValue($"{value!.FullName}, {RecordModule.Rules}");

        public override Type ReadJson(JsonReader reader, Type objectType, Type? existingValue, bool hasExistingValue, JsonSerializer serializer)
        {
            var name = (reader.Value as string)?.Split(',')[0];
            return Array.Find(Kinds, kind => kind.FullName == name)
                ?? throw new JsonSerializationException($"'{name}' is not a type of tuning. Path '{reader.Path}'.");
        }
    }
}
