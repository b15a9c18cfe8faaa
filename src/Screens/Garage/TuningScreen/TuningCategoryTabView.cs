using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The tab of a kind of tuning. A locked one can be pressed too, and says what is missing.</summary>
public sealed class TuningCategoryTabView : UiComponent
{
    public CustomizeTile Tile { get; } = new();

    public required TuningType TuningType { get; init; }
    public required Sprite Icon { get; init; }

    /// <summary>Localization key.</summary>
    public required string Title { get; init; }

    public SceneObject Build(RectTransform place)
    {
        var tile = Tile.Build(place);
        tile.Name = $"{TuningType}";
        tile.Add(this);
        return tile;
    }

    public void Init(TuningScreenPresenter presenter) => Tile.Button.AddClick(() => OnTabClick(presenter));

    public void Repaint(TuningScreenModel model) => Tile.Repaint(Icon, Title, isLocked: model.IsTabLocked(TuningType), isChosen: TuningType == model.TuningType);

    private void OnTabClick(TuningScreenPresenter presenter)
    {
        if (presenter.Model.IsTabLocked(TuningType)) InfoPopup.Open("lbl_tuning_nitro_locked");
        else presenter.ChangeTab(TuningType);
    }
}
