using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The player's name and a button to sign out: <code>OrvanePlayerWidget player = new() { Logout = question }; … player.Build(place)</code></summary>
public sealed class OrvanePlayerWidget : UiComponent
{
    private readonly Label _id = new() { HasMarkup = false, Fit = TextFit.Shrink }, _line = new() { Role = Style.Detail };
    private readonly PlayerAvatar _portrait = new();
    private Action? _logoutAction;
    private bool _isLogged;

    /// <summary>Asks signed-in players for confirmation.</summary>
    public LogoutWidget? Logout { get; set; }

    /// <param name="place">104 high with an icon on the button to sign out, higher with a text.</param>
    public SceneObject Build(RectTransform place)
    {
        var isLarge = place.SizeDelta.Y > 104;
        var (side, size) = isLarge ? (28, 80) : (20, 64);
        _id.Role = isLarge ? Style.CardName : Style.RowTitle;
        var button = isLarge ? new Button() : new Button { Role = Style.Tool, Icon = Icon.Exit };
        var exit = new SceneObject("exit") { isLarge ? Place.At(28, 0, 160, 56, Align.MiddleRight) : Place.At(16, 0, 64, 64, Align.MiddleRight), button.AddClick(OnClick) };
        if (isLarge) exit.Add(new Localized("lbl_signout_btn"));
        return new("player")
        {
            place, this, new Panel(),
            new SceneObject("portrait") { Place.At(side, 0, size, size, Align.MiddleLeft), _portrait },
            new SceneObject("name") { Place.At(side + size + 20, isLarge ? 28 : 20, isLarge ? 300 : 220, 36), _id },
            new SceneObject("line") { Place.At(side + size + 20, isLarge ? 68 : 56, isLarge ? 300 : 220, 30), _line, new Localized() },
            exit,
        };
    }

    public void Init(Action logoutAction) => _logoutAction = logoutAction;

    public void Repaint(string textId, bool isLogged)
    {
        _id.Text = textId;
        _portrait.Set(Services.User.Id, textId);
        _line.Localize(isLogged ? "lbl_login_signed_in" : "lbl_settings_guest");
        _line.OwnColor = isLogged ? Style.Good : Style.SecondText;
        if (Logout.Exists()) Logout.Text = textId;
        _isLogged = isLogged;
    }

    public void OnClick()
    {
        if (_isLogged && Logout.Exists()) Logout.Open(OnResultLogout);
        else _logoutAction?.Invoke();
    }

    public void OnResultLogout(bool applyLogout)
    {
        if (applyLogout) _logoutAction?.Invoke();
    }
}
