using QVX.Cloud.Shared.Orvane;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Lists what an offer holds; for boxes with the chance of each thing.</summary>
public sealed class ShopItemInfoPopup : BaseScreen<ShopItemInfoPopup>
{
    private const float TallestList = 620;

    private readonly Label _titleLabel = new() { Role = Style.CardName, Wraps = true };
    private readonly Label _itemLabel = new() { Role = Style.PopupBody, Color = Style.SecondText };

    /// <summary>Holds the lines; their templates stand beside it.</summary>
    private SceneObject _itemInfoLabelParent = null!;
    private SceneObject _list = null!;
    private List<Button> _buttonsClose = null!;

    /// <summary>The player has looked into a box.</summary>
    public static event Action<bool>? LootBoxInfoOpened
    {
        add => GameLoop.Current.Part<Listeners>().OfLootBoxInfo += value;
        remove => GameLoop.Current.Part<Listeners>().OfLootBoxInfo -= value;
    }

    private sealed class Listeners
    {
        public Action<bool>? OfLootBoxInfo;
    }

    public static async Task Open(GetShopDropTableByIdResponse[] dropTables)
    {
        ClearItemInfoLabels(Screen._itemInfoLabelParent);
        Screen.GenerateText(dropTables);
        await Open();
        GameLoop.Current.Part<Listeners>().OfLootBoxInfo?.Invoke(true);
    }

    public static Task Open(GetShopBundleByIdResponse bundle)
    {
        ClearItemInfoLabels(Screen._itemInfoLabelParent);
        Screen.GenerateText(bundle);
        return Open();
    }

    public void ClosePopup()
    {
        if (Screens.CurrentScreen == this) Close().Forget();
    }

    public static void ClearItemInfoLabels(SceneObject container)
    {
        foreach (var line in container.Transform.Children.ToArray())
        {
            line.Object.SetActive(false); // it goes with the end of the frame, but takes no room from now on
            line.Object.Destroy();
        }
    }

    protected override void OnWake()
    {
        foreach (var button in _buttonsClose) button.SetAction(ClosePopup);
    }

    protected override void OnEnable() => GameLoop.Current.Part<Interface>().Select(_buttonsClose[^1]);

    private void GenerateText(GetShopDropTableByIdResponse[] dropTables)
    {
        foreach (var answer in dropTables)
        {
            var count = answer.DropTable?.Count ?? 0;
            AddTitle((answer.DropTable?.DisplayName ?? "").Localize() + (count > 1 ? $" (x{count})" : ""));
            foreach (var content in ShopContent.Of(answer))
                AddItem($"{content.Name} <b>({content.ChanceText})</b>{(content.Item is null ? "" : $" × {Amounts.Write(content.Amount)}")}");
        }
        FitList();
    }

    private void GenerateText(GetShopBundleByIdResponse bundle)
    {
        AddTitle((bundle.Bundle?.DisplayName ?? "").Localize());
        foreach (var content in ShopContent.Of(bundle)) AddItem(content.Item is null ? content.Name : $"{content.Name} × {Amounts.Write(content.Amount)}");
        FitList();
    }

    private void AddTitle(string text) => Add(_titleLabel, $"{(_itemInfoLabelParent.Transform.Children.Any(static line => line.Object.ActiveSelf) ? "\n" : "")}<b>{text}</b>");

    private void AddItem(string text) => Add(_itemLabel, text);

    private void Add(Label template, string text)
    {
        var line = template.Object.Parent!.Copy();
        line.GetBelow<Label>(includeInactive: true)!.Text = text;
        _itemInfoLabelParent.Add(line);
        line.SetActive(true);
    }

    /// <summary>As high as its lines; from a height on they scroll.</summary>
    private void FitList()
    {
        var height = _itemInfoLabelParent.Get<Column>()!.ContentHeight(PopupFrame.Width - 96);
        ((RectTransform)_list.Transform).SizeDelta = new(0, MathF.Min(height, TallestList));
    }

    [Address("Screens/ShopItemInfoPopup")]
    private static SceneObject Template() => new ShopItemInfoPopup { Options = { OpenAsPopup = true } }.Build();

    private SceneObject Build()
    {
        Label head = new();
        Button close = new(), ok = new() { Role = Style.Primary };
        var content = Place.Across(0, 0);
        _itemInfoLabelParent = new("lines") { content, new Column { Stretches = true }, new FitContent() };
        _list = new("list") { Place.Size(height: 200), new Mask { SoftEnd = 64 }, new ScrollView { Content = content }, _itemInfoLabelParent };
        _buttonsClose = [ close, ok ];
        var popup = PopupFrame.Build(
            new("ShopItemInfo")
            {
                this,
                new SceneObject("templates", active: false)
                {
                    new SceneObject("title") { new Column { Stretches = true, Padding = new(0, 0, 0, 10) }, new SceneObject("text") { _titleLabel } },
                    new SceneObject("item")
                    {
                        Place.Size(height: 52), new SceneObject("text") { Place.Fill(), _itemLabel }, new SceneObject("line") { Place.At(0, 0, 672, 1, Align.BottomLeft), new Image { Color = Style.Track } },
                    },
                },
            },
            PopupFrame.Head(head, close), _list, PopupFrame.Answers(null, ok));
        head.Localize("lbl_shop_inside_title");
        ok.Localize("lbl_ok_btn");
        return popup;
    }
}
