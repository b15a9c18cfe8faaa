using QVX.Cloud.Shared.Data;
using QVX.Tests.Ui;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests.Widgets;

public sealed class AccountBarTests
{
    private const string AccountId = "3f7a9c1e-5b20";

    /// <summary>Uses only keys, like the d-pad of a gamepad.</summary>
    [Theory]
    [InlineData(false, "", AccountId, "")]
    [InlineData(true, "", AccountId, "id")]
    [InlineData(true, AccountId, "", "id, sign in")]
    [InlineData(true, "", "", "sign in")]
    public void TheHomeScreenShowsTheAccountIfThereIsAPublisher(bool hasPublisher, string anonymousId, string verifiedId, string expected)
    {
        using var stage = new ScreenStage();
        GameApp.Register();
        var player = stage.Finish(DemoPlayer.SignIn("kettra_boxen"));
        player.HasPublisher = hasPublisher;
        player.Game.PlayerContext.OrvaneAccount = new(anonymousId, verifiedId);
        stage.Finish(MainScreen.Open());
        stage.Run(1);

        var bar = MainScreen.Screen.Object.GetAllBelow<TopWidgetView>().Single();
        Button[] shown = [.. ((Button[])[bar.OvIdButton!, bar.OvSignInButton!]).Where(static button => button.IsActiveAndEnabled)];
        Assert.Equal(expected, string.Join(", ", shown.Select(static button => button.Object.Name)));

        HashSet<Control> reached = [];
        stage.Press(Key.Up);
        for (var i = 0; i < 12 && UserInterface.Current.Selected is { } selected && reached.Add(selected); i++)
        {
            if (selected == bar.OvIdButton) stage.Press(Key.Return);
            stage.Press(Key.Right);
        }
        Assert.All(shown, button => Assert.Contains(button, reached));
        if (!expected.Contains("id")) return;
        Assert.Equal(AccountId, Desktop.Clipboard);
        Assert.Equal("lbl_copied".Localize(), InfoPopup.Screen.MessageLabel.Text);
    }

    [Theory, InlineData(false, "Sound"), InlineData(true, UITabs.Login)]
    public void ThePlayersNameLeadsToTheAccount(bool hasPublisher, string tab)
    {
        using var stage = new ScreenStage();
        GameApp.Register();
        stage.Finish(DemoPlayer.SignIn("kettra_boxen")).HasPublisher = hasPublisher;
        stage.Finish(MainScreen.Open());
        stage.Run(1);

        stage.Click(100, 56);
        stage.Run(1);
        Assert.Equal(tab, SettingsScreen.Screen.Object.GetBelow<UITabs>()!.Tabs.Single(static tab => tab.Button.IsOn).Content.Name);
    }
}
