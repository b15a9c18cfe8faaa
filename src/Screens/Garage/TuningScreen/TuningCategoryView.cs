using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The editor of one kind of tuning. Its effect is drawn in the chart.</summary>
public abstract class TuningCategoryView(TuningType type) : UiComponent
{
    protected TuningType TuningType => type;

    public void Repaint(TuningScreenModel model)
    {
        Object.SetActive(model.TuningType == type);
        if (model.TuningType == type) RepaintInternal(model);
    }

    protected abstract void RepaintInternal(TuningScreenModel model);
}
