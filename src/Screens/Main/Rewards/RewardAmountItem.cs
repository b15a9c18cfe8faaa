using QVX.Cloud.Shared.Extensions;
using QVX.Nft;
using QVX.SerializationData.Items;
using Server.Data.Orvane;
using Vantra;
using Vantra.Ui;
using Item = QVX.SerializationData.Balance.Impl.Items.Item;

namespace QVX.UI.InventoryRewardItems;

/// <summary>A reward: its picture and amount, and its name if there is room.</summary>
public sealed class RewardAmountItem : UiComponent
{
    private const string ItemPictures = "SPIcons/";
    private const float CountSeconds = .5f;

    /// <summary>The shop's pictures of items, by the address of the item's icon.</summary>
    private static readonly Dictionary<string, string> LargePictures = new()
    {
        ["Icons/Icon_SoftCoin"] = "Icons/Offers/coins-2", ["Icons/Icon_HardCoin"] = "Icons/Offers/gems-1",
        ["Icons/Icon_Ticket2"] = "Icons/Offers/division-tickets-1", ["Icons/Icon_Ticket1"] = "Icons/Offers/tickets-1",
    };

    private decimal _amount;
    private bool _isWhole;

    public Label Amount { get; set; } = null!;
    public Label? Title { get; set; }
    public Image Icon { get; set; } = null!;
    public RawImage? CarImage { get; set; }

    /// <summary>Shows the shop's picture of an item in place of its icon, where there is room for it.</summary>
    public CroppedPicture? LargePicture { get; set; }
    public Button? Locked { get; set; }
    public Button? InventoryButton { get; set; }
    public Planimator? Planimator { get; set; }

    /// <summary>A card for lists.</summary>
    public SceneObject BuildCard(RectTransform place)
    {
        (Amount, Icon, InventoryButton, Locked) = (new() { Role = Style.MediumAmount, Align = Align.Center, Fit = TextFit.Shrink }, new(), new() { Role = Style.Tile }, new() { Role = Style.Bare });
        var appears = Motion.State("Reward", Motion.Reward("card"));
        appears.AnimSounds = [new() { Audio = "coin" }, new() { Audio = "coin", Time = .12f }, new() { Audio = "coin", Time = .24f }];
        Planimator = new() { States = { appears } };
        return new("reward")
        {
            place, this, Planimator,
            new SceneObject("card")
            {
                new UiGroup(), InventoryButton,
                new SceneObject("icon") { Place.At(0, 26, 56, 56, Align.TopCenter), Icon },
                new SceneObject("amount") { Place.At(12, 92, 186, 48), Amount },
                new SceneObject("lock") { Place.At(10, 10, 40, 40, Align.TopRight), Locked, new SceneObject("sign") { new LockDisc { Size = 40, Radius = 10 } } },
            },
        };
    }

    /// <summary>Animates the card in after a delay in seconds, and counts up to the amount.</summary>
    public void Appear(float delay)
    {
        if (Planimator is null) return;
        Planimator.SampleSec("Reward", 0);
        StartRoutine(After(delay));

        IEnumerator<Wait> After(float seconds)
        {
            var whole = Amount.Text;
            yield return Wait.RealSeconds(seconds);
            Planimator.Play("Reward");
            if (!_isWhole || Math.Abs(_amount) <= 1) yield break; // a single item would be shown as none at first
            for (var time = 0f; time < CountSeconds; time += GameTime.UnscaledDelta)
            {
                Amount.Text = Amounts.Format((int)(_amount * (decimal)(time / CountSeconds)));
                yield return Frame.Next();
            }
            Amount.Text = whole;
        }
    }

    public void Repaint(ItemAmount itemAmount, bool isLocked)
    {
        HidePictures();
        var item = itemAmount.Item;
        (_amount, _isWhole) = (itemAmount.Amount, itemAmount.Amount == decimal.Truncate(itemAmount.Amount));
        Amount.Text = Amounts.GroupThousands(itemAmount.Amount.ToString(item?.AmountFormat ?? "F0"));
        if (Title.Exists()) Title.Text = item?.TitleId.Localize() ?? "";
        ShowItem(item);
        Icon.OwnColor = isLocked ? Color.White.WithAlpha(.45f) : null;
        Amount.OwnColor = isLocked ? Style.QuietText : null;
        if (Locked.Exists())
        {
            Locked.Object.SetActive(isLocked);
            Locked.AddClick(OpenRewardNftInfoScreen);
        }
        InventoryButton.AddClick(OpenCurrencyWikiScreen);
    }

    public void Repaint(ShopItemModel shopItem)
    {
        HidePictures();
        Amount.Text = Amounts.Format(shopItem.Count);
        if (Title.Exists()) Title.Text = shopItem.CountItem?.TitleId.Localize() ?? "";
        ShowItem(shopItem.CountItem ?? shopItem.Price.Item);
    }

    public void Repaint(IInventoryIssuable issuable)
    {
        HidePictures();
        Amount.Text = Amounts.GroupThousands(issuable.GetAmount() ?? "");
        var tokens = Services.NftInventory;
        if (Title.Exists()) Title.Text = (tokens.GetTokenMeta(issuable.GetItemId())?.Name ?? issuable.GetItemName() ?? "").Localize();
        switch (issuable.GetItemClass())
        {
            case SparkPlugData.SparkItemClass when tokens.GetTokenMeta(issuable.GetItemId()) is { } plug:
                Icon.LoadFromResources(ItemPictures + (SparkPlugData.IsModifier(plug) ? "IconModifier" : $"IconSP{CommonData.GetRarity(plug)}"));
                break;
            case "Car":
                var id = tokens.GetMetaData(issuable.GetItemId())?.ExternalId ?? issuable.GetExternalId();
                var car = Services.Balance.GetCarById(id);
                if (Title.Exists()) Title.Text = $"{car.Brand.BrandName} {car.CarName}";
                CarImage.LoadFromAssetRef(car.CarIcon).Forget();
                break;
            case "Workshop" when tokens.GetTokenMeta(issuable.GetItemId()) is { } workshop:
                Icon.LoadFromResources($"{CommonData.GetRarity(workshop)}/{workshop.Type?.Replace(" ", "")}");
                break;
            default:
                var item = NftInventoryData.GetPriceItem(issuable.GetItemName());
                if (Title.Exists() && item is not null) Title.Text = item.TitleId.Localize();
                ShowItem(item);
                break;
        }
    }

    public void OpenRewardNftInfoScreen() => RewardNftInfoScreen.Open().Forget();
    public void OpenCurrencyWikiScreen() => CurrencyWikiScreen.Show(Icon.Sprite?.Name ?? "");

    private void ShowItem(Item? item)
    {
        Icon.LoadFromAssetRef(item?.Icon);
        if (!LargePicture.Exists() || !LargePictures.TryGetValue(item?.Icon.Path ?? "", out var picture)) return;
        (Icon.Enabled, LargePicture.Enabled, LargePicture.Address) = (false, true, picture);
    }

    private void HidePictures()
    {
        Icon.Enabled = false;
        if (LargePicture.Exists()) LargePicture.Enabled = false;
        CarImage.LoadFromAssetRef(null).Forget(); // also cancels a picture that is still loading
    }
}
