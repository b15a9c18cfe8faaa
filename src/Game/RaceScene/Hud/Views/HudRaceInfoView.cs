using System.Globalization;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The time, the distance, and both cars on their way.</summary>
public sealed class HudRaceInfoView : UiComponent, IHudInstrument
{
    private const string DefaultTime = "00.000";

    private IHudRaceInfo _model = null!;
    private string _defaultTime = DefaultTime;

    [Authored] public required SceneObject Content { get; set; }
    [Authored] public required Label TimeText { get; set; }
    [Authored] public required Label DistanceText { get; set; }
    [Authored] public required SceneObject RainIcon { get; set; }
    [Authored] public required Localized SurfaceText { get; set; }
    [Authored] public required LaneBars Lanes { get; set; }

    public void Init(IHudModels hud)
    {
        _model = hud.RaceInfo;
        _defaultTime = DefaultTime.Replace(".", CultureInfo.CurrentCulture.NumberFormat.NumberDecimalSeparator);
        DistanceText.Text = DistanceToTextSo.Default.ConvertDistanceToText(_model.Distance);
        RainIcon.SetActive(_model.IsWetAsphalt);
        SurfaceText.Set(_model.IsWetAsphalt ? "lbl_wet_asphalt" : "lbl_dry_asphalt");
        Lanes.SetMarks(DistanceMarks.Of(_model.Distance));
        (Lanes.Player, Lanes.Rival) = (0, _model.NormalizedOpponentPosition);
    }

    public void Repaint()
    {
        Content.SetActive(_model.IsActive);
        if (!_model.IsActive) return;
        if (_model.Time <= 0)
        {
            TimeText.SetText(_defaultTime);
            return;
        }
        // Truncated, not rounded: the clock never shows a time that has not come yet.
        var milliseconds = (int)(_model.Time * 1000 + .001f);
        Span<char> text = stackalloc char[16];
        (milliseconds / 1000).TryFormat(text, out var length, "00", CultureInfo.InvariantCulture);
        text[length++] = CultureInfo.CurrentCulture.NumberFormat.NumberDecimalSeparator[0];
        (milliseconds % 1000).TryFormat(text[length..], out var rest, "000", CultureInfo.InvariantCulture);
        TimeText.SetText(text[..(length + rest)]);
        Lanes.Player = _model.NormalizedPlayerPosition;
        Lanes.Rival = _model.NormalizedOpponentPosition;
    }
}
