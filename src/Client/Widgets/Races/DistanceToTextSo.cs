using Vantra.Ui;

namespace QVX.UI;

/// <summary>How the lengths of races are called.</summary>
/// <param name="Names">Keys, or texts as they stand.</param>
public sealed record DistanceToTextSo(params (Distance Distance, string Text)[] Names)
{
    public static readonly DistanceToTextSo Default = new(
        (Distance.Distance60Ft, "60 ft"), (Distance.Distance85Ft, "85 ft"), (Distance.Distance165Ft, "165 ft"), (Distance.Distance330Ft, "330 ft"),
        (Distance.Distance18, "lbl_testdrive_1/8mile"), (Distance.Distance1000Ft, "1000 ft"), (Distance.Distance14, "lbl_testdrive_1/4mile"),
        (Distance.Distance12, "lbl_testdrive_1/2mile"), (Distance.Distance1, "lbl_testdrive_1mile"));

    public string ConvertDistanceToText(Distance distance) =>
        Array.Find(Names, entry => entry.Distance == distance).Text is { } text ? Locales.Localize(text) : "?/?";
}
