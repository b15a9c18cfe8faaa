using QVX.Tests.Ui;
using QVX.UI;
using Vantra;

namespace QVX.Tests;

public sealed class BackKeyTests
{
    /// <summary>Screens that the back key does not close, and why.</summary>
    private static readonly Dictionary<Type, string> Staying = new()
    {
        [typeof(ConfirmPopup)] = "opened without a question that could be left",
        [typeof(ErrorPopup)] = "opened without anything that could be done",
        [typeof(RaceResultScreen)] = "leads on from a race",
        [typeof(TestDriveResultScreen)] = "leads back from a race",
    };

    [Theory, MemberData(nameof(LeftoverTests.AllScreens), MemberType = typeof(LeftoverTests))]
    public void TheBackKeyClosesEveryScreenExceptThoseThatOptOut(Type screen)
    {
        using var stage = new ScreenStage();
        stage.Finish(DemoPlayer.SignIn("kettra_boxen"));
        stage.Finish(ScreenA.Open());
        stage.Finish(ScreenStage.Open(screen));
        stage.Run(1);
        var opened = Screens.Stack.FirstOrDefault(other => other.GetType() == screen);
        if (opened is null || opened.Options.DontProceedBackButton || Staying.ContainsKey(screen)) return;
        stage.Press(Key.Escape);
        stage.Run(1);
        Assert.DoesNotContain(opened, Screens.Stack);
    }
}
