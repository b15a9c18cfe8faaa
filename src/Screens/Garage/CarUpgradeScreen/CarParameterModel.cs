using System.Globalization;

namespace QVX.UI;

/// <summary>A figure of a car, with what an upgrade would add to it.</summary>
/// <param name="titleId">A key; of most figures it is their unit.</param>
/// <param name="maxValue">Fills the bar.</param>
/// <param name="round">Decimals.</param>
public sealed class CarParameterModel(CarParameterModel.Stat type, string titleId, float maxValue, int round)
{
    private float _value, _addValue;

    public enum Stat { Power, Torque, ShiftTime, Grip, Weight, Nitro, Rating }

    public Stat Type => type;
    public string TitleId => titleId;

    public float Value => _value;
    public string ValueAsText => Format(_value);

    /// <summary>Empty where nothing is gained.</summary>
    public string AddValueAsText => _addValue == 0 ? "" : string.Create(CultureInfo.CurrentCulture, $"{(_addValue > 0 ? '+' : '-')} {Format(MathF.Abs(_addValue))}");

    /// <summary>The smaller of the two values as a share of the bar, then the larger one.</summary>
    public float ValueNormalized => MathF.Min(1, MathF.Min(_value, _value + _addValue) / maxValue);

    /// <inheritdoc cref="ValueNormalized"/>
    public float AddValueNormalized => MathF.Min(1, MathF.Max(_value, _value + _addValue) / maxValue);

    /// <param name="addValue">Below zero where less is left.</param>
    public void SetValue(float value, float addValue)
    {
        // The gain is what the player will see the figure change by.
        _value = MathF.Round(value, round);
        _addValue = MathF.Round(MathF.Round(value + addValue, round) - _value, round);
    }

    /// <summary>Another value as this figure would show it.</summary>
    public string Format(float value) => MathF.Round(value, round).ToString($"F{round}", CultureInfo.CurrentCulture);

    public void GetValue(out float value, out float addValue) => (value, addValue) = (_value, _addValue);
}
