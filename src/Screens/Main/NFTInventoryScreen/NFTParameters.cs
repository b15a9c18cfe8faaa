using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The parameters of a workshop, in four groups.</summary>
public sealed class NFTParameters : UiComponent
{
    private readonly UIPool<UIParameterSection> _poolItems = new();

    public SceneObject Build(RectTransform place)
    {
        return new("parameters")
        {
            place, this, new Grid { Columns = 2, CellSize = new(500, 244), Spacing = 42, RowSpacing = 8 },
            _poolItems.First(static () => new UIParameterSection().Build(Place.Size(500, 244))),
        };
    }

    public void Repaint(NFTInventoryItemModel? item) => _poolItems.Rebuild(
        item?.ParamSections ?? [], static (section, data, _) => section.Repaint(data.Name, data.Params.Select(static param => param with { Val = MathF.Min(param.Val, 1) })));
}
