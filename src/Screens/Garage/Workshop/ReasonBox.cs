using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Says why something is not available now, and until when. Then the screen is repainted.</summary>
public sealed class ReasonBox : UiComponent
{
    private static readonly BoxStyle Box = new() { Fill = Style.Ink.WithAlpha(.6f), Radius = 12, Edge = 2, EdgeColor = Style.Wait.WithAlpha(.45f) };

    private readonly Label _title = new() { Role = Style.MessageText, Fit = TextFit.Shrink };

    private DateTime? _end;
    private string _text = "";
    private long _shownSecond;

    public Image Icon { get; } = new() { Color = Style.Wait };
    public Label Text { get; } = new() { Role = Style.Note, Color = Style.SecondText, Wraps = true };

    /// <param name="place">As wide as a panel, about 100 high.</param>
    public SceneObject Build(RectTransform place)
    {
        var width = place.SizeDelta.X - 76 - 16;
        return new("reason")
        {
            place, this, new Panel { Role = Box },
            new SceneObject("icon") { Place.At(24, 0, 32, 32, Align.MiddleLeft), Icon },
            new SceneObject("words")
            {
                Place.At(76, 0, width, place.SizeDelta.Y, Align.MiddleLeft), new Column { Align = Align.MiddleLeft, Stretches = true, Spacing = 2 },
                new SceneObject("title") { _title, new Localized() }, new SceneObject("text") { Text, new Localized() },
            },
        };
    }

    /// <param name="text">Localization key; {0} is replaced by the remaining time.</param>
    public void Show(Sprite icon, string title, string text, DateTime? end = null)
    {
        (Icon.Sprite, _text, _end, _shownSecond) = (icon, text, end, -1);
        _title.Localize(title);
        _title.Object.SetActive(title.Length > 0);
        Text.Object.SetActive(text.Length > 0);
        if (end is null) Text.Localize(text);
        else Update();
    }

    protected override void Update()
    {
        if (_end is not { } end) return;
        var left = end - Services.GetTime();
        if (left <= TimeSpan.Zero)
        {
            _end = null;
            Screens.ReportChange(); // the reason may be gone, and no event tells when the car of another club member is done
        }
        var second = (long)Math.Ceiling(Math.Max(0, left.TotalSeconds));
        if (second == _shownSecond) return;
        _shownSecond = second;
        Text.Localize(_text, TimeSpan.FromSeconds(second).Format());
    }
}
