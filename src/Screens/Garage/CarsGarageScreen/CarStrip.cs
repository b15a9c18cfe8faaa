using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// A row of cars, 1340×168, that fades out at its ends and scrolls if there are more. Moving the focus to a car chooses it:
/// <code>strip.Show(model.Cars, model.CurrentCar, static (tile, car) => tile.Show(car), presenter.OnSelectCar)</code>
/// </summary>
public sealed class CarStrip : UiComponent
{
    private readonly UIPool<CarTile> _tiles = new();
    private Action<int>? _choose;
    private int _count, _chosen;
    private Control? _focus;

    public ScrollView Scroll => Get<ScrollView>()!;
    public Control? Chosen => _chosen < 0 ? null : _tiles[_chosen].Button;

    /// <summary>The button with the action for the chosen car. Pressing a tile moves the focus to it if it is usable.</summary>
    public Button? Main { get; set; }

    /// <param name="first">Objects to place before the cars.</param>
    public SceneObject Build(RectTransform place, params ReadOnlySpan<SceneObject> first)
    {
        var strip = ScrollStrip.Build(place, spacing: 16, out _, [.. first, _tiles.First(static () => new CarTile().Build(Place.Size(210, 168)))]);
        strip.Add(this);
        return strip;
    }

    public void Show<T>(IReadOnlyList<T> cars, T? chosen, Action<CarTile, T> paint, Action<T> choose, bool isUsable = true)
    {
        (_count, _chosen, _choose) = (cars.Count, -1, i => choose(cars[i]));
        _tiles.Rebuild(cars, (tile, car, i) =>
        {
            var isChosen = Equals(car, chosen);
            if (isChosen) _chosen = i;
            tile.Button.SetAction(() =>
            {
                choose(car);
                if (Main is { IsUsable: true }) UserInterface.Current.Select(Main);
            });
            tile.Button.IsInteractable = isUsable;
            paint(tile, car);
            tile.SetChosen(isChosen);
        });
    }

    /// <summary>Scrolls by the relative position of the car, which is right even before the layout is complete.</summary>
    public void ScrollToChosen() => Scroll.Position = new(_chosen > 0 ? (float)_chosen / (_count - 1) : 0, 0);

    protected override void Update()
    {
        var keys = UserInterface.Current;
        var (before, now) = (IndexOf(_focus), IndexOf(_focus = keys.Selected));
        if (now < 0 || now == before || now == _chosen || Input.IsPointerHeld()) return;
        if (before >= 0 || _chosen < 0)
        {
            _choose!(now);
            return;
        }
        // When the focus comes from elsewhere, it goes to the chosen car first.
        keys.Select(_focus = _tiles[_chosen].Button);
        Scroll.Show(_tiles[_chosen].Rect);
    }

    private int IndexOf(Control? control)
    {
        for (var i = 0; i < _count && control is not null; i++)
            if (_tiles[i].Button == control) return i;
        return -1;
    }
}
