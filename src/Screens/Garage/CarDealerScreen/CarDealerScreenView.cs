using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class CarDealerScreenView : ScreenView<CarDealerScreenModel, CarDealerScreenPresenter>
{
    /// <summary>Animation states that hide the list for the details, and show it again.</summary>
    public const string ShowInfoAnimState = "Show-Info", HideInfoAnimState = "Hide-Info";

    private bool _descriptionVisible;
    private readonly TopWidget _topWidget = new();

    /// <summary>The card beside the list, and the details with all figures.</summary>
    private readonly CarDescriptionView _shortCard = new(), _descriptionInfoPanel = new();
    private readonly Button _info = new() { Icon = Icon.Info };
    private readonly CarStrip _strip = new();
    private Planimator _movement = null!;
    private readonly UIPrice _price = new();
    private readonly SceneObject _loadingIndicator = new("waiting", active: false) { Place.Middle(120, 48), new LoadingIndicator() };
    private readonly DealerCamera _camera = new() { FreeLookObjectName = SceneLoader.DealerSceneName };

    /// <summary>Shown when nothing is on sale.</summary>
    private readonly SceneObject _empty = new("empty", active: false)
    {
        Place.Centre(400, 200), new Panel(),
        new SceneObject("title") { Place.Across(20, 100), new Label { Role = Style.Headline, Align = Align.Center }, new Localized("lbl_dealer_empty") },
        new SceneObject("text") { Place.Across(118, 50), new Label { Role = Style.PopupBody, Align = Align.Center, Color = Style.SecondText }, new Localized("lbl_dealer_empty_desc") },
    };

    public Button Buy { get; } = new() { Role = Style.Primary };

    /// <summary>The buy button, or the chosen tile of the list if the car cannot be bought.</summary>
    public Control? MainControl => Buy.IsInteractable || !_strip.Object.ActiveSelf ? Buy : _strip.Chosen;

    /// <summary>Names the race that unlocks a car of a later class.</summary>
    public Label OpensAfter { get; } = new() { Role = Style.Detail, Color = Style.SecondText, Wraps = true, Align = Align.BottomCenter };

    protected override SceneObject Build()
    {
        var card = _shortCard.Build(Place.Left(144, 412), CarCardSize.Short);
        card.Add(new SceneObject("info") { Place.At(38, 326, 360, 56), _info.AddClick(Presenter.OnInfoCarButton), new Localized("lbl_dealer_details") });
        var all = _descriptionInfoPanel.Build(Place.Left(144, 416), CarCardSize.Figures);
        all.Name = "details";
        var list = _strip.Build(Place.Fill());
        list.Add(new UiGroup());
        var listComes = Motion.State(HideInfoAnimState, Motion.Slide(list.Name, new(0, -48)));
        _movement = new() { States = { listComes, listComes.Reversed(ShowInfoAnimState, .2f) } };
        return Motion.Screen(new("Dealer")
        {
            _camera, this,
            ScreenVignette.Build(), card, all, _empty,
            new SceneObject("cars") { Place.BesideRight(848, 168), _movement, list },
            new SceneObject("opens after", active: false) { Place.OnScreen(1433, 724, 410, 72, Align.BottomCenter), OpensAfter, new Localized() },
            _price.Build(Place.OnScreen(1433, 808, 410, 64), Style.Figure, Align.Center),
            new SceneObject("buy") { Place.MainButton, Buy.AddClick(Presenter.OnBuyCarButton), _loadingIndicator },
            _topWidget.Build("lbl_dealer_title"),
        });
    }

    protected override void OnWake() => _strip.Main = Buy;

    public override void Repaint(CarDealerScreenModel model)
    {
        var (car, isBuying, isOpen) = (model.CurrentCar, model.IsPurchaseInProgress, model.VisibleCarDescription);
        _topWidget.Presenter.Model.BackButtonIsVisible = model.IsBackButtonVisible && !isBuying;
        _topWidget.StartRepaintAsync();

        _camera.IsNear = isOpen;
        _loadingIndicator.SetActive(isBuying);
        Buy.Text = isBuying ? "" : "lbl_buy_btn".Localize();
        Buy.IsInteractable = car is { CanBuy: true } && !isBuying;
        Buy.Object.SetActive(car is not null);
        _price.Object.SetActive(car is not null);
        OpensAfter.Object.SetActive(car?.OpensAfter is not null);
        _empty.SetActive(car is null);
        _shortCard.Object.SetActive(car is not null && !isOpen);
        _descriptionInfoPanel.Object.SetActive(car is not null && isOpen);
        if (_descriptionVisible && !isOpen && UserInterface.Current is { Selected: null, ShowsFocus: true } keys) keys.Select(_info); // back to where the player came from
        ShowStrip(model.Cars.Count > 1, isOpen);
        if (car is null) return;

        if (isBuying) _price.DisplayAmount(car.DealerCar.Cost.Item, car.DealerCar.Cost.Amount); // never red: it may be paid already
        else _price.Display(car.DealerCar.Cost);
        if (car.OpensAfter is { } race) OpensAfter.Localize("lbl_opens_after", race.CampaignChapter.TitleId.Localize(), race.Order);
        (isOpen ? _descriptionInfoPanel : _shortCard).Repaint(car.DealerCar.Car);
        _strip.Show(model.Cars, car.DealerCar, static (tile, offer) => tile.ShowOffer(offer), offer => Presenter.OnSelectCar(offer.Car.Name), isUsable: !isBuying);
        if (model.ResetScroll) _strip.ScrollToChosen();
    }

    private void ShowStrip(bool hasCars, bool isOpen)
    {
        if (isOpen != _descriptionVisible && Object.ActiveInHierarchy)
        {
            _strip.Object.SetActive(hasCars);
            _movement.Play(isOpen ? ShowInfoAnimState : HideInfoAnimState, () => _strip.Object.SetActive(hasCars && !isOpen));
        }
        else if (!_movement.Playing)
        {
            _strip.Object.SetActive(hasCars && !isOpen);
            if (_movement.IsActiveAndEnabled) _movement.Sample01(isOpen ? ShowInfoAnimState : HideInfoAnimState, 1);
        }
        _descriptionVisible = isOpen;
    }
}
