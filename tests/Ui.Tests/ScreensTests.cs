using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests.Ui;

public sealed class ScreensTests : IDisposable
{
    private readonly ScreenStage _stage = new();
    private readonly List<string> _events = [];

    public ScreensTests()
    {
        Screens.Changed += () => _events.Add("changed");
        Screens.Opened += screen => _events.Add($"opened {NameOf(screen)}");
    }

    public void Dispose() => _stage.Dispose();

    // Operations: open (the name), close (-), add to the stack for later (~), open two at once (+). The expected stack is listed from
    // bottom to top; visible screens have a star.
    [Theory]
    [InlineData("A", "A*", "changed opened A")]
    [InlineData("A B", "A B*", "changed opened A changed opened B")]
    [InlineData("A B A", "B A*", "changed opened A changed opened B changed opened A")]
    [InlineData("A A", "A*", "changed opened A opened A")]
    [InlineData("A popup", "A* popup*", "changed opened A changed opened popup")]
    [InlineData("A popup B", "A popup B*", "changed opened A changed opened popup changed opened B")]
    [InlineData("A popup B -B", "A* popup*", "changed opened A changed opened popup changed opened B changed")]
    [InlineData("A B popup -B", "A* popup*", "changed opened A changed opened B changed opened popup changed")]
    [InlineData("steady popup B", "steady* popup B*", "changed opened steady changed opened popup changed opened B")]
    [InlineData("A popup B+-popup", "A B*", "changed opened A changed opened popup changed changed opened B")]
    [InlineData("steady B", "steady* B*", "changed opened steady changed opened B")]
    [InlineData("A popup cover", "A popup cover*", "changed opened A changed opened popup changed opened cover")]
    [InlineData("A cover -cover", "A*", "changed opened A changed opened cover changed")]
    [InlineData("A cover+-cover", "A*", "changed opened A changed changed opened cover")]
    [InlineData("A B -B", "A*", "changed opened A changed opened B changed")]
    [InlineData("A B -A", "B*", "changed opened A changed opened B changed")]
    [InlineData("A popup -popup", "A*", "changed opened A changed opened popup changed")]
    [InlineData("A -B", "A*", "changed opened A changed")]
    [InlineData("A B back", "A*", "changed opened A changed opened B changed")]
    [InlineData("A B pad", "A*", "changed opened A changed opened B changed")]
    [InlineData("A back", "A*", "changed opened A")]
    [InlineData("A firm back", "A firm*", "changed opened A changed opened firm")]
    [InlineData("A stubborn back", "A stubborn*", "changed opened A changed opened stubborn")]
    [InlineData("stubborn A", "stubborn*", "changed opened stubborn")]
    [InlineData("stubborn popup", "stubborn* popup*", "changed opened stubborn changed opened popup")]
    [InlineData("A B none", "", "changed opened A changed opened B changed")]
    [InlineData("none", "", "changed")]
    [InlineData("~A B back", "A*", "changed opened B changed")]
    [InlineData("popup ~A", "A popup*", "changed opened popup")]
    [InlineData("A B+popup", "A B* popup*", "changed opened A changed changed opened popup opened B")]
    [InlineData("A B+firm", "A B firm*", "changed opened A changed changed opened B opened firm")]
    [InlineData("A popup -popup+B", "A B*", "changed opened A changed opened popup changed changed opened B")]
    [InlineData("A popup -popup+popup", "A* popup*", "changed opened A changed opened popup changed changed opened popup")]
    [InlineData("A popup+-popup", "A*", "changed opened A changed changed opened popup")]
    [InlineData("A popup+none", "", "changed opened A changed changed opened popup")]
    [InlineData("A faulty", "A*", "changed opened A changed changed")]
    [InlineData("A B unload", "B*", "changed opened A changed opened B changed")]
    [InlineData("A B+unload", "A*", "changed opened A changed")]
    [InlineData("stubborn popup none", "", "changed opened stubborn changed opened popup changed")]
    [InlineData("stubborn popup unload", "popup*", "changed opened stubborn changed opened popup changed")]
    public void OperationsLeaveTheRightStackAndInputEnabled(string operations, string expected, string events)
    {
        foreach (var operation in operations.Split(' '))
        {
            Task[] tasks = [.. operation.Split('+').Select(Do)];
            foreach (var task in tasks) _stage.Finish(task);
            _stage.Run(1);
        }
        Assert.Equal(expected, Stack());
        Assert.All(Scenes.FindAll<BaseScreen>(), screen => Assert.Contains(screen, Screens.Stack)); // no screen remains outside of the stack
        Assert.Equal(events, string.Join(' ', _events));
        Assert.True(Screens.IsInputEnabled);
        Assert.True(Screens.CurrentScreen?.Get<ScreenLayer>()!.TakesPointer ?? true);
    }

    /// <summary>A press often changes data and closes the page. What it opens again must be up to date.</summary>
    [Fact]
    public void AScreenKeepsItsContentsFromWhenItClosesUntilItOpensAgain()
    {
        _stage.Finish(ScreenA.Open());
        var layer = ScreenA.Screen.Get<ScreenLayer>()!;
        var closing = ScreenA.Close();
        Assert.True(layer.IsFrozen);
        _stage.Run(.05);
        Assert.Equal((true, true), (layer.IsFrozen, ScreenA.Screen.IsActive));
        _stage.Finish(ScreenA.Open());
        Assert.Equal((false, true), (layer.IsFrozen, ScreenA.Screen.IsActive));
        _stage.Finish(closing);
    }

    [Fact]
    public void ACoveringScreenAppearsBeforeTheOneBelowDisappears()
    {
        _stage.Finish(ScreenA.Open());
        var opened = CoverScreen.Open();
        _stage.Run(.2);
        Assert.True(ScreenA.Screen.IsActive && CoverScreen.Screen.IsActive);
        _stage.Finish(opened);
        Assert.False(ScreenA.Screen.IsActive);
    }

    [Fact]
    public void AScreenAppearsOnceItsSceneIsLoadedUnlessAnotherHasCoveredIt()
    {
        var loaded = new TaskCompletionSource();
        (Screens.IsSceneShown, Screens.LoadAdditiveScene) = (_ => false, _ => loaded.Task);
        ScreenA.Screen.Options.AdditiveScene = "garage";
        var page = ScreenA.Open();
        _stage.Finish(ScreenB.Open());
        loaded.SetResult();
        _stage.Finish(page);
        _stage.Run(1);
        Assert.Equal("A B*", Stack());

        // Opens the same page with another scene, from a popup above it.
        _stage.Finish(ScreenB.Close());
        _stage.Finish(PopupScreen.Open());
        _stage.Finish(ScreenA.Open());
        _stage.Run(1);
        Assert.Equal("popup A*", Stack());
    }

    /// <summary>A page with another scene does not wait until the previous page is hidden, as the others do.</summary>
    [Fact]
    public void ThePageThatWasRequestedLastIsOnTopAlsoIfItWasReadyFirst()
    {
        _stage.Finish(ScreenA.Open());
        (Screens.IsSceneShown, ScreenB.Screen.Options.AdditiveScene) = (static _ => false, "garage");
        var first = FirmScreen.Open();
        _stage.Finish(ScreenB.Open());
        _stage.Finish(first);
        _stage.Run(1);
        Assert.Equal("A firm B*", Stack());
    }

    // A message only covers its own area: controls beside it can still be pressed.
    [Theory]
    [InlineData("message", 1)]
    [InlineData("popup", 0)]
    [InlineData("message popup", 0)]
    public void KeysOnlyPressWhatThePointerCouldReach(string above, int presses)
    {
        var pressed = 0;
        _stage.Finish(ScreenA.Open());
        var button = new Button();
        button.Clicked += () => pressed++;
        // An invisible button has no area of its own, only a key.
        ScreenA.Screen.Object.Add(new SceneObject("key") { Place.OnScreen(0, 0, 0, 0), button, new Hotkey { Key = Key.R } });
        _stage.Press(Key.R);
        Assert.Equal(1, pressed);

        if (above.Contains("message")) InfoPopup.Open("lbl_tip_1");
        _stage.Run(.5);
        if (above.Contains("popup")) _stage.Finish(MsgPopup.Open("", "lbl_tip_1"));
        _stage.Press(Key.R);
        Assert.Equal(1 + presses, pressed);

        if (above.Contains("popup")) _stage.Finish(MsgPopup.Close());
        _stage.Run(4);
        _stage.Press(Key.R);
        Assert.Equal(2 + presses, pressed);
    }

    [Fact]
    public void TheSelectionIsRestoredWhenAPopupCloses()
    {
        var keys = UserInterface.Current;
        _stage.Finish(ScreenA.Open());
        Button main = new() { Role = Style.Primary }, tile = new();
        ScreenA.Screen.Object.Add(new SceneObject("main") { Place.OnScreen(1400, 900, 300, 88), main });
        ScreenA.Screen.Object.Add(new SceneObject("tile") { Place.OnScreen(64, 900, 300, 88), tile });

        keys.Select(tile);
        _stage.Finish(PopupScreen.Open());
        Assert.Equal(PopupScreen.Screen, keys.Selected?.Object.GetAbove<BaseScreen>()); // otherwise, the return key would keep pressing the tile
        _stage.Finish(PopupScreen.Close());
        Assert.Equal(tile, keys.Selected);

        _stage.Finish(PopupScreen.Open());
        tile.Object.SetActive(false);
        _stage.Finish(PopupScreen.Close());
        Assert.Equal(main, keys.Selected); // the next press applies to this one
    }

    [Fact]
    public void APopupGetsTheSelectionAlsoWhenAMessageOpensWithIt()
    {
        _stage.Finish(ScreenA.Open());
        InfoPopup.Open("lbl_tip_1");
        InfoPopup.Open("lbl_tip_2");
        _stage.Finish(PopupScreen.Open());
        Assert.Equal(PopupScreen.Screen, UserInterface.Current.Selected?.Object.GetAbove<BaseScreen>());
    }

    /// <summary>Many pages select their main control when they are repainted.</summary>
    [Fact]
    public void APopupGetsTheSelectionAlsoWhenThePageBelowTakesItMeanwhile()
    {
        var keys = UserInterface.Current;
        _stage.Finish(ScreenA.Open());
        var popup = PopupScreen.Open();
        keys.Select(ScreenA.Screen.Object.GetBelow<Button>());
        _stage.Finish(popup);
        Assert.Equal(PopupScreen.Screen, keys.Selected?.Object.GetAbove<BaseScreen>());
    }

    private async Task Do(string operation)
    {
        switch (operation)
        {
            case "A": await ScreenA.Open(); break;
            case "B": await ScreenB.Open(); break;
            case "popup": await PopupScreen.Open(); break;
            case "steady": await SteadyScreen.Open(); break;
            case "cover": await CoverScreen.Open(); break;
            case "-cover": await CoverScreen.Close(); break;
            case "firm": await FirmScreen.Open(); break;
            case "stubborn": await StubbornScreen.Open(); break;
            case "faulty":
                await Assert.ThrowsAsync<InvalidOperationException>(FaultyScreen.Open);
                break;
            case "~A": await Screens.PushInStack<ScreenA>(); break;
            case "-A": await ScreenA.Close(); break;
            case "-B": await ScreenB.Close(); break;
            case "-popup": await PopupScreen.Close(); break;
            case "back": _stage.Press(Key.Escape); break;
            case "pad":
                Input.Feed(new(InputKind.PadDown) { PadButton = PadButton.East });
                Input.Feed(new(InputKind.PadUp) { PadButton = PadButton.East });
                _stage.Step();
                break;
            case "none": Screens.CloseAll(); break;
            case "unload": Screens.UnloadAllScreens(excludeCurrent: true); break;
            default: throw new ArgumentException(operation);
        }
    }

    private static string Stack()
    {
        var stack = new List<string>();
        foreach (var screen in Screens.Stack) stack.Add(NameOf(screen) + (screen.IsActive ? "*" : ""));
        return string.Join(' ', stack);
    }

    private static string NameOf(BaseScreen screen) => screen.Name;
}
