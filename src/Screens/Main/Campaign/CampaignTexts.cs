using System.Globalization;

namespace QVX.UI;

internal static class CampaignTexts
{
    public static string WritePercent(float percent) => percent.ToString("0", CultureInfo.InvariantCulture) + "%";
}
