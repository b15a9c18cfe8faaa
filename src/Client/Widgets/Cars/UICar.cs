using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;
using Util;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// Displays a car's properties in any layout. Every part is optional. <see cref="BuildHead"/> builds the usual small
/// panel, <see cref="CarDescriptionView"/> the large card, and <see cref="CarTile"/> the tile for lists.
/// </summary>
public sealed class UICar : UiComponent
{
    private static readonly Color Silhouette = Color.Parse("#2C3544");

    private string? _carUniquiId;
    private CarBalance? _car;

    public UIBrand? CarBrand { get; set; }
    public UIClass? CarClass { get; set; }
    public UIRarity? CarRarity { get; set; }
    public UIUpgradeRank? CarUpgradeRank { get; set; }
    public Label? CarNameTitle { get; set; }
    public RawImage? CarIcon { get; set; }
    public SceneObject? NftLabel { get; set; }
    public UILockStatus? LockStatus { get; set; }

    /// <summary>Builds a 436×112 panel with maker, name and class, for screens about one car.</summary>
    public SceneObject BuildHead(RectTransform place, bool hasRating = false)
    {
        (CarBrand, CarClass, CarNameTitle) = (new(), new(), new() { Role = Style.CardHeadline, Fit = TextFit.Shrink });
        var width = hasRating ? 196 : 312;
        var head = new SceneObject("car")
        {
            place, this, new Panel(),
            CarBrand.Build(Place.At(28, 18, width, 24)),
            new SceneObject("name") { Place.At(28, 42, width, 54), CarNameTitle },
            CarClass.Build(352, 28, 56),
        };
        if (hasRating) head.Add((CarUpgradeRank = new()).Build(Place.At(226, 28, 110, 56)));
        return head;
    }

    /// <summary>Builds the symbol for a tokenised car.</summary>
    public SceneObject BuildNftLabel(RectTransform place) =>
        NftLabel = new("token", active: false) { place, new Image { Sprite = Icon.Token } };

    /// <summary>Shows one of the player's cars.</summary>
    public void Set(CarStateObject car)
    {
        CarCalculation.ResetUpgradeRating(car.Id);
        var picture = CarIconMaker.GetPictureName(car) ?? car.Id;
        Set(picture, car.State.Balance, car.State.IsTokenized, CarCalculation.GetUpgradeRating(car.Id));
        if (CarIcon.Exists()) ShowOwnLook(CarIcon, picture, car.State.Balance, CarIconMaker.Current.MakeCarIcon(car)).Forget();
        if (car.State.IsLocked) Lock(LocalizationKey.CarStatusForSale);
        else Unlock();
    }

    /// <summary>Shows a car for sale.</summary>
    public void Set(DealerData.DealerCar dealerCar) =>
        Set(dealerCar.Car.Id, dealerCar.Car, isNft: false, CarCalculation.CalculateDefaultUpgradeRating(dealerCar.Car));

    /// <summary>Shows the player's car with an id. Does nothing if they do not own it.</summary>
    public void Set(string carObjectId)
    {
        if (Services.User.GetUserCarByServerId(carObjectId) is { } car) Set(car);
    }

    /// <summary>Shows another player's car in their paint.</summary>
    /// <param name="picture">Name of the picture, unique for each owner and car.</param>
    public void Set(string picture, CarBalance car, Func<Customize> look)
    {
        Set(picture, car, isNft: false, rating: 0);
        if (CarIcon.Exists()) ShowOwnLook(CarIcon, picture, car, CarIconMaker.Current.MakeCarIcon(picture, car.AssetName, look)).Forget();
    }

    /// <param name="uniqueId">Id of the car, or name of its picture.</param>
    public void Set(string uniqueId, CarBalance car, bool isNft, int rating)
    {
        var isOther = _carUniquiId != uniqueId;
        (_carUniquiId, _car) = (uniqueId, car);
        if (CarIcon.Exists())
        {
            if (isOther) (CarIcon.Texture, CarIcon.OwnColor) = (null, null); // otherwise the last car's picture would stay if this one fails to load
            LoadIcon(CarIcon, uniqueId, car).Forget();
        }
        CarUpgradeRank?.Set(rating);
        if (!isOther) return;

        CarBrand?.Set(car);
        CarClass?.Set(car.CarClass);
        CarRarity?.Set(car.Rarity);
        NftLabel.SetActiveSafety(isNft);
        if (CarNameTitle.Exists()) CarNameTitle.Text = car.CarName;
    }

    public void Lock(string text) => LockStatus?.Show(text);
    public void Unlock() => LockStatus.SetActiveSafety(false);

    protected override void OnEnable()
    {
        if (_car is not null && CarIcon is { Texture: null } icon) LoadIcon(icon, _carUniquiId!, _car).Forget();
    }

    /// <summary>Releases the picture: car pictures are large, and lists are long.</summary>
    protected override void OnDisable()
    {
        if (CarIcon.Exists()) CarIcon.Texture = null;
    }

    private async Task LoadIcon(RawImage icon, string uniqueId, CarBalance car)
    {
        if (CarIconMaker.FindFile(uniqueId) is { } file)
        {
            await icon.LoadFromPath(file);
            if (!icon.Exists() || icon.Texture is not null || _carUniquiId != uniqueId) return;
        }
        await icon.LoadFromAssetRef(car.CarIcon);
    }

    /// <summary>Shows the model's standard picture until the car's own has been rendered: as a silhouette, because its colour would be wrong.</summary>
    private async Task ShowOwnLook(RawImage icon, string picture, CarBalance model, Task<bool> taking)
    {
        if (taking.IsCompleted || icon.OwnColor == Silhouette) return; // there is nothing to wait for, or an earlier call waits for it
        icon.OwnColor = Silhouette;
        try
        {
            if (await taking && icon.Exists() && icon.Object.ActiveInHierarchy && _carUniquiId == picture) await LoadIcon(icon, picture, model);
        }
        finally
        {
            if (icon.Exists() && _carUniquiId == picture) icon.OwnColor = null;
        }
    }
}
