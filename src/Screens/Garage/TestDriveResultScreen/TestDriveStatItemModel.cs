using System.Globalization;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public enum ValueCompareType
{
    GreaterBetter = 0,
    LesserBetter = 1,
}

/// <summary>A figure of a test drive beside that of the one before. What is not above 0 was not measured.</summary>
/// <param name="ParameterName">As it is shown.</param>
/// <param name="UnitsName">With the value in the place of {0}.</param>
public sealed record TestDriveStatItemModel(string ParameterName, string UnitsName, float ValueBefore, float ValueAfter, string ValueFormat, ValueCompareType ValueCompare)
{
    private const string NoValue = "--/--";

    public string Before => GetFormattedValue(ValueBefore);
    public string After => GetFormattedValue(ValueAfter);

    /// <summary>Above 0 the run was better, below 0 worse. What looks the same is the same.</summary>
    public int Change => !HasValue(ValueBefore) || !HasValue(ValueAfter) || Before == After ? 0
        : ValueCompare == ValueCompareType.GreaterBetter ? ValueAfter.CompareTo(ValueBefore) : ValueBefore.CompareTo(ValueAfter);

    public static bool HasValue(float value) => value > 0;

    private string GetFormattedValue(float value) =>
        HasValue(value) ? string.Format(CultureInfo.CurrentCulture, UnitsName, value.ToString(ValueFormat, CultureInfo.CurrentCulture)) : NoValue;
}
