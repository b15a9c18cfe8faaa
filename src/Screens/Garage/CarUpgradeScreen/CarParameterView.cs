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

    private NumberLabel _value = null!;

    /// <summary>Null for the rating, which has no maximum.</summary>
    private ProgressBar? _bar;

    private CarParameterModel? _model;
    private float _from;
    private double _since = double.NegativeInfinity;

    public SceneObject Build(Stat stat, float y)
    {
        (_value, _bar) = (new() { Role = Style.SmallAmount, Align = Align.MiddleRight }, new());
        return new($"{stat}")
        {
            Place.At(28, y, 380, 60), this,
            new SceneObject("name") { Place.At(0, 4, 190, 32), new Label { Role = Style.Detail, Color = Style.SecondText, Fit = TextFit.Shrink }, new Localized(Names[(int)stat]) },
            new SceneObject("value") { Place.At(0, 0, 250, 36, Align.TopRight), _value },
            new SceneObject("bar") { Place.At(0, 42, 380, 8), _bar },
        };
    }

    public SceneObject BuildRating(float y)
    {
        _value = new() { Align = Align.MiddleRight };
        return new("rating")
        {
            Place.At(28, y, 380, 60), this,
            new SceneObject("name") { Place.At(0, 0, 150, 60), new Label { Role = Style.PanelCaption, Color = Style.SecondText }, new Localized("lbl_rating") },
            new SceneObject("value") { Place.At(0, 0, 280, 60, Align.TopRight), _value },
        };
    }

    public void Repaint(CarParameterModel model)
    {
        // After an upgrade was installed, the numbers count to their new values.
        if (_model is { } before && before.Value != model.Value && Object.ActiveInHierarchy) (_from, _since) = (before.Value, GameTime.UnscaledNow);
        _model = model;
        ShowNumber();
        _value.Unit = Unit(model);
        _value.Gain = model.AddValueAsText.Replace(" ", "");
        if (_bar.Exists()) (_bar.Value, _bar.Gain) = (model.ValueNormalized, model.AddValueNormalized);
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
        _value.Number = text.Contains('.') ? text : Amounts.GroupThousands(text);
    }

    private static string Unit(CarParameterModel model) => model.Type switch
    {
        Stat.Grip or Stat.Rating => "",
        Stat.Nitro => (model.TitleId == LocalizationKey.NitroNm ? LocalizationKey.TorqueNm : LocalizationKey.TorqueLbf).Localize(),
        _ => model.TitleId.Localize(),
    };
}
