using Vantra.Ui;

namespace QVX.UI;

/// <param name="Text">Localization key or literal text.</param>
public sealed record DistanceToText(Distance Distance, string Text);

/// <summary>Display names of race distances.</summary>
public sealed record DistanceToTextSo(params DistanceToText[] Names)
{
    public static readonly DistanceToTextSo Default = new(
        new(Distance.Distance60Ft, "lbl_testdrive_60ft"), new(Distance.Distance85Ft, "85 ft"), new(Distance.Distance165Ft, "165 ft"), new(Distance.Distance330Ft, "lbl_testdrive_330ft"),
        new(Distance.Distance18, "lbl_testdrive_1/8mile"), new(Distance.Distance1000Ft, "lbl_testdrive_1000ft"), new(Distance.Distance14, "lbl_testdrive_1/4mile"),
        new(Distance.Distance12, "lbl_testdrive_1/2mile"), new(Distance.Distance1, "lbl_testdrive_1mile"));

    public string ConvertDistanceToText(Distance distance) =>
        Array.Find(Names, entry => entry.Distance == distance)?.Text is { } text ? Locales.Localize(text) : "?/?";
}
