using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Shows short messages during the race, one below the other. Each appears and disappears by itself.</summary>
public sealed class HudMessageFactory : UiComponent
{
    private readonly HashSet<HudMessageView.IData> _oneShotDatum = new(ReferenceEqualityComparer.Instance);

    [Authored] public required SceneObject MessagesRoot { get; init; }

    /// <summary>Copied for each message.</summary>
    [Authored] public required HudMessageView Template { get; init; }

    public void ShowMessage(HudMessageView.IData data)
    {
        if (data.IsOneShot && !_oneShotDatum.Add(data)) return;
        var message = Template.Object.Copy();
        MessagesRoot.Add(message);
        message.Get<HudMessageView>()!.Setup(data);
    }

    protected override void OnWake()
    {
        Template.Object.SetActive(false);
        _oneShotDatum.Clear();
    }
}

/// <summary>A message with a small header and a large body, either of which may be missing.</summary>
public sealed class HudMessageView : UiComponent
{
    private const float HeaderHeight = 28, BodyHeight = 48;

    public interface IData
    {
        /// <summary>Whether it is shown only once per race, however often it is passed.</summary>
        bool IsOneShot { get; }
        bool HasHeader { get; }
        string HeaderText { get; }
        bool HasBody { get; }
        string BodyText { get; }
    }

    [Authored] public required Label HeaderLabel { get; init; }
    [Authored] public required Label BodyLabel { get; init; }

    public static HudMessageView Create()
    {
        Label header = new() { Role = Style.Caption, Color = Style.Text }, body = new() { Role = Style.Title };
        var view = new HudMessageView { HeaderLabel = header, BodyLabel = body };
        _ = new SceneObject("news")
        {
            Place.Size(360, HeaderHeight + BodyHeight),
            view,
            new Planimator { States = { Motion.State(Motion.Show, FadeInAndOut("text")) } },
            new SceneObject("text")
            {
                Place.Fill(), new UiGroup(),
                new SceneObject("ground") { Place.At(-56, -24, 304, HeaderHeight + BodyHeight + 44), new TextBackdrop() },
                new SceneObject("header") { Place.Across(0, HeaderHeight), header },
                new SceneObject("body") { Place.Across(HeaderHeight, BodyHeight), body },
            },
        };
        return view;
    }

    public void Setup(IData data)
    {
        HeaderLabel.Object.SetActive(data.HasHeader);
        BodyLabel.Object.SetActive(data.HasBody);
        (HeaderLabel.Text, BodyLabel.Text) = (data.HeaderText, data.BodyText);
        Object.SetActive(true);
        Get<Planimator>()!.Play(Motion.Show, () => Object.Destroy());
    }

    private static ClipCurve[] FadeInAndOut(string path) =>
    [
        new(path, Animated.Opacity, Curve.Linear((0, 0), (.16f, 1), (2, 1), (2.25f, 0))),
        new(path, Animated.ShiftX, -48, 0, .3f, Ease.Out),
    ];
}
