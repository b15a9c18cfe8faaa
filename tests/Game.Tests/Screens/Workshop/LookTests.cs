using System.Numerics;
using QVX.Cloud.Shared.Aggregate.Events.Nft;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using QVX.Tests.Session;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests;

/// <summary>New looks: the basket shown to the player must match what the workshop charges and changes.</summary>
public sealed class LookTests : IDisposable
{
    private readonly WorkshopVisit _visit = new("selvane_aurel");

    private static CarStateObject Car => Services.User.CurrentCar!;
    private static CarCustomizeScreenModel Model => CarCustomizeScreen.Screen.Presenter.Model;

    public void Dispose() => _visit.Dispose();

    /// <summary>Makes random changes of all kinds, some of which are undone, with the real back end.</summary>
    [Fact]
    public void TheBasketContainsExactlyWhatTheWorkshopChangesAndCharges()
    {
        _visit.Open(CarCustomizeScreen.OpenCar(Car, Services.UserWorkshop));
        var chance = new Random(7);
        for (var round = 0; round < 12; round++)
        {
            for (var i = 0; i < 6; i++) Edit(chance);
            if (Model.GoodsCart.Count == 0) continue;
            var (soft, hard, wanted, time) = (Held("soft"), Held("hard"), Model.Look, Model.InstallTime);
            var total = Model.Total.DeepCopy();

            CarCustomizeScreen.Screen.Presenter.OnBuyShop();
            _visit.Until(() => !Model.IsSending);
            var state = Car.State.CustomizationState;
            Assert.Equal((wanted, time), (Car.State.Customization, state.InstallationDuration));
            Assert.Equal((soft - total.GetAmount("soft"), hard - total.GetAmount("hard")), (Held("soft"), Held("hard")));
            Assert.Empty(Model.GoodsCart);
            _visit.Game.Run(time.TotalSeconds + 1);
        }
        _visit.Escape();
    }

    [Fact]
    public void LeavingWithUnsavedChangesAsksAndARefusedOrderKeepsThem()
    {
        _visit.Open(CarCustomizeScreen.OpenCar(Car, Services.UserWorkshop));
        var presenter = CarCustomizeScreen.Screen.Presenter;
        Model.SetCustomizePart(CarCustomizePart.UnderglowLight);
        presenter.OnChangeCustomColor(Color.Parse("#22DDFF"));
        var changed = Model.Look;

        _visit.Press(Key.Escape); // back to the list
        Assert.Equal((CarCustomizePart.None, false), (Model.CustomizePart, Model.ShopIsVisible));
        _visit.Press(Key.Escape); // the basket asks before the player leaves
        Assert.True(Model.ShopIsVisible);
        _visit.Press(Key.Escape); // means no
        Assert.Equal((false, changed), (Model.ShopIsVisible, Model.Look));

        // The only bay is occupied by another job.
        var other = Services.User.Cars.First(car => car != Car);
        _visit.Game.Run(Services.UserWorkshop.StartCustomization(other.Id, other.State.Customization with { SmokeColor = "#FF0000FF" }));
        presenter.OnGoodsBasketButton();
        presenter.OnBuyShop();
        _visit.Until(() => !Model.IsSending);
        Assert.Equal((true, changed, 1), (Model.ShopIsVisible, Model.Look, Model.GoodsCart.Count));

        presenter.OnDeleteAllShop();
        Assert.Equal((Car.State.Customization, 0), (Model.Look, Model.GoodsCart.Count));
        _visit.Game.Run(3); // the message disappears
        _visit.Escape();
    }

    /// <summary>Otherwise, the player could not leave the page until the job was finished.</summary>
    [Fact]
    public void ChangesCanBeDiscardedWhileTheWorkshopIsWorkingOnTheCar()
    {
        _visit.Open(CarCustomizeScreen.OpenCar(Car, Services.UserWorkshop));
        CarCustomizeScreen.Screen.Presenter.OnChangeModifyParts(CarCustomizePart.CustomPaint);
        CarCustomizeScreen.Screen.Presenter.OnChangeCustomColor(Color.Parse("#22DDFF"));
        _visit.Game.Run(Services.UserWorkshop.StartCustomization(Car.Id, Car.State.Customization with { SmokeColor = "#FF0000FF" })); // as if ordered in another window, or with a lost response
        _visit.Game.Run(1);

        _visit.Press(Key.Escape); // back to the list
        _visit.Press(Key.Escape); // the basket asks before the player leaves
        Assert.Equal((true, true), (Model.IsUiLocked, Model.ShopIsVisible));
        var exit = CarCustomizeScreen.Screen.Object.GetAllBelow<Button>().Single(static button => button.Object.Name == "remove all");
        Assert.True(exit.IsUsable);
    }

    /// <summary>Uses only keys: the strips overlap, and only the visible one may receive them.</summary>
    [Fact]
    public void RimsCanBeSelectedAndBoughtByKeys()
    {
        _visit.Open(CarCustomizeScreen.OpenCar(Car, Services.UserWorkshop));
        var rim = Car.State.Customization.Rim;
        Press(Key.Right, Key.Return); // rims
        Assert.Equal(CarCustomizePart.Rims, Model.CustomizePart);
        Press(Key.Return); // the first manufacturer
        Assert.NotEmpty(Model.CurrentRimBrand);
        Press(Key.Right, Key.Return);
        Assert.NotEqual(rim, Model.SelectedRim);

        while (!CarCustomizeScreen.Screen.View!.GoodsBasket.IsSelected) Press(Key.Right);
        Press(Key.Return); // the basket
        Press(Key.Return); // buy
        _visit.Until(() => !Model.IsSending && Model.GoodsCart.Count == 0);
        Assert.NotEqual(rim, Car.State.Customization.Rim);
        _visit.Escape();
    }

    [Fact]
    public void TheFactoryRimsCanBeChosenAgain()
    {
        var factory = Car.State.Customization;
        _visit.Game.Run(Services.UserWorkshop.StartCustomization(Car.Id, factory with { Rim = Services.Balance.Rims[0].Template }));
        _visit.Game.Run(Car.State.CustomizationState.InstallationDuration.TotalSeconds + 1);
        _visit.Open(CarCustomizeScreen.OpenCar(Car, Services.UserWorkshop));
        Press(Key.Right, Key.Return); // rims
        Press([.. Model.RimBrands.Select(static _ => Key.Right), Key.Return]); // the tile after the manufacturers
        Assert.Equal((factory, 0), (Model.Look, Model.Total.Count));
        CarCustomizeScreen.Screen.Presenter.OnBuyShop();
        _visit.Until(() => !Model.IsSending);
        Assert.Equal(factory, Car.State.Customization);
    }

    [Fact]
    public void GoingBackSelectsTheTileThatWasOpened()
    {
        _visit.Open(CarCustomizeScreen.OpenCar(Car, Services.UserWorkshop));
        Press(Key.Right, Key.Return, Key.Right, Key.Return); // rims by the second manufacturer
        var maker = Model.CurrentRimBrand;

        Press(Key.Escape, Key.Return);
        Assert.Equal(maker, Model.CurrentRimBrand);
        Press(Key.Escape, Key.Escape, Key.Return);
        Assert.Equal(CarCustomizePart.Rims, Model.CustomizePart);
    }

    /// <summary>Leaving for another scene hides the workshop first. The list of cars uses the workshop, too.</summary>
    [Fact]
    public void SmokeDisappearsWithThePageThatShowedIt()
    {
        var (page, workshop) = (new SceneObject("page") { new CustomSmoke() }, Assets.Load<SceneObject>("CarVfx/GarageSmoke")!.Copy());
        Scenes.Active.Add(page, workshop);
        page.Get<CustomSmoke>()!.Show(Color.Red);
        _visit.Game.Run(.5);
        Assert.All(workshop.GetAllBelow<ParticleSystem>(), static smoke => Assert.True(smoke.ParticleCount > 0));

        foreach (var (part, isActive) in ((SceneObject, bool)[])[(workshop, false), (page, false), (workshop, true)])
        {
            part.SetActive(isActive);
            _visit.Game.Step();
        }
        _visit.Game.Run(.5);
        Assert.Empty(workshop.GetAllBelow<ParticleSystem>());
    }

    [Fact]
    public void SelectingTheCurrentFinishIsNoChange()
    {
        _visit.Open(CarCustomizeScreen.OpenCar(Car, Services.UserWorkshop));
        var presenter = CarCustomizeScreen.Screen.Presenter;
        presenter.OnChangeModifyParts(CarCustomizePart.CustomPaint);

        presenter.OnChangeMaterial(PaintFinishType.NORMAL);
        Assert.Empty(Model.GoodsCart);
        presenter.OnChangeCustomColor(Color.Parse("#22DDFF"));
        presenter.OnDeleteGoods(CustomizationPart.CustomColors);
        Assert.Empty(Model.GoodsCart);
    }

    /// <summary>It would never be visible.</summary>
    [Fact]
    public void AFactoryColourBelowCustomPaintIsNotCharged()
    {
        _visit.Open(CarCustomizeScreen.OpenCar(Car, Services.UserWorkshop));
        var presenter = CarCustomizeScreen.Screen.Presenter;
        presenter.OnSelectStockColor(Model.StockColors[^1]);
        Assert.Equal([CustomizationPart.Colors], Model.GoodsCart.Select(item => item.CustomizationPart));

        presenter.OnChangeModifyParts(CarCustomizePart.CustomPaint);
        presenter.OnChangeCustomColor(Color.Parse("#22DDFF"));
        Assert.DoesNotContain(Model.GoodsCart, item => item.CustomizationPart == CustomizationPart.Colors);
    }

    [Fact]
    public void ResettingCustomPaintKeepsTheFactoryColourChosenBefore()
    {
        _visit.Open(CarCustomizeScreen.OpenCar(Car, Services.UserWorkshop));
        var presenter = CarCustomizeScreen.Screen.Presenter;
        presenter.OnSelectStockColor(Model.StockColors[^1]);
        var chosen = Model.Look;
        presenter.OnChangeModifyParts(CarCustomizePart.CustomPaint);
        presenter.OnChangeCustomColor(Color.Parse("#22DDFF"));
        presenter.OnChangeCustomColor(Color.Parse("#22DD00"));
        presenter.OnReset();
        Assert.Equal(chosen, Model.Look);
    }

    [Fact]
    public void RestoringCustomPaintRemovesTheFactoryColourFromTheBasket()
    {
        _visit.Game.Run(Services.UserWorkshop.StartCustomization(Car.Id, Car.State.Customization with { PaintColor = "#22DDFFFF", PaintMaterial = PaintFinishType.NORMAL }));
        _visit.Game.Run(Car.State.CustomizationState.InstallationDuration.TotalSeconds + 1);
        _visit.Open(CarCustomizeScreen.OpenCar(Car, Services.UserWorkshop));
        var presenter = CarCustomizeScreen.Screen.Presenter;
        presenter.OnSelectStockColor(Model.StockColors[^1]);
        Assert.Contains(Model.GoodsCart, item => item.CustomizationPart == CustomizationPart.Colors);

        presenter.OnDeleteGoods(CustomizationPart.CustomColors);
        Assert.Equal((Car.State.Customization, 0), (Model.Look, Model.GoodsCart.Count));
    }

    [Fact]
    public void TheBasketSaysThatRemovingAPartIsFree()
    {
        _visit.Game.Run(Services.UserWorkshop.StartCustomization(Car.Id, Car.State.Customization with { PaintColor = "#22DDFFFF" }));
        _visit.Game.Run(Car.State.CustomizationState.InstallationDuration.TotalSeconds + 1);
        _visit.Open(CarCustomizeScreen.OpenCar(Car, Services.UserWorkshop));
        CarCustomizeScreen.Screen.Presenter.OnSelectStockColor(Model.CurrentStockColor);
        CarCustomizeScreen.Screen.Presenter.OnGoodsBasketButton();
        _visit.Game.Step();
        var free = LocalizationKey.FreePrice.Localize();
        Assert.Equal([free, free], CarCustomizeScreen.Screen.View!.Shop.Panel.Object.GetAllBelow<UIPrice>().Select(static price => price.PriceText.Text)); // its line, and the total
    }

    [Fact]
    public void TheBasketIsSortedFromColoursToBodyKits()
    {
        _visit.Open(CarCustomizeScreen.OpenCar(Car, Services.UserWorkshop));
        Model.SetCustomizePart(CarCustomizePart.BodyKits);
        Model.SelectBodyKitGroup(CarPart.Hood);
        Model.SelectBodyKit(Model.BodyKits.First(kit => kit != CustomizationVariant.S));
        Model.SelectRim(Services.Balance.Rims[0].Template);
        Model.SetCustomizePart(CarCustomizePart.UnderglowLight);
        Model.ChangeColor(Color.White);
        Assert.Equal([CustomizationPart.Underglow, CustomizationPart.Rims, CustomizationPart.Hood], Model.GoodsCart.Select(item => item.CustomizationPart));
    }

    [Fact]
    public void ThePageStaysAsItIsWhileItClosesAfterAPurchase()
    {
        _visit.Open(CarCustomizeScreen.OpenCar(Car, Services.UserWorkshop));
        CarCustomizeScreen.Screen.Presenter.OnSelectStockColor(Model.StockColors[^1]);
        _visit.Press(Key.Escape); // the basket asks before the player leaves
        _visit.Game.Run(1);
        using var recorder = new PageRecorder();
        _visit.Game.Step();
        var before = recorder.Lines.Count;
        CarCustomizeScreen.Screen.Presenter.OnBuyShop();
        _visit.Until(static () => !CarCustomizeScreen.Screen.IsActive);
        Assert.DoesNotContain(recorder.Lines.Skip(before), static line => line.Contains("CustomizeScreen + "));
    }

    /// <summary>The button to buy appears where the one to the basket was, and gets the focus.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void ADoubleClickOnTheBasketBuysNothing(bool byPointer)
    {
        _visit.Open(CarCustomizeScreen.OpenCar(Car, Services.UserWorkshop));
        CarCustomizeScreen.Screen.Presenter.OnSelectStockColor(Model.StockColors[^1]);
        _visit.Game.Run(1);
        var basket = CarCustomizeScreen.Screen.View!.GoodsBasket;
        UserInterface.Current.Select(basket);
        PressTwice(basket, byPointer, .15);
        Assert.Equal((true, 1), (Model.ShopIsVisible, Model.GoodsCart.Count));
    }

    /// <summary>The next line moves up, and the basket can be bought.</summary>
    [Theory, InlineData(true, .15), InlineData(true, .4), InlineData(false, .15), InlineData(false, .4)]
    public void ADoubleClickRemovesOneLineFromTheBasket(bool byPointer, double pause)
    {
        OpenBasketWithThreeLines();
        var remove = CarCustomizeScreen.Screen.Object.GetBelow<ShopCustomizeItem>()!.Button;
        UserInterface.Current.Select(remove);
        PressTwice(remove, byPointer, pause);
        Assert.Equal((true, false, 2), (Model.ShopIsVisible, Model.IsSending, Model.GoodsCart.Count));
    }

    /// <summary>Up leads from the buttons to the last line, and the next press is meant for the list, too.</summary>
    [Fact]
    public void APlayerWithKeysCanRemoveLinesOneAfterAnother()
    {
        OpenBasketWithThreeLines();
        foreach (var key in (Key[])[Key.Up, Key.Up, Key.Return, Key.Return])
        {
            _visit.Press(key);
            _visit.Game.Run(.9);
        }
        Assert.Equal((true, 1), (Model.ShopIsVisible, Model.GoodsCart.Count));
    }

    [Fact]
    public void TheBasketClosesWhenAnOrderWasPlacedButItsResponseIsLost()
    {
        _visit.Open(CarCustomizeScreen.OpenCar(Car, Services.UserWorkshop));
        CarCustomizeScreen.Screen.Presenter.OnSelectStockColor(Model.StockColors[^1]);
        CarCustomizeScreen.Screen.Presenter.OnGoodsBasketButton();
        _visit.Game.Link.OnCall = static _ => Fault.ResponseLost;
        CarCustomizeScreen.Screen.Presenter.OnBuyShop();
        _visit.Until(static () => Model.IsUiLocked);
        _visit.Game.Step();
        Assert.False(Model.ShopIsVisible);
    }

    /// <summary>A car that is listed on the publisher's market can be sold at any time.</summary>
    [Fact]
    public void ThePageCanBeLeftAfterItsCarWasSold()
    {
        _visit.Open(CarCustomizeScreen.OpenCar(Car, Services.UserWorkshop));
        CarCustomizeScreen.Screen.Presenter.OnChangeModifyParts(CarCustomizePart.StockPaint);
        CarCustomizeScreen.Screen.Presenter.OnSelectStockColor(Model.StockColors[^1]);
        Services.User.Aggregate!.NftItemSold(new(Car.Id, NftItemType.Car));
        _visit.Press(Key.Escape);
        _visit.Until(static () => Screens.CurrentScreen is GarageScreen { IsActive: true });
    }

    [Fact]
    public void AfterTheLastLineIsRemovedAKeyStillHasAButton()
    {
        _visit.Open(CarCustomizeScreen.OpenCar(Car, Services.UserWorkshop));
        CarCustomizeScreen.Screen.Presenter.OnSelectStockColor(Model.StockColors[^1]);
        CarCustomizeScreen.Screen.Presenter.OnGoodsBasketButton();
        _visit.Game.Run(1);
        UserInterface.Current.Select(CarCustomizeScreen.Screen.Object.GetBelow<ShopCustomizeItem>()!.Button);
        Press(Key.Return);
        Assert.Empty(Model.GoodsCart);
        Assert.True(UserInterface.Current.Selected is { IsUsable: true });
    }

    [Fact]
    public void TheResetButtonStaysAboveTheTotalInAHighWindow()
    {
        _visit.Open(CarCustomizeScreen.OpenCar(Car, Services.UserWorkshop));
        Input.Feed(InputEvent.Resize(1440, 1080));
        CarCustomizeScreen.Screen.Presenter.OnChangeModifyParts(CarCustomizePart.StockPaint);
        CarCustomizeScreen.Screen.Presenter.OnSelectStockColor(Model.StockColors[^1]);
        _visit.Game.Run(1);
        var changes = CarCustomizeScreen.Screen.Object.Find("changes")!;
        var (reset, total) = ((RectTransform)changes.Find("reset")!.Transform, (RectTransform)changes.Find("total")!.Transform);
        Assert.Equal(16, reset.GetWorldBounds().Min.Y - total.GetWorldBounds().Max.Y, 1f);
    }

    /// <summary>It would otherwise count down from the total before.</summary>
    [Fact]
    public void TheTotalIsCorrectWhenItAppearsAfterTheBasket()
    {
        _visit.Open(CarCustomizeScreen.OpenCar(Car, Services.UserWorkshop));
        var (presenter, total) = (CarCustomizeScreen.Screen.Presenter, CarCustomizeScreen.Screen.Object.GetAllBelow<GoodsWidgetView>(includeInactive: true).First());
        presenter.OnSelectStockColor(Model.StockColors[^1]);
        presenter.OnSelectRim(Services.Balance.Rims[0].Template);
        presenter.OnGoodsBasketButton();
        _visit.Game.Run(1);
        presenter.OnDeleteGoods(CustomizationPart.Rims);
        presenter.OnCloseShop();
        _visit.Game.Step();
        Assert.Equal([$"{Model.Total.GetAmount("soft")}"], total.Object.GetAllBelow<Label>().Select(static label => label.Text));
    }

    [Fact]
    public void TheBasketKeepsItsLinesWhileItClosesAfterAPurchase()
    {
        _visit.Open(CarCustomizeScreen.OpenCar(Car, Services.UserWorkshop));
        var (presenter, basket) = (CarCustomizeScreen.Screen.Presenter, CarCustomizeScreen.Screen.View!.Shop);
        Model.SetCustomizePart(CarCustomizePart.UnderglowLight);
        presenter.OnChangeCustomColor(Color.Parse("#22DDFF"));
        presenter.OnGoodsBasketButton();
        _visit.Game.Run(1);

        using var recorder = new PageRecorder();
        presenter.OnBuyShop();
        _visit.Until(() => !basket.Panel.Object.ActiveInHierarchy);
        Assert.Empty(recorder.Faults);
    }

    private void Press(params ReadOnlySpan<Key> keys)
    {
        foreach (var key in keys)
        {
            _visit.Press(key);
            _visit.Game.Run(.5);
        }
    }

    private void OpenBasketWithThreeLines()
    {
        _visit.Open(CarCustomizeScreen.OpenCar(Car, Services.UserWorkshop));
        var presenter = CarCustomizeScreen.Screen.Presenter;
        presenter.OnSelectStockColor(Model.StockColors[^1]);
        foreach (var part in (CarCustomizePart[])[CarCustomizePart.UnderglowLight, CarCustomizePart.Smoke])
        {
            presenter.OnChangeModifyParts(part);
            presenter.OnChangeCustomColor(Color.Parse("#22DDFF"));
        }
        presenter.OnGoodsBasketButton();
        _visit.Game.Run(1);
        Assert.Equal(3, Model.GoodsCart.Count);
    }

    /// <summary>Presses the selected button, and then whatever is selected or in its place.</summary>
    private void PressTwice(Button button, bool byPointer, double pause)
    {
        var place = ((RectTransform)button.Transform).GetWorldBounds();
        var middle = new Vector2((place.Min.X + place.Max.X) / 2, (place.Min.Y + place.Max.Y) / 2) * button.Object.GetAbove<Canvas>()!.Scale;
        for (var i = 0; i < 2; i++)
        {
            if (byPointer) _visit.Click(middle);
            else _visit.Press(Key.Return);
            _visit.Game.Run(pause);
        }
        _visit.Game.Run(1);
    }

    private static decimal Held(string item) => NewPlayerGame.Amount(item);

    private static void Edit(Random chance)
    {
        var color = new Color(chance.NextSingle(), chance.NextSingle(), chance.NextSingle());
        switch (chance.Next(9))
        {
            case 0: Model.SelectStockColor(Pick(Model.StockColors)); break;
            case 1: Open(CarCustomizePart.CustomPaint, () => Model.ChangeColor(color)); break;
            case 2: Model.ChangeMaterial(Pick(Enum.GetValues<PaintFinishType>())); break;
            case 3: Open(CarCustomizePart.UnderglowLight, () => Model.ChangeColor(color)); break;
            case 4: Model.RemoveUnderglowColor(); break;
            case 5: Open(CarCustomizePart.Smoke, () => Model.ChangeColor(chance.Next(2) == 0 ? Color.White : color)); break;
            case 6: Open(CarCustomizePart.Rims, () => Model.SelectRim(Pick([.. Services.Balance.Rims]).Template)); break;
            case 7: if (Model.GoodsCart.Count > 0) Model.DeleteGoods(Pick(Model.GoodsCart).CustomizationPart); break;
            default:
                Open(CarCustomizePart.BodyKits, () =>
                {
                    Model.SelectBodyKitGroup(Pick(Model.BodyKitGroups));
                    Model.SelectBodyKit(Pick(Model.BodyKits));
                });
                break;
        }

        T Pick<T>(IReadOnlyList<T> all) => all[chance.Next(all.Count)];

        static void Open(CarCustomizePart part, Action edit)
        {
            Model.SetCustomizePart(part);
            edit();
        }
    }
}
