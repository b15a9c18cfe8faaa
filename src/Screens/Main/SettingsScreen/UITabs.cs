using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Shows the content of the tab that is on.</summary>
public sealed class UITabs : UiComponent
{
    /// <summary>Name of the content that holds the account.</summary>
    public const string Login = "Login";

    private bool _activateLoginTab;

    public sealed class Tab
    {
        public required Toggle Button { get; init; }
        public required SceneObject Content { get; init; }
    }

    public List<Tab> Tabs { get; } = [];

    /// <summary>Opens the account's tab, now or when the screen is shown next.</summary>
    public void SwitchToLoginTab()
    {
        _activateLoginTab = true;
        if (IsActiveAndEnabled) ShowLogin();
    }

    protected override void OnWake()
    {
        foreach (var tab in Tabs)
        {
            tab.Button.SetAction(tab.Content.SetActive);
            tab.Content.SetActive(tab.Button.IsOn);
        }
    }

    protected override void OnEnable() => ShowLogin();

    private void ShowLogin()
    {
        if (!_activateLoginTab) return;
        _activateLoginTab = false; // also if accounts are not offered
        if (Tabs.Find(static tab => tab.Content.Name == Login) is not { Button: { Object.ActiveSelf: true } button }) return;
        button.IsOn = true;
        UserInterface.Current.Select(button);
    }
}
