using System.Globalization;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>What the campaign's screens share.</summary>
internal static class CampaignPieces
{
    /// <summary>Behind tiles with pictures of their own the scene is no more than a glimmer.</summary>
    public static SceneObject Night() => new("night")
    {
        Place.Fill(), new Gradient { IsUpright = true, First = Style.Night.WithAlpha(.95f), Second = Style.Night.WithAlpha(.82f) },
    };

    public static string WritePercent(float percent) => percent.ToString("0", CultureInfo.InvariantCulture) + "%";
}
