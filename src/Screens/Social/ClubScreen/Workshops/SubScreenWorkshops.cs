using System.Numerics;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The places for workshops in the club.</summary>
public sealed class SubScreenWorkshops : UiComponent
{
    private readonly Label _countNftWorkshops = new() { Role = Style.Caption, Color = Style.SecondText };
    private readonly SceneObject _loadingIndicator = new("waiting", active: false) { Place.Fill(), new LoadingIndicator() };
    private readonly UIPool<ClubWorkshopItem> _places = new();
    private readonly UIPool<ClubWorkshopSlot> _lockedPlaces = new();
    private ClubScreenPresenter _presenter = null!;

    public Button InfoButton { get; } = new() { Role = Style.Tool, Icon = Icon.Info };
    public SceneObject LockedPlaces { get; private set; } = null!;

    public SceneObject Build(RectTransform place)
    {
        LockedPlaces = new("later")
        {
            new Column { Stretches = true, Spacing = 16, Padding = new(0, 24, 0, 40) },
            new SceneObject("caption") { new Label { Role = Style.Caption, Color = Style.SecondText }, new Localized("lbl_club_more") },
            new SceneObject("all") { new Grid { CellSize = new Vector2(210, 128), Columns = 5, Spacing = 16 }, _lockedPlaces.First(static () => new ClubWorkshopSlot().Build()) },
        };
        return new("workshops")
        {
            place, this, new SceneObject("count") { Place.Across(0, 40, right: 80), _countNftWorkshops, new Localized() },
            new SceneObject("help") { Place.At(0, -4, 48, 48, Align.TopRight), InfoButton },
            ScrollList.Build("all", Place.Fill(top: 48), new Column { Stretches = true },
                new SceneObject("places") { new Grid { CellSize = new Vector2(549, 152), Columns = 2, Spacing = 16 }, _places.First(static () => new ClubWorkshopItem().Build()) }, LockedPlaces),
            _loadingIndicator,
        };
    }

    public void Init(ClubScreenPresenter presenter)
    {
        _presenter = presenter;
        InfoButton.AddClick(presenter.OnWorkshopsInfoButton);
    }

    public void Repaint(ClubWorkshopsModel model)
    {
        _countNftWorkshops.Localize(model.IsLoading ? "" : "lbl_workshops_amount", model.UsedSlots, model.CountSlots);
        _loadingIndicator.SetActive(model.IsBusy || model.IsLoading);
        var (places, locked) = (model.Items.Where(IsUnlocked), model.Items.Where(item => !IsUnlocked(item)).ToArray());
        _places.Rebuild(places, static (item, place, _) => item.RepaintWorkshop(place), (item, _) => item.Setup(_presenter));
        _lockedPlaces.Rebuild(locked, static (_, _, _) => { }, (item, _) => item.SetAction(_presenter.OnLockedWorkshop));
        LockedPlaces.SetActive(locked.Length > 0);
    }

    private static bool IsUnlocked(ClubNftWorkshop place) => place.State != ClubNftWorkshop.StateSlot.Locked;
}
