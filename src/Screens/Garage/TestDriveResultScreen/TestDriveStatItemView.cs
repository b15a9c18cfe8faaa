using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A row in the results of a test drive, 888 wide. The first one, 112 high, shows the distance that was raced.</summary>
public sealed class TestDriveStatItemView : UiComponent
{
    /// <summary>Seconds before the rows appear: the table comes first.</summary>
    public const float RowsDelay = .12f;

    private const float CountSeconds = .6f;

    private readonly SceneObject _background = new("stripe") { Place.Fill(8, 0, 8), new Image { Color = Color.White.WithAlpha(.05f), Radius = 8 } };

    private TestDriveStatItemModel? _counted;
    private double _since;

    public Label ParameterName { get; private set; } = null!;
    public Label ValueBefore { get; private set; } = null!;
    public Label ValueAfter { get; private set; } = null!;

    public SceneObject Build(bool isMain = false)
    {
        var height = isMain ? 112 : 60;
        ParameterName = new() { Role = isMain ? Style.CardName : Style.MessageText, Fit = TextFit.Shrink };
        ValueBefore = new() { Role = isMain ? Style.MediumAmount : Style.SmallAmount, Align = Align.MiddleRight, Color = Style.SecondText };
        ValueAfter = new() { Role = isMain ? new(64, 850, 75) : Style.SmallAmount, Align = Align.MiddleRight };
        return new(isMain ? "main" : "line")
        {
            Place.Size(888, height), this, _background,
            new SceneObject("name") { Place.At(28, 0, 330, height), ParameterName },
            new SceneObject("before") { Place.At(350, 0, 220, height), ValueBefore },
            new SceneObject("now") { Place.At(580, 0, 280, height), ValueAfter },
        };
    }

    public void Repaint(TestDriveStatItemModel model, bool hidePreviousValue, int index)
    {
        (ParameterName.Text, ValueBefore.Text, ValueAfter.Text) = (model.ParameterName, model.Before, model.After);
        _counted = index == 0 && TestDriveStatItemModel.HasValue(model.ValueAfter) ? model : null;
        _background.SetActive(index % 2 == 0);
        ValueBefore.Object.SetActive(!hidePreviousValue);
        ValueBefore.Color = TestDriveStatItemModel.HasValue(model.ValueBefore) ? Style.SecondText : Style.QuietText;
        ValueAfter.Color = !TestDriveStatItemModel.HasValue(model.ValueAfter) ? Style.QuietText
            : hidePreviousValue || model.Change == 0 ? Style.Text
            : model.Change > 0 ? Style.Go : Style.BadText;
    }

    protected override void OnEnable() => _since = GameTime.UnscaledNow + RowsDelay;

    /// <summary>Counts the time for the raced distance up to its value.</summary>
    protected override void Update()
    {
        if (_counted is not { } model) return;
        var share = Ease.Out.At((float)Math.Clamp((GameTime.UnscaledNow - _since) / CountSeconds, 0, 1));
        ValueAfter.Text = (model with { ValueAfter = MathF.Max(.001f, model.ValueAfter * share) }).After;
        if (share == 1) _counted = null;
    }
}
