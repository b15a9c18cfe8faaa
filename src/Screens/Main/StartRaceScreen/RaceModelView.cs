using QVX.SerializationData.Balance.Impl;
using SerializationData.Balance.Impl.Campaign;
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

    public SceneObject Build()
    {
        (Button, Icon, Tickets) = (new() { Role = Style.Tile }, new(), new());
        (Title, Description) = (new() { Role = Style.Tab, Fit = TextFit.Shrink }, new() { Role = Style.Detail, Wraps = true, Align = Align.TopLeft });
        TicketPlace = Tickets.BuildPlain(Place.At(24, 28, 180, 40, Align.TopRight));
        return new("mode")
        {
            Place.Size(436, 144), this, Button, new UILockedTileClickHandler(),
            new SceneObject("icon") { Place.At(24, 30, 40, 40), Icon },
            new SceneObject("title") { Place.At(80, 28, 210, 40), Title, new Localized() },
            new SceneObject("description") { Place.At(80, 76, 330, 60), Description, new Localized() },
            TicketPlace,
        };
    }

    public void Setup(RaceModeModel model, Action<RaceModeBalance> onClick)
    {
        var mode = model.Balance!;
        Button.SetAction(() =>
        {
            UIClickHelper.NotifyTileClicked(Object, isLocked: !model.IsUnlocked);
            onClick(mode);
        });
        if (model.IsUnlocked) Icon.LoadFromAssetRef(mode.Icon);
        else (Icon.Sprite, Icon.Enabled) = (Vantra.Ui.Icon.Lock, true);
        Title.Localize(model.Title);
        if (model.IsUnlocked) Description.Localize(model.Title + "_desc");
        else if (FindKey(mode) is { } key) Description.Localize("lbl_campaign_next", key.CampaignChapter.TitleId.Localize(), key.Order, CountRaces(key.CampaignChapter));
        else Description.Localize("lbl_mode_unlock");
        Icon.OwnColor = Title.OwnColor = model.IsUnlocked ? null : Style.QuietText;
        Description.OwnColor = model.IsUnlocked ? Style.SecondText : Style.QuietText;
        TicketPlace.SetActive(model.IsUnlocked && model.Ticket is not null);
        if (model.Ticket is not null) Tickets.Setup(model.Ticket, model.TicketCost);
    }

    /// <summary>The race that opens it when it is won.</summary>
    private static CampaignRaceBalance? FindKey(RaceModeBalance mode) =>
        Services.Player.Context!.GameBalance.CampaignRaces.FirstOrDefault(race => race.GrantedUnlock == mode.UnlockRequired);

    private static int CountRaces(CampaignChapterBalance chapter) => Services.Player.Context!.GameBalance.CampaignRaces.Count(race => race.CampaignChapter == chapter);
}
