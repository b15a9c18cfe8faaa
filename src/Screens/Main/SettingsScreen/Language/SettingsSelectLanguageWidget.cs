using Vantra;
using Vantra.Ui;

namespace QVX.UI.Language;

/// <summary>Lists all languages. Selecting one previews it; it stays only if the player applies it.</summary>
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

    /// <summary>Builds the button that applies a previewed language, in the place of a screen's main button.</summary>
    public SceneObject BuildApply() =>
        new("apply", active: false) { Place.MainButton, ApplyButton.AddClick(Presenter.ApplyLanguage), new Localized("lbl_settings_apply_btn") };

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

/// <summary>Languages by their index in <see cref="Locales.All"/>, as the settings store them.</summary>
public sealed class LanguageWidgetModel
{
    /// <summary>The applied language; restored if the player leaves without applying another.</summary>
    public int DefaultLanguage { get; set; }

    /// <summary>The language that is shown now, maybe as a preview.</summary>
    public int CurrentLanguage { get; set; }

    /// <summary>The name of each language in that language.</summary>
    public List<string> Languages { get; } = [];

    /// <summary>For each of <see cref="Languages"/>, its index among all.</summary>
    public List<int> IndexLanguage { get; } = [];
}
