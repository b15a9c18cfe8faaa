using System.Globalization;

namespace QVX.UI;

/// <summary>A figure of a car, with what an upgrade would add to it.</summary>
/// <param name="titleId">Localization key, for most figures that of their unit.</param>
/// <param name="maxValue">The value that fills the bar.</param>
/// <param name="round">Number of decimals.</param>
public sealed class CarParameterModel(CarParameterModel.Stat type, string titleId, float maxValue, int round)
{
    private float _value, _addValue;

    public enum Stat { Power, Torque, ShiftTime, Grip, Weight, Nitro, Rating }

    public Stat Type => type;
    public string TitleId => titleId;

    public float Value => _value;
    public string ValueAsText => Format(_value);

    /// <summary>The change with its sign; empty if there is none.</summary>
    public string AddValueAsText => _addValue == 0 ? "" : string.Create(CultureInfo.CurrentCulture, $"{(_addValue > 0 ? '+' : '-')} {Format(MathF.Abs(_addValue))}");

    /// <summary>The smaller of the values before and after the upgrade, as a share of the bar.</summary>
    public float ValueNormalized => MathF.Min(1, MathF.Min(_value, _value + _addValue) / maxValue);

    /// <summary>The larger of the values before and after the upgrade, as a share of the bar.</summary>
    public float AddValueNormalized => MathF.Min(1, MathF.Max(_value, _value + _addValue) / maxValue);

    /// <param name="addValue">Negative if the upgrade lowers the value.</param>
    public void SetValue(float value, float addValue)
    {
        // Both values are rounded first, so that the gain equals the change that the player will see.
        _value = MathF.Round(value, round);
        _addValue = MathF.Round(MathF.Round(value + addValue, round) - _value, round);
    }

    /// <summary>Formats another value like this figure.</summary>
    public string Format(float value) => MathF.Round(value, round).ToString($"F{round}", CultureInfo.CurrentCulture);

    public void GetValue(out float value, out float addValue) => (value, addValue) = (_value, _addValue);
}
