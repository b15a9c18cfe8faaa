using Vantra;
using Vantra.Ui;

namespace QVX.UI.Language;

/// <summary>All languages. A press shows the game in one; it stays when the player applies it.</summary>
public sealed class SettingsSelectLanguageWidget : WidgetPresenter<LanguageWidgetModel, LanguageWidgetPresenter>
{
    private readonly UIPool<SelectLanguageItem> _items = new();

    public Button ApplyButton { get; } = new() { Role = Style.Primary };

    protected override bool FollowsData => false;

    public SceneObject Build(RectTransform place)
    {
        ToggleGroup group = new();
        return new("languages") { place, this, group, new Column { Stretches = true, Spacing = 8 }, _items.First(() => new SelectLanguageItem().Build(Place.Size(0, 84), group)) };
    }

    /// <summary>The word that another language waits for, in the place of a screen's main button.</summary>
    public SceneObject BuildApply() =>
        new("apply", active: false) { Place.MainAnswer, ApplyButton.AddClick(Presenter.ApplyLanguage), new Localized("lbl_settings_apply_btn") };

    protected override void OnDisable()
    {
        Presenter.RestoreLanguage();
        ApplyButton.Object.SetActive(false);
        base.OnDisable();
    }

    protected override void Repaint(LanguageWidgetModel model)
    {
        ApplyButton.Object.SetActive(model.CurrentLanguage != model.DefaultLanguage);
        RebuildLanguages(model);
    }

    public void RebuildLanguages(LanguageWidgetModel model) => _items.Rebuild(model.Languages, (item, language, position) =>
    {
        var index = model.IndexLanguage[position];
        item.Repaint(language);
        item.Select(index == model.CurrentLanguage);
        item.SetInUse(index == model.DefaultLanguage && index != model.CurrentLanguage);
        item.SetAction(() =>
        {
            Presenter.SelectLanguage(index);
            StartRepaintAsync();
        });
    });
}

/// <summary>Languages by their place among all that the game knows, as the settings store them.</summary>
public sealed class LanguageWidgetModel
{
    /// <summary>In force; it comes back when the player leaves without a choice.</summary>
    public int DefaultLanguage { get; set; }

    /// <summary>The one that is shown now.</summary>
    public int CurrentLanguage { get; set; }

    /// <summary>Each in its own words.</summary>
    public List<string> Languages { get; } = [];

    /// <summary>For each of <see cref="Languages"/> its place among all.</summary>
    public List<int> IndexLanguage { get; } = [];
}
