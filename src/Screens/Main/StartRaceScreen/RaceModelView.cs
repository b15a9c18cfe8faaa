using QVX.SerializationData.Balance.Impl;
using QVX.UI.InventoryTicketStorage;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A kind of race, 436×144. One that is locked can be pressed, too: it says what opens it.</summary>
public sealed class RaceModelView : UiComponent
{
    [Authored] public Button Button { get; private set; } = null!;
    [Authored] public Image Icon { get; private set; } = null!;
    [Authored] public Label Title { get; private set; } = null!;
    [Authored] public Label Description { get; private set; } = null!;
    [Authored] public TicketStorageItem Tickets { get; private set; } = null!;
    [Authored] public SceneObject TicketPlace { get; private set; } = null!;

    /// <summary>It has just opened.</summary>
    [Authored] public SceneObject News { get; private set; } = null!;

    public SceneObject Build()
    {
        (Button, Icon, Tickets) = (new() { Role = Style.Tile }, new(), new());
        (Title, Description) = (new() { Role = Style.Tab, Fit = TextFit.Shrink }, new() { Role = Style.Detail, Wraps = true, Align = Align.TopLeft });
        TicketPlace = Tickets.BuildPlain(Place.At(24, 28, 180, 40, Align.TopRight));
        News = new("news", active: false) { Place.At(54, 20, 20, 20), new NewsDot() };
        return new("mode")
        {
            Place.Size(436, 144), this, Button, new UILockedTileClickHandler(),
            new SceneObject("icon") { Place.At(24, 30, 40, 40), Icon },
            new SceneObject("title") { Place.At(80, 28, 210, 40), Title, new Localized() },
            new SceneObject("description") { Place.At(80, 76, 330, 60), Description, new Localized() },
            TicketPlace, News,
        };
    }

    public void Setup(RaceModeModel model, Action<RaceModeBalance> onClick)
    {
        var mode = model.Balance!;
        Button.SetAction(() =>
        {
            UIClickHelper.NotifyTileClicked(Object, isLocked: !model.IsUnlocked);
            if (model.IsUnlocked) Unlocks.See(mode.Name);
            onClick(mode);
        });
        if (model.IsUnlocked) Icon.LoadFromAssetRef(mode.Icon);
        else (Icon.Sprite, Icon.Enabled) = (Vantra.Ui.Icon.Lock, true);
        Title.Localize(model.Title);
        if (model.IsUnlocked) Description.Localize(model.Title + "_desc");
        else Unlocks.Explain(mode.UnlockRequired, Description.Localize);
        News.SetActive(Unlocks.IsNew(mode.Name, mode.UnlockRequired));
        Icon.OwnColor = Title.OwnColor = model.IsUnlocked ? null : Style.QuietText;
        Description.OwnColor = model.IsUnlocked ? Style.SecondText : Style.QuietText;
        TicketPlace.SetActive(model.IsUnlocked && model.Ticket is not null);
        if (model.Ticket is not null) Tickets.Setup(model.Ticket, model.TicketCost);
    }
}
