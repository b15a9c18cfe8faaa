using System.Globalization;
using QVX.Cloud.Shared.Orvane;

namespace QVX.NftWorkshop;

/// <summary>What can be done with a workshop token.</summary>
public enum WorkshopState
{
    Unknown = 0,
    CanBeInstalled = 1,
    SetForSale = 2,
    Installed = 3,
    IncomeReady = 4,
    InstallRequested = 5,
}

public static class WorkshopData
{
    public const string WorkshopItemClass = "Workshop";

    public static bool IsWorkshop(OrvaneItem item) => item.ItemClass == WorkshopItemClass;

    /// <summary>Parses a percentage: "15%" and "15" are 0.15, an empty text is 0.</summary>
    public static float FromPercentage(string? val) =>
        string.IsNullOrWhiteSpace(val) ? 0 : float.Parse(val.Replace("%", ""), CultureInfo.InvariantCulture) * .01f;

    /// <summary>Returns a percentage as it is displayed.</summary>
    public static string WithPercentage(string? val) => string.IsNullOrWhiteSpace(val) ? "0%" : val.EndsWith('%') ? val : val + "%";
}
