using QVX.Cloud.Shared.Workshop;
using Vantra;
using Vantra.Ui;

namespace QVX.UI.TimersScreen.View;

/// <summary>A card for a car in the workshop, 436×192: the work, the remaining time, and the price to finish now.</summary>
public sealed class TimersSkipItemView : UiComponent
{
    private const float Gap = 16;

    private readonly UIClass _carTier = new();
    private readonly ProgressBar _bar = new() { Color = Style.Wait };
    private readonly Label _serviceType = new() { Role = Style.Detail, Color = Style.SecondText, Fit = TextFit.Shrink };
    private readonly SceneObject _servicePlace = new("place") { new Label { Role = Style.Note, Color = Style.SecondText, Fit = TextFit.Shrink }, new Localized("lbl_work_club") };

    private WorkshopJob? _work;

    public Panel Panel { get; } = new();
    public Label CarName { get; } = new() { Role = Style.RowTitle, Fit = TextFit.Shrink };
    public Countdown Time { get; } = new();
    public Image Icon { get; } = new() { Color = Style.SecondText };
    public SkipButton Skip { get; } = new();

    public SceneObject Build() => new("work")
    {
        Place.Size(436, 192 + Gap), this, new SceneObject("card") { Place.Across(0, 192), Panel },
        _carTier.Build(24, 22, 40),
        new SceneObject("car") { Place.At(82, 18, 200, 48), CarName },
        Time.Build(Place.At(288, 18, 120, 48)),
        new SceneObject("bar") { Place.At(24, 82, 384, 8), _bar },
        new SceneObject("icon") { Place.At(24, 126, 28, 28), Icon },
        new SceneObject("words") { Place.At(62, 106, 130, 68), new Column { Align = Align.MiddleLeft, Stretches = true }, new SceneObject("type") { _serviceType, new Localized() }, _servicePlace },
        Skip.Build(Place.At(202, 112, 200, 56)),
    };

    public void Repaint(TimersSkipData data, bool isBeingSkipped)
    {
        var (car, slot) = (data.CarStateObject.State, data.Slot);
        _work = (WorkshopJob.Of(car) ?? new(slot.SlotType, slot.HoldUntil, default)) with { End = slot.HoldUntil };
        Panel.Role = data.IsCurrentSelectedCar ? Style.Tile.Chosen!.Box! : Style.Panel;
        _carTier.Set(car.Balance.CarClass);
        CarName.Text = $"{car.Balance.Brand.BrandName} {car.Balance.CarName}";
        Icon.Sprite = _work.Icon;
        _serviceType.Localize(slot.SlotType switch
        {
            WorkshopSlotType.Upgrade => LocalizationKey.ServiceUpgrade,
            WorkshopSlotType.Customization => LocalizationKey.ServiceCustomization,
            _ => LocalizationKey.ServiceMaintenance,
        });
        _servicePlace.SetActive(slot.WorkshopType == WorkshopType.ClubWorkshop);
        Time.Show(slot.HoldUntil);
        Skip.Show(slot.HoldUntil);
        Skip.Button.IsInteractable = !isBeingSkipped;
        Update();
    }

    protected override void Update()
    {
        if (_work is not null) _bar.Value = MathF.Round(_work.Progress * 384) / 384;
    }
}
