using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>What the account's tab is made of: for a guest the ways to sign in, then who he is and the ways out.</summary>
internal sealed class AccountPieces
{
    public Button Login { get; } = new() { Role = Style.Primary };
    public Button Google { get; } = new() { Text = "Google Play Games" };
    public Button Delete { get; } = new();
    public InputField Email { get; } = new() { Icon = Icon.Mail, Content = FieldContent.Email, Limit = 254 };
    public Label Response { get; } = new() { Role = Style.Body, HasMarkup = false, Fit = TextFit.Shrink };
    public Image ResponseIcon { get; } = new();
    public SceneObject Loading { get; } = new("loading", active: false) { Place.At(32, 24, 120, 40, Align.TopRight), new Waiting() };
    public LogoutWidget Logout { get; } = new();
    public OrvanePlayerWidget Player { get; }
    public SceneObject Authorization { get; }
    public SceneObject Deletion { get; }

    public AccountPieces()
    {
        Player = new() { Logout = Logout };
        Authorization = new("guest")
        {
            new SceneObject("sign in")
            {
                Place.Across(0, 276), new Panel(),
                Text("title", Place.Across(30, 44, 32, 32), Style.CardName, Style.Text, "lbl_settings_guest"),
                Text("text", Place.Across(78, 36, 32, 32), Style.Body, Style.SecondText, "lbl_settings_guest_desc"),
                new SceneObject("login") { Place.At(40, 160, 330, 88), Login, new Localized("lbl_signin_btn") },
                new SceneObject("google") { Place.At(390, 160, 240, 88), Google },
            },
            new SceneObject("mail")
            {
                Place.Across(292, 244), new Panel(), Loading,
                Text("title", Place.Across(26, 40, 32, 160), Style.TileTitle, Style.Text, "lbl_settings_mail"),
                new SceneObject("field") { Place.Across(82, 64, 32, 32), Email },
                new SceneObject("icon") { Place.At(34, 172, 28, 28), ResponseIcon },
                new SceneObject("answer") { Place.Across(168, 36, 74, 32), Response, new Localized() },
            },
        };
        Deletion = new("signed in")
        {
            Player.Build(Place.Across(0, 128)),
            ListRows.Link(Place.Across(144, 84), Icon.Trash, "lbl_settings_delete", Delete),
            Text("note", Place.Across(244, 32), Style.Detail, Style.QuietText, "lbl_settings_delete_desc"),
        };
    }

    public SceneObject Build(RectTransform place) => new(UITabs.Login) { place, Authorization, Deletion, Logout.Build(Place.Across(0, 356)) };

    private static SceneObject Text(string name, RectTransform place, TextStyle role, Color color, string key) =>
        new(name) { place, new Label { Role = role, Color = color, Fit = TextFit.Shrink }, new Localized(key) };
}
