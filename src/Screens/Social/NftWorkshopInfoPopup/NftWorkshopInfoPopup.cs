using System.Globalization;
using QVX.Cloud.Shared.Orvane;
using QVX.Cloud.Shared.Workshop;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Shows what a workshop in the club does for all of its members.</summary>
public sealed class NftWorkshopInfoPopup : BaseScreen<NftWorkshopInfoPopup>
{
    private static readonly string[] Rarities = ["lbl_rarity_common", "lbl_rarity_rare", "lbl_rarity_epic", "lbl_rarity_legendary", "lbl_rarity_unique"];

    private readonly RawImage _picture = new();
    private readonly Label _title = new() { Role = Style.Headline, Fit = TextFit.Shrink };
    private readonly Marks _rarity = new();
    private readonly Label _origin = new() { Role = Style.Body, Color = Style.SecondText, HasMarkup = false, Fit = TextFit.Shrink };
    private readonly Label _bonus = new() { Role = Style.RowTitle, Color = Style.Go }, _cars = new() { Role = Style.Body, Color = Style.SecondText, Wraps = true };
    private readonly UIPool<NftWorkshopInfoRow> _rows = new();
    private readonly Button _close = new() { Role = Style.Tool, Icon = Icon.Cross };

    public static async Task Show(ClubNftWorkshop place)
    {
        if (place is not { Workshop: { } workshop, Slot: { } slot }) return;
        Screen.Repaint(workshop, slot, place.Origin);
        await Open();
        if (Screens.CurrentScreen == Screen) UserInterface.Current.Select(Screen._close);
    }

    private void Repaint(CollectibleWorkshop workshop, NftWorkshopSlot slot, string origin)
    {
        _picture.LoadWorkshop(workshop.ItemId, workshop.Marks).Forget();
        (_rarity.Lit, _rarity.Color) = (workshop.Marks, TierColors.Rarity(workshop.Marks));
        _title.Localize(workshop.Title);
        _origin.Text = Rarities[workshop.Marks - 1].Localize() + (origin.Length > 0 ? $" · {origin}" : "");
        _bonus.Text = "lbl_bonuses_percents".Localize(MathF.Round(GetStrength(slot) * 100).ToString(CultureInfo.InvariantCulture));
        var data = workshop.Metadata;
        _rows.Rebuild(data is null ? [] : JobsOf(data), static (row, job, _) => row.Repaint(job));
        _cars.Text = data is null ? ""
            : data is { CarRentalSlots: 0, CarLoanSlots: 0 } ? $"{"lbl_limit_upgrade".Localize()} {data.CarUpgradeLimit}"
            : "lbl_club_cars".Localize(data.CarUpgradeLimit, data.CarRentalSlots, data.CarLoanSlots);
    }

    /// <summary>
    /// Returns how much of its bonus counts: most for the rarest workshop of a club, and less for each one after it. Others that are
    /// still being installed, or are being taken out, do not count.
    /// </summary>
    private static float GetStrength(NftWorkshopSlot slot)
    {
        var now = Services.GetTime();
        if (slot.IsUnInstalling(now)) return 0;
        var known = (Services.NftInventory.AllMeta ?? new Dictionary<string, OrvaneItemSearchResult>())
            .Where(entry => entry.Value.TokenMetadata is not null).ToDictionary(entry => entry.Key, entry => entry.Value.TokenMetadata!);
        var slots = (Services.Club.ClubWorkshopService.NftSlots ?? []).Where(other => (other.IsReady(now) || other.Equals(slot)) && other.ItemId is not null && known.ContainsKey(other.ItemId));
        var settings = Services.User.GameContext?.GameBalance.ClubNftWorkshopsSettings ?? [];
        return settings is [] ? 1 : slots.GetNftSlotBonusMultiplier(slot, known, settings);
    }

    private static IEnumerable<NftWorkshopInfoRow.Job> JobsOf(OrvaneTokenMetadata data)
    {
        NftWorkshopInfoRow.Job[] jobs =
        [
            new("lbl_customization_btn", data.CustomizationCostEfficiency, data.CustomizationSpeedBonus, data.CustomizationSlotsCount),
            new("lbl_condition_servicing", data.ServicingCostEfficiency, data.ServicingSpeedBonus, data.ServicingSlotsCount),
            new("lbl_repair_name", data.RepairCostEfficiency, data.RepairSpeedBonus, data.RepairSlotsCount),
            new("lbl_upgrade_name", data.UpgradeCostEfficiency, data.UpgradeSpeedBonus, data.UpgradeSlotsCount),
        ];
        return jobs.Where(job => job.IsDone);
    }

    [Address("Screens/NftWorkshopInfoPopup")]
    private static SceneObject Template() => new NftWorkshopInfoPopup { Options = { OpenAsPopup = true } }.Build();

    private SceneObject Build() => PopupFrame.Build(new("WorkshopInfo") { this },
        1000,
        new SceneObject("head")
        {
            Place.Size(height: 144), new SceneObject("picture") { Place.At(-24, 0, 192, 144), _picture },
            new SceneObject("title") { Place.At(176, 2, 640, 80), _title, new Localized() }, new SceneObject("rarity") { Place.At(176, 98, 120, 8), _rarity },
            new SceneObject("origin") { Place.At(330, 84, 560, 36), _origin }, new SceneObject("close") { Place.At(0, 0, 64, 64, Align.TopRight), _close.AddClick(() => Close().Forget()) },
        },
        new SceneObject("bonus") { Place.Size(height: 88), new Panel { Role = SocialPieces.FactBox }, new SceneObject("text") { Place.Fill(28, 0, 28), _bonus } },
        new SceneObject("jobs")
        {
            new Column { Stretches = true },
            new SceneObject("heads")
            {
                Place.Size(height: 36), Head("lbl_club_costs", Place.At(NftWorkshopInfoRow.CostsEnd - 240, 0, 240, 30)),
                Head("lbl_club_speed", Place.At(NftWorkshopInfoRow.SpeedEnd - 200, 0, 200, 30)), Head("lbl_workshop_slots", Place.At(0, 0, 200, 30, Align.TopRight)),
            },
            _rows.First(static () => new NftWorkshopInfoRow().Build()),
        },
        new SceneObject("cars") { _cars });

    private static SceneObject Head(string key, RectTransform place) =>
        new(key) { place, new Label { Role = Style.Caption, Color = Style.SecondText, Align = Align.MiddleRight, Fit = TextFit.Shrink }, new Localized(key) };
}
