using Vantra;
using Vantra.Ui;
using static QVX.UI.CarParameterModel;

namespace QVX.UI;

/// <summary>A figure with its bar, 60 high; what an upgrade adds is lime in both.</summary>
public sealed class CarParameterView : UiComponent
{
    private static readonly string[] Names =
    [
        "lbl_power", LocalizationKey.UpgradeTorque, LocalizationKey.UpgradeShiftTime, LocalizationKey.UpgradeGrip, LocalizationKey.UpgradeWeight,
        LocalizationKey.UpgradeNitro, "lbl_rating",
    ];

    private const float CountSeconds = .7f;

    private CarParameterModel? _model;
    private float _from;
    private double _since = double.NegativeInfinity;

    [Authored] public Figure Value { get; private set; } = null!;

    /// <summary>The rating has no limit that it could fill.</summary>
    [Authored(Optional = true)] public ProgressBar? Bar { get; private set; }

    public SceneObject Build(Stat stat, float y)
    {
        (Value, Bar) = (new() { Role = Style.SmallAmount, Align = Align.MiddleRight }, new());
        return new($"{stat}")
        {
            Place.At(28, y, 380, 60), this,
            new SceneObject("name") { Place.At(0, 4, 190, 32), new Label { Role = Style.Detail, Color = Style.SecondText, Fit = TextFit.Shrink }, new Localized(Names[(int)stat]) },
            new SceneObject("value") { Place.At(0, 0, 250, 36, Align.TopRight), Value },
            new SceneObject("bar") { Place.At(0, 42, 380, 8), Bar },
        };
    }

    public SceneObject BuildRating(float y)
    {
        Value = new() { Align = Align.MiddleRight };
        return new("rating")
        {
            Place.At(28, y, 380, 60), this,
            new SceneObject("name") { Place.At(0, 0, 150, 60), new Label { Role = Style.PanelCaption, Color = Style.SecondText }, new Localized("lbl_rating") },
            new SceneObject("value") { Place.At(0, 0, 280, 60, Align.TopRight), Value },
        };
    }

    public void Repaint(CarParameterModel model)
    {
        // A part that has gone in: its figures count.
        if (_model is { } before && before.Value != model.Value && Object.ActiveInHierarchy) (_from, _since) = (before.Value, GameTime.UnscaledNow);
        _model = model;
        ShowNumber();
        Value.Unit = Unit(model);
        Value.Gain = model.AddValueAsText.Replace(" ", "");
        if (Bar.Exists()) (Bar.Value, Bar.Gain) = (model.ValueNormalized, model.AddValueNormalized);
    }

    protected override void Update()
    {
        if (!double.IsNegativeInfinity(_since)) ShowNumber();
    }

    private void ShowNumber()
    {
        var share = (float)Math.Min(1, (GameTime.UnscaledNow - _since) / CountSeconds);
        if (share == 1) _since = double.NegativeInfinity;
        var text = _model!.Format(share == 1 ? _model.Value : Maths.Lerp(_from, _model.Value, 1 - (1 - share) * (1 - share)));
        Value.Number = text.Contains('.') ? text : Amounts.PartThousands(text);
    }

    private static string Unit(CarParameterModel model) => model.Type switch
    {
        Stat.Grip or Stat.Rating => "",
        Stat.Nitro => (model.TitleId == LocalizationKey.NitroNm ? LocalizationKey.TorqueNm : LocalizationKey.TorqueLbf).Localize(),
        _ => model.TitleId.Localize(),
    };
}
