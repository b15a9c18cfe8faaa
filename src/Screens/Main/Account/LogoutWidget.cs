using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Asks the player to confirm signing out.</summary>
public sealed class LogoutWidget : UiComponent
{
    public const string ShowLogout = Motion.Show, CloseLogout = Motion.Hide;

    private readonly Planimator _movement = Motion.ShowAndHide(.16f, Motion.Slide("", new(0, -32)));
    private readonly Label _who = new() { Role = Style.Body, HasMarkup = false };
    private readonly Button _stay = new();
    private Action<bool>? _onResultAction;

    /// <summary>Whether an answer is pending; false as soon as the player has answered, while the panel still disappears.</summary>
    public bool IsAsking => _onResultAction is not null;

    /// <summary>The name of the account.</summary>
    public string Text { get; set => _who.Text = field = value; } = "";

    public SceneObject Build(RectTransform place) => new("leave", active: false)
    {
        place, this, new UiGroup(), new Panel { Role = Style.Popup }, _movement,
        new SceneObject("title") { Place.Across(28, 56, 36, 36), new Label { Role = Style.CardName, Fit = TextFit.Shrink }, new Localized("lbl_login_leave") },
        new SceneObject("who") { Place.Across(84, 34, 36, 36), _who },
        new SceneObject("what")
        {
            Place.Across(120, 72, 36, 36), new Label { Role = Style.Body, Color = Style.SecondText, Wraps = true, Align = Align.TopLeft },
            new Localized("lbl_login_leave_desc"),
        },
        new SceneObject("stay") { Place.At(40, 32, 280, 88, Align.BottomLeft), _stay.AddClick(OnCloseLogout), new Localized("lbl_stay_btn") },
        new SceneObject("go") { Place.At(40, 32, 280, 88, Align.BottomRight), new Button { Role = Style.Danger, RestsAtFirst = true }.AddClick(OnLogout), new Localized("lbl_signout_btn") },
    };

    /// <param name="onResultAction">Called once with the player's answer.</param>
    public void Open(Action<bool> onResultAction)
    {
        _onResultAction = onResultAction;
        _who.Text = Text;
        Object.SetActive(true);
        _movement.PlayNoRepeat(ShowLogout);
        UserInterface.Current.Select(_stay);
    }

    public void Close(bool applyLogout)
    {
        _movement.PlayNoRepeat(CloseLogout, () => Object.SetActive(false));
        Object.GetAbove<BaseScreen>()?.RestButtons();
        var onResultAction = _onResultAction;
        _onResultAction = null;
        onResultAction?.Invoke(applyLogout);
    }

    public void OnLogout() => Close(true);
    public void OnCloseLogout() => Close(false);

    /// <summary>Closing the screen cancels the question without an answer.</summary>
    protected override void OnDisable()
    {
        _onResultAction = null;
        Object.SetActive(false);
    }
}
