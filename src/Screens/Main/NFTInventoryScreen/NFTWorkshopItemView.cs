using QVX.NftWorkshop;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A workshop: a row of 436×152 in a list, or the head of its details.</summary>
public class NFTWorkshopItemView : UIItemPool
{
    private NFTInventoryItemModel? _shown;

    public Label Title { get; protected set; } = null!;
    public RawImage Image { get; protected set; } = null!;
    public Marks Marks { get; protected set; } = null!;
    public Label? Subtitle { get; protected set; }
    public Label? State { get; protected set; }
    public Button? Button { get; protected set; }
    public Label? Edition { get; protected set; }
    public NftOwnerWidget? OwnerWidget { get; protected set; }

    public SceneObject BuildRow(RectTransform place)
    {
        (Title, Image, Marks, Button) = (new() { Role = Style.RowTitle, Fit = TextFit.Shrink }, new(), new(), new() { Role = Style.Tile });
        State = new() { Role = Style.Detail };
        return new("workshop")
        {
            place, this, Button,
            new SceneObject("picture") { Place.At(12, 14, 165, 124), Image },
            new SceneObject("title") { Place.At(186, 24, 234, 40), Title, new Localized() },
            new SceneObject("marks") { Place.At(186, 76, 120, 8), Marks },
            new SceneObject("state") { Place.At(186, 100, 234, 32), State, new Localized() },
        };
    }

    public SceneObject BuildDetails(RectTransform place)
    {
        (Title, Image, Marks, OwnerWidget) = (new() { Role = Style.Headline, Fit = TextFit.Shrink }, new(), new(), new());
        (Subtitle, Edition) = (new() { Role = Style.PanelCaption }, new() { Role = Style.RowTitle });
        return new("workshop")
        {
            place, this,
            new SceneObject("picture") { Place.At(12, -14, 380, 285), Image },
            new SceneObject("rarity") { Place.At(420, 26, 600, 28), Subtitle, new Localized() },
            new SceneObject("title") { Place.At(420, 54, 660, 80), Title, new Localized() },
            new SceneObject("marks") { Place.At(420, 146, 120, 8), Marks },
            OwnerWidget.Build(Place.At(420, 174, 660, 40)),
            new SceneObject("edition")
            {
                Place.At(420, 212, 660, 40),
                new SceneObject("title") { Place.At(0, 0, 140, 40), new Label { Role = Style.Detail, Color = Style.QuietText }, new Localized("lbl_collection_edition") },
                new SceneObject("name") { Place.At(142, 0, 500, 40), Edition },
            },
        };
    }

    /// <param name="onClick">Null for a workshop that is only shown.</param>
    public void Repaint(NFTInventoryItemModel model, bool selected, Action<NFTWorkshopItemView, NFTInventoryItemModel>? onClick)
    {
        if (Button.Exists()) Button.SetAction(onClick is null ? null : () => onClick(this, model));
        Title.Localize(model.Name);
        Marks.Show(model);
        Subtitle.Localize(model.RarityKey());
        if (Subtitle.Exists()) Subtitle.OwnColor = model.RarityColor;
        State.Localize(StateToLocalizeLable(model.Workshop?.State ?? WorkshopState.Unknown));
        if (State.Exists()) State.OwnColor = model.Workshop?.State switch { WorkshopState.SetForSale => Style.Wait, WorkshopState.CanBeInstalled => Style.Good, _ => Style.SecondText };
        if (Edition.Exists())
        {
            Edition.Text = model.Edition ?? "";
            Edition.Object.Parent!.SetActive(!string.IsNullOrEmpty(model.Edition));
        }
        if (OwnerWidget.Exists()) OwnerWidget.Repaint(model.NftId, model.OwnerId);
        Select(selected, immediately: true);
        if (_shown?.ItemId != model.ItemId) Image.LoadPicture(model).Forget();
        _shown = model;
    }

    public override void Select(bool selected, bool immediately)
    {
        if (Button.Exists()) Button.IsChosen = selected;
    }

    public static string StateToLocalizeLable(WorkshopState state) => state switch
    {
        WorkshopState.CanBeInstalled => "lbl_collection_ready",
        WorkshopState.SetForSale => LocalizationKey.WorkshopStatusForSale,
        WorkshopState.Installed => "lbl_collection_in_club",
        _ => "",
    };
}
