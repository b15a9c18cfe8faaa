using System.Globalization;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A message of the chat. Clicking it copies its text.</summary>
public sealed class ChatItemView : UiComponent
{
    private const float Widest = 760, Side = 20, Portrait = 68;

    /// <summary>Messages of today only show the time.</summary>
    private const string MessageDateTimeFormat = "g", MessageTimeFormat = "t";

    private static readonly ControlStyle Others = Bubble(new() { Fill = Color.Parse("#202938"), Radius = 10 }), Own = Bubble(SocialPieces.OwnFill);

    private readonly Label _sender = new() { Role = Style.Note, Color = Style.SecondText, HasMarkup = false, IsBold = true };
    private readonly Label _time = new() { Role = Style.Note, Color = Style.QuietText };
    private Button _copy = null!;

    private ChatItemModel? _message;
    private DateTime _today;

    /// <summary>Whether the row is for messages of the player.</summary>
    public bool IsOwn { get; private set; }
    public PlayerAvatar? Icon { get; private set; }
    public Label Text { get; } = new() { Role = Style.Body, Wraps = true, HasMarkup = false, Align = Align.TopLeft };

    public SceneObject Build(bool isOwn)
    {
        IsOwn = isOwn;
        _copy = new() { Role = isOwn ? Own : Others };
        var row = new SceneObject(isOwn ? "own message" : "message", active: false)
        {
            this, new Column { Padding = new(isOwn ? 0 : Portrait, 0, 0, 8), Spacing = 4, Align = isOwn ? Align.TopRight : Align.TopLeft },
            new SceneObject("head") { new Row { Spacing = 12 }, new SceneObject("name", active: !isOwn) { _sender }, new SceneObject("time") { _time } },
            new SceneObject("bubble")
            {
                new Column { Padding = new(Side, 12, Side, 12), Stretches = true },
                new SceneObject("copy") { Place.Fill(), new LayoutElement { IgnoresLayout = true }, _copy, new UIClickSound() }, new SceneObject("text") { Text },
            },
        };
        if (isOwn) return row;
        Icon = new();
        row.Add(new SceneObject("portrait") { Place.At(0, 30, 52, 52), new LayoutElement { IgnoresLayout = true }, Icon });
        return row;
    }

    public void Repaint(ChatItemModel message)
    {
        _message = message;
        (_sender.Text, Text.Text) = (message.Name, message.Text);
        ShowTime(message.SentAt);
        Icon?.Set(message.SenderId, message.Name);
        ((RectTransform)_copy.Rect.Parent!).SizeDelta = new(MathF.Min(Text.ContentWidth + 2 * Side, Widest), 0);
    }

    protected override void OnWake() => _copy.SetAction(() =>
    {
        Desktop.Clipboard = _message?.Text ?? "";
        InfoPopup.Open("lbl_copied");
    });

    protected override void Update()
    {
        if (_message is not null && _today != Today) ShowTime(_message.SentAt); // a new day has begun
    }

    private static DateTime Today => Services.GetTime().ToLocalTime().Date;

    /// <summary>Shows the time in the player's time zone; the back end sends UTC.</summary>
    private void ShowTime(DateTime sentAt)
    {
        _today = Today;
        var time = DateTime.SpecifyKind(sentAt, DateTimeKind.Utc).ToLocalTime();
        _time.Text = time.ToString(time.Date == _today ? MessageTimeFormat : MessageDateTimeFormat, CultureInfo.CurrentCulture);
    }

    private static ControlStyle Bubble(BoxStyle box) => new(
        Normal: new(box, Style.Text), Hover: new(box with { Edge = 1.5f, EdgeColor = Color.White.WithAlpha(.26f) }, Style.Text),
        Pressed: new(box, Style.SecondText), Disabled: new(box, Style.QuietText))
    { PressedScale = 1, FocusGap = -3 };
}
