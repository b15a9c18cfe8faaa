using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Items with an explanation. The names match those of the icons.</summary>
public enum WikiType
{
    Icon_SoftCoin = 0,
    Icon_HardCoin = 1,
    Icon_NitroCoin = 2,
    Icon_GearCoin = 3,
    Icon_UpgradeCoin1 = 4,
    Icon_UpgradeCoin2 = 5,
    Icon_UpgradeCoin3 = 6,
    Icon_UpgradeCoin4 = 7,
    Icon_UpgradeCoin5 = 8,
    Icon_VoucherSpeed = 9,
    Icon_VoucherTorque = 10,
    Icon_Ticket2 = 11,
    Icon_NFT = 12,
    Icon_NFT_Limited = 13,
}

/// <summary>Explains the items that the player can have. Opens at the item whose icon was pressed.</summary>
public sealed class CurrencyWikiScreen : BaseScreen<CurrencyWikiScreen>
{
    /// <summary>Items that exist in the game. The others only occur in old records, so the player would not find them.</summary>
    public static readonly IReadOnlyList<WikiType> Explained =
    [
        WikiType.Icon_SoftCoin, WikiType.Icon_HardCoin, WikiType.Icon_Ticket2, WikiType.Icon_NFT, WikiType.Icon_NFT_Limited,
    ];

    private string _iconName = "";

    private CurrencyWikiScreenView _view = null!;

    /// <param name="iconName">Name of the pressed icon.</param>
    public static void Show(string iconName)
    {
        Screen._iconName = iconName;
        Open().Forget();
    }

    protected override void OnEnable() => _view.Setup(_iconName);
    protected override void OnDisable() => _view.Reset();

    [Address("Screens/CurrencyWikiScreen")]
    private static SceneObject Template() => new CurrencyWikiScreen { Options = { OpenAsPopup = true } }.Build();

    private SceneObject Build()
    {
        Label title = new();
        var back = new Button();
        var list = ScrollList.Build("list", Place.Size(height: 728), new Mask { Radius = 10 }, new Column { Stretches = true, Spacing = 12 });
        _view = new CurrencyWikiScreenView { ScrollRect = list.Get<ScrollView>()!, BackButton = back };
        var rows = list.Find("rows")!;
        foreach (var type in Explained) rows.Add(Entry(type, _view));
        var popup = PopupFrame.Build(
            new("CurrencyWiki") { this, _view },
            width: 888,
            PopupFrame.Head(title, back), list);
        title.Localize("lbl_wiki_title");
        return popup;
    }

    private static SceneObject Entry(WikiType type, CurrencyWikiScreenView view)
    {
        var selected = new SceneObject("selected", active: false) { Place.Fill(), new Panel { Role = Style.Row.Chosen!.Box! } };
        var entry = new ElementResourceWiki { WikiType = type, Selected = selected };
        view.ElementResourceWikis.Add(entry);
        var key = type.ToString()["Icon_".Length..].ToLowerInvariant();
        return new(type.ToString())
        {
            Place.Size(height: 136),
            entry,
            new Panel { Role = Style.Row.Normal.Box! },
            selected,
            new SceneObject("icon") { Place.At(28, 40, 56, 56), new Image { Sprite = Assets.Load<Sprite>($"Icons/{type}") } },
            new SceneObject("words")
            {
                Place.Fill(112, 0, 28, 0),
                new Column { Stretches = true, Align = Align.MiddleLeft },
                new SceneObject("name") { new Label { Role = Style.RowTitle }, new Localized($"wiki_{key}") },
                new SceneObject("text") { new Label { Role = Style.Body, Color = Style.SecondText, Wraps = true }, new Localized($"wiki_{key}_desc") },
            },
        };
    }
}

/// <summary>The list of explanations, with the selected one highlighted.</summary>
public sealed class CurrencyWikiScreenView : UiComponent
{
    private ElementResourceWiki? _selectedElement;

    [Authored] public required ScrollView ScrollRect { get; set; }
    [Authored] public List<ElementResourceWiki> ElementResourceWikis { get; } = [];
    [Authored] public required Button BackButton { get; set; }

    public void Setup(string iconName)
    {
        BackButton.SetAction(() => CurrencyWikiScreen.Close().Forget());
        _selectedElement = ElementResourceWikis.Find(element => element.WikiType.ToString() == iconName);
        if (_selectedElement is not { } element) return;
        element.Select();
        ScrollToSelectedElement(element).Forget();
    }

    public void Reset()
    {
        _selectedElement?.Deselect();
        _selectedElement = null;
        ScrollRect.Position = new(0, 1);
    }

    private async Task ScrollToSelectedElement(ElementResourceWiki element)
    {
        while (ScrollRect.Content.Size.Y == 0) await Frame.Next(Lifetime);
        if (_selectedElement == element) ScrollRect.FocusOnItem(element.Rect);
    }
}

/// <summary>One explanation.</summary>
public sealed class ElementResourceWiki : UiComponent
{
    [Authored] public WikiType WikiType { get; set; }

    /// <summary>Highlights the explanation while it is selected.</summary>
    [Authored] public required SceneObject Selected { get; set; }

    public void Select() => Selected.SetActive(true);
    public void Deselect() => Selected.SetActive(false);
}
