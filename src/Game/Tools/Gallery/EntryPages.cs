using QVX.Cloud.Shared.Data;
using QVX.UI;
using Vantra;

namespace QVX.Tools;

/// <summary>The title page, settings, shop and collection.</summary>
internal static class EntryPages
{
    [Address("Gallery/Entry/Title")] private static SceneObject[] Title() => OnStrip(environment: "local", hasAgreed: true);
    [Address("Gallery/Entry/Title/Terms")] private static SceneObject[] Terms() => OnStrip(environment: "local", hasAgreed: false);
    [Address("Gallery/Entry/Title/Online")] private static SceneObject[] Online() => OnStrip(environment: "dev", hasAgreed: true, hasChosen: true);
    [Address("Gallery/Entry/Title/SignIn")] private static SceneObject[] SignIn() => OnStrip(environment: "dev", hasAgreed: true);

    [Address("Gallery/Entry/Settings")] private static SceneObject[] Sound() => Settings(0);
    [Address("Gallery/Entry/Settings/Picture")] private static SceneObject[] Picture() => Settings(1);
    [Address("Gallery/Entry/Settings/Driving")] private static SceneObject[] Driving() => Settings(2);
    [Address("Gallery/Entry/Settings/Language")] private static SceneObject[] Language() => Settings(3);
    [Address("Gallery/Entry/Settings/Guest")] private static SceneObject[] Guest() => Settings(4, "dev");
    [Address("Gallery/Entry/Settings/Account")] private static SceneObject[] Account() => Settings(4, "dev", isSignedIn: true);
    [Address("Gallery/Entry/Settings/About")] private static SceneObject[] About() => Settings(5);

    private static SceneObject[] Settings(int tab, string environment = "local", bool isSignedIn = false) => Gallery.Opens(async () =>
    {
        AppConfig.SetConfig(new() { Environment = environment, Version = "1.4.0" });
        if (isSignedIn) await Services.Player.Execute(new PlayerState.UpdateOrvaneAccountCommand(new("", "nova"), new() { Name = "Nova Vale" }));
        await MainScreen.Open();
        await SettingsScreen.Show();
        SettingsScreen.Screen.View!.Tabs.Tabs[tab].Button.IsOn = true;
    });

    private static SceneObject[] OnStrip(string environment, bool hasAgreed, bool hasChosen = false) => Gallery.Opens(async () =>
    {
        AppConfig.SetConfig(new() { Environment = environment, Version = "1.4.0" });
        Services.Settings.AccountIsSelected = hasChosen;
        if (hasAgreed) Services.Tutorial.CompleteToS();
        await TitlePlace.Build();
        await LoginScreen.Open();
    });
}
