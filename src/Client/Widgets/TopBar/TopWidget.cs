using QVX.UI.InventoryAmount;
using QVX.UI.InventoryTicketStorage;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// The bar at the top of a screen: back, home and title on the left, then the player's currencies, shop, settings and avatar.
/// A screen adds it with one line, at the end of its template:
/// <code>new TopWidget().Build("lbl_mycars_title")</code>
/// It needs no further code. The main screen uses <see cref="BuildForMain"/>.
/// </summary>
public sealed class TopWidget : WidgetPresenter<TopWidgetModel, TopWidgetView, TopWidgetPresenter>
{
    internal const float BeforeTitle = 24;

    private const float Side = 64, Gap = 8;

    /// <summary>Name of the ticket item that the bar shows.</summary>
    public string TicketName { get; set; } = "ticket_division";

    /// <param name="title">Localization key. If empty, the bar uses its built-in titles for the garage and the dealer.</param>
    public SceneObject Build(string title = "")
    {
        Label name = new() { Role = Style.Title, Fit = TextFit.Shrink };
        Button back = new(), home = new(), user = new() { Role = Style.Bare };
        PlayerAvatar portrait = new();
        var player = new SceneObject("player") { Place.Size(56, 56), user, new SceneObject("portrait") { portrait } };
        var view = new TopWidgetView
        {
            TitleKey = title, Title = name, BackButton = back, HomeButton = home, UserSection = player, UserButton = user, UserPortrait = portrait,
        };
        return Build(view, new("way")
        {
            Place.OnScreen(64, 24, 860, Side), new Row { Spacing = Gap },
            Tool(Icon.Back, back), Tool(Icon.Home, home),
            new SceneObject("title") { Place.Size(700, Side), new SceneObject("text") { Place.Fill(left: BeforeTitle), name, new Localized() } },
        }, player);
    }

    /// <summary>Builds the bar with the player's name instead of the back and home buttons.</summary>
    public SceneObject BuildForMain()
    {
        Label name = new() { Role = Style.RowTitle, Color = Style.Text, HasMarkup = false }, line = new() { Role = Style.Detail, Color = Style.SecondText, HasMarkup = false };
        Button user = new() { Role = Style.Bare };
        PlayerAvatar portrait = new();
        TopWidgetView view = new() { UserName = name, UserLine = line, UserButton = user, UserPortrait = portrait };
        var bar = Build(view, new("player")
        {
            Place.OnScreen(64, 24, 560, Side), user,
            new SceneObject("portrait") { Place.At(0, 0, Side, Side), portrait },
            new SceneObject("name") { Place.At(80, 0, 480, 36), name },
            new SceneObject("line") { Place.At(80, 34, 480, 28), line },
        });
        bar.Add(BuildAccount(view));
        return bar;
    }

    /// <summary>Builds the publisher account's id and the sign-in button.</summary>
    private static SceneObject BuildAccount(TopWidgetView view)
    {
        Label id = new() { Role = Style.Detail, HasMarkup = false, Fit = TextFit.Shrink };
        Button copy = new() { Role = Pill.Look }, signIn = new() { Role = Pill.Look, TextRole = Style.Detail, Icon = Icon.User };
        (view.OvId, view.OvIdButton, view.OvSignInButton) = (id, copy, signIn);
        return new("account")
        {
            Place.OnScreen(416, 32, 520, 48), new Row { Spacing = 2 * Gap, Align = Align.MiddleRight },
            new SceneObject("id", active: false)
            {
                Place.Size(280, 48), copy, new SceneObject("text") { Place.Fill(20, 0, 48), id },
                new SceneObject("copy") { Place.At(16, 0, 24, 24, Align.MiddleRight), new Image { Sprite = Icon.Copy, Color = Style.SecondText } },
            },
            new SceneObject("sign in", active: false) { Place.Size(height: 48), signIn, new Localized("lbl_signin_btn") },
        };
    }

    private SceneObject Build(TopWidgetView view, SceneObject left, SceneObject? player = null)
    {
        InventoryAmountItem soft = new() { ItemName = "soft" }, hard = new() { ItemName = "hard" };
        TicketStorageItem tickets = new();
        Button shop = new(), settings = new();
        (view.StorageItem, view.ShopButton, view.SettingsButton) = (tickets, shop, settings);
        var tools = new SceneObject("tools")
        {
            Place.OnScreen(1640, 24, 216, Side), new Row { Spacing = Gap, Align = Align.MiddleRight }, Tool(Icon.Shop, shop), Tool(Icon.Settings, settings),
        };
        if (player is not null) tools.Add(player);
        return new("top")
        {
            this, new TopPanel(), new UiGroup { IsNavigatedLast = true }, view, left,
            new SceneObject("holdings")
            {
                Place.OnScreen(952, 32, 680, 48), new Row { Spacing = 2 * Gap, Align = Align.MiddleRight },
                soft.Build(Place.Size(232, 48)), hard.Build(Place.Size(184, 48)), tickets.Build(Place.Size(232, 48)),
            },
            tools,
        };
    }

    private static SceneObject Tool(Icon icon, Button button)
    {
        (button.Role, button.Icon) = (Style.Tool, icon);
        return new(icon.Name) { Place.Size(Side, Side), button };
    }

    protected override void OnWake() => View!.Init(Presenter);

    protected override void OnEnable()
    {
        if (Services.User.GameContext?.GameBalance.GetItem(TicketName) is { } ticket) View!.StorageItem?.Setup(ticket, 0);
        base.OnEnable();
    }
}
