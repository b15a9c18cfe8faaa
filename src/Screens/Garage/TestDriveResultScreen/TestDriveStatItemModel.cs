using System.Globalization;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public enum ValueCompareType
{
    GreaterBetter = 0,
    LesserBetter = 1,
}

/// <summary>A figure of a test drive and of the previous one. Only values above 0 were measured.</summary>
/// <param name="ParameterName">The displayed name.</param>
/// <param name="UnitsName">Format string in which {0} is the value.</param>
public sealed record TestDriveStatItemModel(string ParameterName, string UnitsName, float ValueBefore, float ValueAfter, string ValueFormat, ValueCompareType ValueCompare)
{
    private const string NoValue = "--/--";

    public string Before => GetFormattedValue(ValueBefore);
    public string After => GetFormattedValue(ValueAfter);

    /// <summary>Positive if the run was better, negative if worse. Values that look the same on screen count as equal.</summary>
    public int Change => !HasValue(ValueBefore) || !HasValue(ValueAfter) || Before == After ? 0
        : ValueCompare == ValueCompareType.GreaterBetter ? ValueAfter.CompareTo(ValueBefore) : ValueBefore.CompareTo(ValueAfter);

    public static bool HasValue(float value) => value > 0;

    private string GetFormattedValue(float value) =>
        HasValue(value) ? string.Format(CultureInfo.CurrentCulture, UnitsName, value.ToString(ValueFormat, CultureInfo.CurrentCulture)) : NoValue;
}
