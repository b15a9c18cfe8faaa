using QVX.SerializationData.Balance.Impl;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The row of upgrade kinds, one of which is selected.</summary>
public sealed class UpgradeCategoriesView : UiComponent
{
    public List<UpgradeCategoryView> Views { get; } = [];

    public SceneObject Build()
    {
        var row = new SceneObject("categories") { Place.Fill(), this };
        foreach (var type in Enum.GetValues<UpgradeType>())
        {
            UpgradeCategoryView view = new();
            row.Add(view.Build(64 + 226 * (int)type, type));
            Views.Add(view);
        }
        return row;
    }

    public void Init(Action<UpgradeType> onSelect)
    {
        foreach (var view in Views) view.Button.AddClick(() => onSelect(view.UpgradeType));
    }

    public void Repaint(CarUpgradeScreenModel model)
    {
        foreach (var view in Views) view.Repaint(model.Categories[(int)view.UpgradeType], view.UpgradeType == model.SelectedType);
    }
}
