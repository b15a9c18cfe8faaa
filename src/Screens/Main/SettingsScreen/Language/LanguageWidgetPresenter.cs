using Vantra;
using Vantra.Ui;

namespace QVX.UI.Language;

public sealed class LanguageWidgetPresenter : Presenter<LanguageWidgetModel>
{
    /// <summary>Loads the list of languages, once.</summary>
    public Task LoadLanguages()
    {
        if (Model.Languages.Count > 0) return Task.CompletedTask;
        for (var i = 0; i < Locales.All.Count; i++)
        {
            var locale = Locales.All[i];
            if (locale == Locales.Selected) Model.DefaultLanguage = Model.CurrentLanguage = i;
            if (!SettingsData.IsValidLanguage(locale.Code)) continue;
            Model.Languages.Add(locale.NativeName);
            Model.IndexLanguage.Add(i);
        }
        return Task.CompletedTask;
    }

    public override Task UpdateModel() => LoadLanguages();

    public void SelectLanguage(int index)
    {
        Model.CurrentLanguage = index;
        Services.Settings.LoadLanguage(index);
    }

    public void ApplyLanguage()
    {
        Model.DefaultLanguage = Model.CurrentLanguage;
        Services.Settings.CurrentLanguage = Model.DefaultLanguage;
        Services.Settings.Save();
        SettingsScreen.Close().Forget();
    }

    public void RestoreLanguage()
    {
        if (Model.CurrentLanguage != Model.DefaultLanguage) SelectLanguage(Model.DefaultLanguage);
    }
}
