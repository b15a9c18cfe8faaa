using Vantra;
using Vantra.Ui;

namespace QVX.UI.Language;

/// <summary>All languages. A press shows the game in one; it stays when the player applies it.</summary>
public sealed class SettingsSelectLanguageWidget : WidgetPresenter<LanguageWidgetModel, LanguageWidgetPresenter>
{
    private readonly UIPool<SelectLanguageItem> _items = new(notUseInstance: true);

    [Authored] public SelectLanguageItem ItemInstance { get; private set; } = null!;
    [Authored] public required Button ApplyButton { get; init; }

    protected override bool FollowsData => false;

    public SceneObject Build(RectTransform place)
    {
        ItemInstance = new();
        ToggleGroup group = new();
        return new("languages") { place, this, group, new Column { Stretches = true, Spacing = 8 }, ItemInstance.Build(Place.Size(0, 84), group) };
    }

    protected override void OnWake()
    {
        ItemInstance.Object.SetActive(false);
        ApplyButton.AddClick(Presenter.ApplyLanguage);
    }

    protected override void OnDisable()
    {
        Presenter.RestoreLanguage();
        ApplyButton.SetActiveSafety(false);
        base.OnDisable();
    }

    protected override void Repaint(LanguageWidgetModel model)
    {
        ApplyButton.SetActiveSafety(model.CurrentLanguage != model.DefaultLanguage);
        RebuildLanguages(model);
    }

    public void RebuildLanguages(LanguageWidgetModel model) => _items.Rebuild(
        model.Languages, ItemInstance,
        (item, language, position) =>
        {
            var index = model.IndexLanguage[position];
            item.Repaint(language);
            item.Select(index == model.CurrentLanguage);
            item.InUse.SetActive(index == model.DefaultLanguage && index != model.CurrentLanguage);
        },
        (item, position) => item.SetAction(() =>
        {
            Presenter.SelectLanguage(model.IndexLanguage[position]);
            StartRepaintAsync();
        }));
}
