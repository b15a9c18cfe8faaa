using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Asks whether somebody really wants to leave his account.</summary>
public sealed class LogoutWidget : UiComponent
{
    public const string ShowLogout = Motion.Show, CloseLogout = Motion.Hide;

    private Action<bool>? _onResultAction;

    [Authored] public Planimator LogoutAnimator { get; private set; } = null!;
    [Authored] public Label OrvaneId { get; private set; } = null!;
    [Authored] public Button LogoutButton { get; private set; } = null!;
    [Authored] public Button CloseButton { get; private set; } = null!;

    /// <summary>Whose account it is.</summary>
    public string Text { get; set => OrvaneId.Text = field = value; } = "";

    public SceneObject Build(RectTransform place)
    {
        (OrvaneId, LogoutButton, CloseButton) = (new() { Role = Style.Body, HasMarkup = false }, new() { Role = Style.Danger }, new());
        LogoutAnimator = Motion.ShowAndHide(.16f, Motion.Slide("", new(0, -32)));
        return new("leave", active: false)
        {
            place, this, new UiGroup(), new Panel { Role = Style.Popup }, LogoutAnimator,
            new SceneObject("title") { Place.Across(28, 56, 36, 36), new Label { Role = Style.CardName, Fit = TextFit.Shrink }, new Localized("lbl_login_leave") },
            new SceneObject("who") { Place.Across(84, 34, 36, 36), OrvaneId },
            new SceneObject("what") { Place.Across(120, 72, 36, 36), new Label { Role = Style.Body, Color = Style.SecondText, Wraps = true, Align = Align.TopLeft }, new Localized("lbl_login_leave_desc") },
            new SceneObject("stay") { Place.At(40, 32, 280, 88, Align.BottomLeft), CloseButton, new Localized("lbl_stay_btn") },
            new SceneObject("go") { Place.At(40, 32, 280, 88, Align.BottomRight), LogoutButton, new Localized("lbl_exit_btn") },
        };
    }

    /// <param name="onResultAction">Gets one answer, when the player has given it.</param>
    public void Open(Action<bool> onResultAction)
    {
        _onResultAction = onResultAction;
        OrvaneId.Text = Text;
        Object.SetActive(true);
        LogoutAnimator.PlayNoRepeat(ShowLogout);
        GameLoop.Current.Part<Interface>().Select(CloseButton);
    }

    public void Close(bool applyLogout)
    {
        LogoutAnimator.PlayNoRepeat(CloseLogout, () => Object.SetActive(false));
        var onResultAction = _onResultAction;
        _onResultAction = null;
        onResultAction?.Invoke(applyLogout);
    }

    public void OnLogout() => Close(true);
    public void OnCloseLogout() => Close(false);

    protected override void OnWake()
    {
        LogoutButton.SetAction(OnLogout);
        CloseButton.SetAction(OnCloseLogout);
    }

    /// <summary>A screen that closes takes its question along.</summary>
    protected override void OnDisable() => Object.SetActive(false);
}
