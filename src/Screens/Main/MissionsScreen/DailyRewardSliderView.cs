using QVX.SerializationData.Balance.Impl;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A daily reward at its position on the bar.</summary>
public sealed class DailyRewardSliderView : UiComponent
{
    private const float Size = 56;

    private static readonly BoxStyle Disc = new() { Radius = Size / 2, Edge = 3 };
    private static readonly ControlStyle
        StateInactive = Look(Disc with { Fill = Style.Off, EdgeColor = Color.White.WithAlpha(.22f) }, Style.QuietText),
        StateAvailable = Look(Disc with { Fill = Style.Text, EdgeColor = Style.Text, Glow = Color.White.WithAlpha(.45f), GlowSize = 32 }, Style.Ink),
        StateDefault = Look(Disc with { Fill = Style.Ink, EdgeColor = Style.Text }, Style.Text);

    private readonly SceneObject _news = new("news", active: false) { Place.At(-6, -6, 20, 20, Align.TopRight), new NewsDot() };

    private DailyMissionsRewardBalance? _dailyMissionsReward;

    public Button Button { get; } = new();
    public Label TargetValue { get; } = new() { Role = Style.TinyAmount, Align = Align.Center };

    public DailyRewardState State { get; private set; }

    public SceneObject Build() =>
        new("step") { Place.Middle(Size, Size), this, Button, _news, new SceneObject("points") { Place.At(0, -44, 100, 32, Align.BottomCenter), TargetValue } };

    public void Init(MissionsScreenPresenter presenter) => Button.SetAction(() => presenter.OnClaimDailyReward(_dailyMissionsReward!));

    /// <param name="maxValue">Points at the end of the bar.</param>
    public void Repaint(MissionsScreenModel.DailyReward step, int maxValue)
    {
        (_dailyMissionsReward, State) = (step.Balance, step.State);
        var points = step.Balance.CurrencyRequired;
        var share = maxValue > 0 ? Math.Clamp((float)points / maxValue, 0, 1) : 1;
        Rect.AnchorMin = Rect.AnchorMax = new(share, .5f);
        TargetValue.Text = $"{points}";
        TargetValue.OwnColor = State == DailyRewardState.Inactive ? Style.QuietText : Style.Text;
        Button.Role = State switch { DailyRewardState.Available => StateAvailable, DailyRewardState.Default => StateDefault, _ => StateInactive };
        Button.Icon = State == DailyRewardState.Default ? Icon.Check : Icon.Gift;
        Button.IsInteractable = State != DailyRewardState.Default; // it was claimed
        _news.SetActive(State == DailyRewardState.Available);
    }

    private static ControlStyle Look(BoxStyle box, Color ink) => new(
        new(box, ink), new(box with { EdgeColor = Color.White }, ink), new(box with { GlowSize = 0 }, ink), new(box, ink))
    { PressedScale = .94f };
}
