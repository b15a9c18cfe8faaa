using System.Globalization;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Spark plugs of one kind: a card of 360×428, or the details beside the cards.</summary>
public sealed class NftSparkItemView : UIItemPool
{
    private Label _title = null!;
    private Label? _subtitle;
    private string? _picture;

    public Label Count { get; private set; } = null!;
    public RawImage Image { get; private set; } = null!;
    public Marks Marks { get; private set; } = null!;
    public Toggle? Toggle { get; private set; }

    public SceneObject BuildCard(RectTransform place, ToggleGroup group)
    {
        (_title, Count, Image, Marks) = (new() { Role = Style.CardName, Fit = TextFit.Shrink }, new() { Role = Style.Figure, Align = Align.MiddleRight }, new(), new());
        Toggle = new() { Shape = ToggleShape.Button, Role = Style.Tile, Group = group };
        return new("plug")
        {
            place, this, Toggle,
            new SceneObject("picture") { Place.At(-20, 12, 400, 300), Image },
            new SceneObject("title") { Place.At(24, 334, 230, 44), _title, new Localized() },
            new SceneObject("marks") { Place.At(24, 390, 120, 8), Marks },
            new SceneObject("count") { Place.At(24, 334, 100, 56, Align.TopRight), Count },
        };
    }

    public SceneObject BuildDetails(RectTransform place, Label description)
    {
        (_title, Count, Image, Marks) = (new() { Role = Style.PanelCaption }, new() { Role = Style.Figure, Align = Align.MiddleRight }, new(), new());
        _subtitle = new() { Role = Style.CardHeadline, Fit = TextFit.Shrink };
        (description.Role, description.Color, description.Wraps, description.Align) = (Style.Body, Style.SecondText, true, Align.TopLeft);
        return new("details")
        {
            place, this, new Panel(),
            new SceneObject("picture") { Place.At(-42, 16, 520, 390), Image },
            new SceneObject("rarity") { Place.Across(440, 28, 28, 28), _title, new Localized() },
            new SceneObject("title") { Place.Across(472, 60, 28, 28), _subtitle, new Localized() },
            new SceneObject("marks") { Place.At(28, 548, 120, 8), Marks },
            new SceneObject("line") { Place.Across(588, 1, 28, 28), new Image { Color = Style.Track } },
            new SceneObject("text") { Place.Across(612, 130, 28, 28), description, new Localized() },
            new SceneObject("have") { Place.Across(800, 48, 28, 160), new Label { Role = Style.Body, Color = Style.SecondText }, new Localized("lbl_you_have") },
            new SceneObject("count") { Place.At(28, 800, 120, 48, Align.TopRight), Count },
        };
    }

    public void Repaint(NFTInventoryItemModel model)
    {
        if (Toggle.Exists()) Toggle.SetSilently(false);
        _title.Localize(model.Spark is { IsModifier: true } ? "lbl_collection_modifier" : model.RarityKey());
        if (_subtitle.Exists())
        {
            _subtitle.Localize(model.SubTitle);
            _title.OwnColor = model.RarityColor;
        }
        Count.Text = (_subtitle.Exists() ? "" : "×") + (model.Spark?.Count ?? 0).ToString(CultureInfo.InvariantCulture);
        Marks.Show(model);
        if (_picture != model.ImageSrc) Image.LoadPicture(model).Forget();
        _picture = model.ImageSrc;
    }

    public void SetAction(Action onSelectItem)
    {
        if (Toggle.Exists())
            Toggle.SetAction(isOn =>
            {
                if (isOn) onSelectItem();
            });
    }

    public override void Select(bool selected, bool immediately)
    {
        if (Toggle.Exists()) Toggle.SetSilently(selected);
    }
}
