using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The row of tabs for the kinds of tuning.</summary>
public sealed class TuningCategoriesView : UiComponent
{
    public List<TuningCategoryTabView> CategoryTabs { get; } =
    [
        new() { TuningType = TuningType.FinalDrive, Icon = Icon.Gearbox, Title = "lbl_tuning_gearbox" },
        new() { TuningType = TuningType.PowerAndTraction, Icon = Icon.Traction, Title = "lbl_power" },
        new() { TuningType = TuningType.Nitro, Icon = Icon.Nitro, Title = LocalizationKey.UpgradeNitro },
    ];

    public SceneObject Build()
    {
        var row = new SceneObject("categories") { Place.Fill(), this };
        for (var i = 0; i < CategoryTabs.Count; i++) row.Add(CategoryTabs[i].Build(Place.OnScreen(64 + 226 * i, 888, 210, 128)));
        return row;
    }

    public void Init(TuningScreenPresenter presenter)
    {
        foreach (var tab in CategoryTabs) tab.Init(presenter);
    }

    public void Repaint(TuningScreenModel model)
    {
        foreach (var tab in CategoryTabs) tab.Repaint(model);
    }
}
