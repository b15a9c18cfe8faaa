using System.Globalization;
using QVX.Cloud.Shared.Workshop;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The row of one kind of work, with the bonuses that a workshop gives for it.</summary>
public sealed class NftWorkshopInfoRow : UiComponent
{
    /// <param name="Title">Localization key.</param>
    /// <param name="Costs">In per cent, as text from the catalogue.</param>
    public sealed record Job(string Title, string? Costs, string? Speed, int Bays)
    {
        public bool IsDone => Parse(Costs) > 0 || Parse(Speed) > 0 || Bays > 0;
    }

    public const float CostsEnd = 480, SpeedEnd = 690;

    private readonly Label _title = new() { Role = Style.RowTitle, Fit = TextFit.Shrink };
    private readonly Label _costs = Figure(), _speed = Figure(), _bays = Figure();

    public SceneObject Build() => new("job")
    {
        Place.Size(height: 64), this, new SceneObject("line") { Place.Across(0, 1.5f), new Image { Color = Style.Track } },
        new SceneObject("title") { Place.At(0, 0, 330, 64), _title, new Localized() }, new SceneObject("costs") { Place.At(CostsEnd - 140, 0, 140, 64), _costs },
        new SceneObject("speed") { Place.At(SpeedEnd - 140, 0, 140, 64), _speed }, new SceneObject("bays") { Place.At(0, 0, 140, 64, Align.TopRight), _bays },
    };

    public void Repaint(Job job)
    {
        _title.Localize(job.Title);
        Show(_costs, (1 - NftWorkshopSlotExtensions.CalculateModifier(Parse(job.Costs))) * 100, "−"); // 25% more for the money costs 20% less
        Show(_speed, Parse(job.Speed), "+");
        (_bays.Text, _bays.Color) = ($"{job.Bays}", job.Bays > 0 ? Style.Text : Style.QuietText);
    }

    private static Label Figure() => new() { Role = Style.PanelFigure, Align = Align.MiddleRight };

    private static void Show(Label label, float percent, string sign) =>
        (label.Text, label.Color) = percent > 0 ? (sign + Amounts.FormatPercent(percent), Style.Good) : ("–", Style.QuietText);

    private static float Parse(string? percent) => float.TryParse(percent?.TrimEnd('%'), NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : 0;
}
