using QVX.SerializationData.Balance.Impl;
using QVX.UI.InventoryTicketStorage;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The card of a race mode, 436×144. A locked one can be pressed too, and says what unlocks it.</summary>
public sealed class RaceModelView : UiComponent
{
    private readonly Label _title = new() { Role = Style.Tab, Fit = TextFit.Shrink };
    private readonly Label _description = new() { Role = Style.Detail, Wraps = true, Align = Align.TopLeft };
    private readonly TicketStorageItem _tickets = new();
    private SceneObject _ticketPlace = null!;

    /// <summary>Marks a mode that was unlocked and is not opened yet.</summary>
    private readonly SceneObject _news = new("news", active: false) { Place.At(54, 20, 20, 20), new NewsDot() };

    public Button Button { get; } = new() { Role = Style.Tile };
    public Image Icon { get; } = new();

    public SceneObject Build()
    {
        _ticketPlace = _tickets.BuildPlain(Place.At(24, 28, 180, 40, Align.TopRight));
        return new("mode")
        {
            Place.Size(436, 144), this, Button, new UILockedTileClickHandler(),
            new SceneObject("icon") { Place.At(24, 30, 40, 40), Icon },
            new SceneObject("title") { Place.At(80, 28, 210, 40), _title, new Localized() },
            new SceneObject("description") { Place.At(80, 76, 330, 60), _description, new Localized() },
            _ticketPlace, _news,
        };
    }

    public void Setup(RaceModeModel model, Action<RaceModeBalance> onClick)
    {
        var mode = model.Balance!;
        Button.SetAction(() =>
        {
            UIClickHelper.NotifyTileClicked(Object, isLocked: !model.IsUnlocked);
            if (model.IsUnlocked) Unlocks.MarkSeen(mode.Name);
            onClick(mode);
        });
        if (model.IsUnlocked) Icon.LoadFromAssetRef(mode.Icon);
        else (Icon.Sprite, Icon.Enabled) = (Vantra.Ui.Icon.Lock, true);
        _title.Localize(model.Title);
        if (model.IsUnlocked) _description.Localize(model.Title + "_desc");
        else Unlocks.Explain(mode.UnlockRequired, _description.Localize);
        _news.SetActive(Unlocks.IsNew(mode.Name, mode.UnlockRequired));
        Icon.OwnColor = _title.OwnColor = model.IsUnlocked ? null : Style.QuietText;
        _description.OwnColor = model.IsUnlocked ? Style.SecondText : Style.QuietText;
        _ticketPlace.SetActive(model.IsUnlocked && model.Ticket is not null);
        if (model.Ticket is not null) _tickets.Setup(model.Ticket, model.TicketCost);
    }
}
