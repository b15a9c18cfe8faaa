using System.Globalization;
using QVX.Cloud.Shared.Orvane;
using QVX.Cloud.Shared.Workshop;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>What a workshop in the club does for all of its members.</summary>
public sealed class NftWorkshopInfoPopup : BaseScreen<NftWorkshopInfoPopup>
{
    private static readonly string[] Rarities = ["lbl_rarity_common", "lbl_rarity_rare", "lbl_rarity_epic", "lbl_rarity_legendary", "lbl_rarity_unique"];

    private readonly UIPool<NftWorkshopInfoRow> _rows = new();

    [Authored] public required Gradient Picture { get; init; }
    [Authored] public required Label Title { get; init; }
    [Authored] public required Marks Rarity { get; init; }
    [Authored] public required Label Origin { get; init; }
    [Authored] public required Label Bonus { get; init; }
    [Authored] public required NftWorkshopInfoRow Row { get; init; }
    [Authored] public required Label Cars { get; init; }
    [Authored] public required Button CloseButton { get; init; }

    public static async Task Show(ClubNftWorkshop place)
    {
        if (place is not { Workshop: { } workshop, Slot: { } slot }) return;
        Screen.Repaint(workshop, slot, place.OwnerName);
        await Open();
        if (Screens.CurrentScreen == Screen) GameLoop.Current.Part<Interface>().Select(Screen.CloseButton);
    }

    protected override void OnWake() => CloseButton.SetAction(() => Close().Forget());

    private void Repaint(ClubWorkshopPiece workshop, NftWorkshopSlot slot, string owner)
    {
        var color = Ladders.Rarity(workshop.Marks);
        (Picture.First, Picture.Second) = (color, Color.Lerp(color, Style.Ink, .45f));
        (Rarity.Lit, Rarity.Color) = (workshop.Marks, color);
        Title.Localize(workshop.Title);
        Origin.Text = $"{Rarities[workshop.Marks - 1].Localize()} · {(owner.Length > 0 ? "lbl_club_from".Localize(owner) : "lbl_club_from_you".Localize())}";
        Bonus.Text = "lbl_bonuses_percents".Localize(MathF.Round(GetStrength(slot) * 100).ToString(CultureInfo.InvariantCulture));
        if (workshop.Metadata is not { } data) return;
        _rows.Rebuild(JobsOf(data), Row, static (row, job, _) => row.Repaint(job));
        Cars.Text = "lbl_club_cars".Localize(data.CarUpgradeLimit, data.CarRentalSlots, data.CarLoanSlots);
    }

    /// <summary>The rarest workshop of a club counts most, and each after it less.</summary>
    private static float GetStrength(NftWorkshopSlot slot)
    {
        var known = (Services.NftInventory.AllMeta ?? new Dictionary<string, OrvaneItemSearchResult>())
            .Where(entry => entry.Value.TokenMetadata is not null).ToDictionary(entry => entry.Key, entry => entry.Value.TokenMetadata!);
        var slots = (Services.Club.ClubWorkshopService.NftSlots ?? []).Where(other => other.ItemId is not null && known.ContainsKey(other.ItemId));
        var settings = Services.Player.Context?.GameBalance.ClubNftWorkshopsSettings ?? [];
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
}
