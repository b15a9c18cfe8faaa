using QVX.Tests.Ui;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests.Widgets;

/// <summary>A screen that only contains the top bar.</summary>
internal sealed class BarScreen : BaseScreen<BarScreen>
{
    public static bool MayLeave { get; set; } = true;

    public override Task<bool> CanHide() => Task.FromResult(MayLeave);

    [Address("Screens/BarScreen")]
    private static SceneObject Template() => new("Bar") { new BarScreen(), new TopWidget().Build("lbl_mycars_title") };
}

public sealed class TopWidgetTests : IDisposable
{
    private readonly WidgetStage _stage = new("selvane_aurel");

    public TopWidgetTests()
    {
        BarScreen.MayLeave = true;
        Catalogue.Add(typeof(GameApp).Assembly);
        _stage.Screens.Finish(ScreenA.Open());
        _stage.Screens.Finish(BarScreen.Open());
        _stage.Settle();
    }

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void BackClosesTheScreenUnlessItRefuses()
    {
        BarScreen.MayLeave = false;
        _stage.Screens.Click(96, 56);
        _stage.Settle();
        Assert.IsType<BarScreen>(Screens.CurrentScreen);

        BarScreen.MayLeave = true;
        _stage.Screens.Click(96, 56);
        _stage.Settle();
        Assert.IsType<ScreenA>(Screens.CurrentScreen);
    }

    [Fact]
    public void HomeClosesAllOtherScreens()
    {
        _stage.Screens.Click(168, 56);
        _stage.Screens.Run(1);
        Assert.Equal(["MainScreen"], Screens.Stack.Select(screen => screen.GetType().Name));
    }

    [Fact]
    public void KeysCanReachAndPressEverythingInTheBar()
    {
        HashSet<Control> reached = [];
        _stage.Screens.Press(Key.Right);
        for (var i = 0; i < 12 && UserInterface.Current.Selected is { } selected; i++)
        {
            reached.Add(selected);
            _stage.Screens.Press(Key.Right);
        }
        Assert.Equal(BarScreen.Screen.Object.GetAllBelow<Button>().Count(static button => !button.IsSkippedByKeys), reached.Count);

        _stage.Screens.Press(Key.Left); // from the player to the settings
        _stage.Screens.Press(Key.Return);
        _stage.Screens.Run(1);
        Assert.Equal("SettingsScreen", Screens.CurrentScreen!.GetType().Name);
    }
}
