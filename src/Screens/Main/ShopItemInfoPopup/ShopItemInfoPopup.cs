using QVX.Cloud.Shared.Orvane;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Lists the contents of an offer; for boxes with the chance of each item.</summary>
public sealed class ShopItemInfoPopup : BaseScreen<ShopItemInfoPopup>
{
    private const float TallestList = 620;

    private readonly Button _ok = new() { Role = Style.Primary };
    private SceneObject _itemInfoLabelParent = null!, _list = null!;

    /// <summary>Raised when the player has opened the list of a box's contents.</summary>
    public static event Action<bool>? LootBoxInfoOpened
    {
        add => GameLoop.Current.Part<Listeners>().LootBoxInfoOpened += value;
        remove => GameLoop.Current.Part<Listeners>().LootBoxInfoOpened -= value;
    }

    private sealed class Listeners
    {
        public Action<bool>? LootBoxInfoOpened;
    }

    public static async Task Open(GetShopDropTableByIdResponse[] dropTables)
    {
        ClearItemInfoLabels(Screen._itemInfoLabelParent);
        Screen.GenerateText(dropTables);
        await Open();
        GameLoop.Current.Part<Listeners>().LootBoxInfoOpened?.Invoke(true);
    }

    /// <param name="description">Localization key; null for none.</param>
    public static Task Open(GetShopBundleByIdResponse bundle, string? description = null)
    {
        ClearItemInfoLabels(Screen._itemInfoLabelParent);
        Screen.GenerateText(bundle, description);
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
            line.Object.SetActive(false); // destroyed only at the end of the frame, but must take no space from now on
            line.Object.Destroy();
        }
    }

    protected override void OnEnable() => UserInterface.Current.Select(_ok);

    private void GenerateText(GetShopDropTableByIdResponse[] dropTables)
    {
        foreach (var answer in dropTables)
        {
            var count = answer.DropTable?.Count ?? 0;
            AddTitle((answer.DropTable?.DisplayName ?? "").Localize() + (count > 1 ? $" (x{count})" : ""));
            foreach (var content in ShopContent.Of(answer))
                AddItem($"{Count(content)} <b>({content.ChanceText})</b>");
        }
        FitList();
    }

    private void GenerateText(GetShopBundleByIdResponse bundle, string? description)
    {
        var title = (bundle.Bundle?.DisplayName ?? "").Localize();
        AddTitle(title);
        if (!string.IsNullOrEmpty(description)) AddText(description.Localize());
        foreach (var content in ShopContent.Of(bundle))
        {
            var name = Count(content);
            if (name != title) AddItem(name); // an offer with a single item has its name
            foreach (var use in content.Bonuses) AddItem(use);
        }
        FitList();
    }

    private static string Count(ShopContent content) => content.Item is null ? content.Name : $"{content.Name} × {Amounts.Format(content.Amount)}";

    private void AddTitle(string text) => _itemInfoLabelParent.Add(new SceneObject("title")
    {
        new Column { Stretches = true, Padding = new(0, 0, 0, 10) }, new SceneObject("text")
        {
            new Label { Role = Style.CardName, Wraps = true, Text = $"{(_itemInfoLabelParent.Transform.Children.Any(static line => line.Object.ActiveSelf) ? "\n" : "")}<b>{text}</b>" },
        },
    });

    private void AddText(string text) => _itemInfoLabelParent.Add(new SceneObject("text")
    {
        new Column { Stretches = true, Padding = new(0, 0, 0, 12) }, new SceneObject("text")
        {
            new Label { Role = Style.PopupBody, Color = Style.SecondText, Wraps = true, Text = text },
        },
    });

    private void AddItem(string text) => _itemInfoLabelParent.Add(new SceneObject("item")
    {
        Place.Size(height: 52), new SceneObject("text") { Place.Fill(), new Label { Role = Style.PopupBody, Color = Style.SecondText, Fit = TextFit.Shrink, Text = text } },
        new SceneObject("line") { Place.At(0, 0, 672, 1.5f, Align.BottomLeft), new Image { Color = Style.Track } },
    });

    /// <summary>Makes the list as high as its lines, up to a maximum; beyond it, the lines scroll.</summary>
    private void FitList()
    {
        var height = _itemInfoLabelParent.Get<Column>()!.ContentHeight(PopupFrame.Width - 96);
        ((RectTransform)_list.Transform).SizeDelta = new(0, MathF.Min(height, TallestList));
    }

    [Address("Screens/ShopItemInfoPopup")]
    private static SceneObject Template() => new ShopItemInfoPopup { Options = { OpenAsPopup = true } }.Build();

    private SceneObject Build()
    {
        _list = ScrollList.Build("list", Place.Size(height: 200), new Mask { FadeLength = 64 }, new Column { Stretches = true });
        _itemInfoLabelParent = _list.Find("rows")!;
        return PopupFrame.Build(new("ShopItemInfo") { this }, PopupFrame.Head("lbl_shop_inside_title", ClosePopup), _list, PopupFrame.Answer(_ok.AddClick(ClosePopup), "lbl_ok_btn"));
    }
}
