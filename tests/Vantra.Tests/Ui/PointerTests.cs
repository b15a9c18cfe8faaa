using System.Numerics;
using Vantra.Ui;

namespace Vantra.Tests.Ui;

public sealed class PointerTests : IDisposable
{
    private readonly Stage _stage = new();
    private readonly List<string> _log = [];

    public void Dispose() => _stage.Dispose();

    private Button Button(string name, RectTransform place, SceneObject? parent = null)
    {
        var button = new Button();
        button.Clicked += () => _log.Add(name);
        (parent ?? _stage.Root).Add(new SceneObject(name) { place, button });
        _stage.Step();
        return button;
    }

    private PointerTrigger Trigger(SceneObject target, params ReadOnlySpan<PointerKind> kinds)
    {
        var trigger = new PointerTrigger();
        foreach (var kind in kinds) trigger.Add(kind, _ => _log.Add($"{target.Name}.{kind}"));
        target.Add(trigger);
        return trigger;
    }

    private string Log()
    {
        var text = string.Join(" ", _log);
        _log.Clear();
        return text;
    }

    [Fact]
    public void OnlyTheTopmostControlIsClickedAndOnlyWhereItWasPressed()
    {
        Button("below", Place.At(0, 0, 200, 100));
        var above = Button("above", Place.At(100, 0, 200, 100));
        _stage.Click(150, 50);
        _stage.Down(50, 50);
        _stage.Up(150, 50); // released on another one
        Assert.Equal("above", Log());

        // The button is slanted: the lower right corner of its rectangle is not part of it.
        _stage.Click(298, 98);
        above.Object.SetActive(false);
        _stage.Click(150, 50);
        Assert.Equal("below", Log());
        Assert.Null(_stage.Interface.Find(new(500, 500)));
    }

    [Fact]
    public void TheReleaseAlwaysGoesToThePressedControl()
    {
        var button = Button("throttle", Place.At(0, 0, 200, 200));
        Trigger(button.Object, PointerKind.Down, PointerKind.Up);

        _stage.Down(100, 100);
        _stage.Canvas.TakesPointer = false;
        _stage.Up(900, 900);
        Assert.Equal("throttle.Down throttle.Up", Log());

        _stage.Click(100, 100);
        Assert.Equal("", Log());

        _stage.Canvas.TakesPointer = true;
        _stage.Down(100, 100);
        _stage.Feed(new(InputKind.FocusLost));
        Assert.Equal("throttle.Down throttle.Up", Log());
    }

    /// <summary>A second press that follows too quickly was meant for the button that was there before.</summary>
    [Fact]
    public void AButtonThatHasJustAppearedIgnoresPressesForAMoment()
    {
        var button = Button("finish", Place.At(0, 0, 200, 200));
        button.IgnorePressesBriefly();
        _stage.Click(100, 100);
        _stage.Down(100, 100);
        _stage.Step(.6);
        _stage.Up(100, 100); // the press began too early
        Assert.Equal("", Log());
        _stage.Click(100, 100);
        Assert.Equal("finish", Log());
    }

    /// <summary>Only a repeated press in the same place was meant for what was there before.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void AButtonThatHasJustAppearedTakesAPressFromAPlayerWhoMovedToIt(bool byPad)
    {
        Button part = Button("part", Place.At(0, 0, 200, 200)), install = Button("install", Place.At(400, 0, 200, 200));
        install.RestsAtFirst = true;
        install.Object.SetActive(false);
        part.Clicked += () => install.Object.SetActive(true);
        if (byPad)
        {
            _stage.Interface.Select(part);
            foreach (var kind in (InputKind[])[InputKind.PadDown, InputKind.PadUp, InputKind.PadAxis, InputKind.PadDown, InputKind.PadUp]) _stage.Feed(new(kind) { Value = 1 });
        }
        else
        {
            _stage.Click(100, 100);
            _stage.Click(500, 100);
        }
        Assert.Equal("part install", Log());
    }

    /// <summary>A quick second press of a key was meant for the control that had the focus before, but the pointer shows what it means.</summary>
    [Fact]
    public void AControlThatReplacesTheSelectedOneIgnoresOnlyKeysForAMoment()
    {
        Button finish = Button("finish", Place.At(0, 0, 200, 200)), back = Button("back", Place.At(400, 0, 200, 200));
        _stage.Interface.Select(finish);
        finish.Object.SetActive(false);
        _stage.Interface.Replace(back);
        _stage.Press(Key.Return);
        Assert.Equal("", Log());
        _stage.Click(500, 100);
        Assert.Equal("back", Log());
        _stage.Step(.5);
        _stage.Press(Key.Return);
        Assert.Equal("back", Log());

        _stage.Click(1000, 1000); // on the background, which clears the selection
        _stage.Interface.Replace(back);
        _stage.Press(Key.Return);
        Assert.Equal("back", Log());
    }

    /// <summary>Lists reuse their rows: when one is removed, the next one gets its buttons.</summary>
    [Fact]
    public void AClickRunsTheActionThatTheButtonHadWhenItWasPressed()
    {
        var button = Button("first", Place.At(0, 0, 200, 200));
        _stage.Down(100, 100);
        button.SetAction(() => _log.Add("second"));
        _stage.Up(100, 100);
        _stage.Click(100, 100);
        Assert.Equal("first second", Log());
    }

    [Fact]
    public void APressOnADisabledButtonDoesNotCountIfItIsEnabledBeforeTheRelease()
    {
        var button = Button("finish", Place.At(0, 0, 200, 200));
        button.IsInteractable = false;
        _stage.Down(100, 100);
        button.IsInteractable = true;
        _stage.Up(100, 100);
        Assert.Equal("", Log());
        _stage.Click(100, 100);
        Assert.Equal("finish", Log());
    }

    [Fact]
    public void PressingADisabledButtonStillNotifiesOtherComponents()
    {
        var button = Button("locked", Place.At(0, 0, 200, 200));
        button.IsInteractable = false;
        Trigger(button.Object, PointerKind.Down, PointerKind.Click);
        _stage.Click(100, 100);
        Assert.Equal("locked.Down locked.Click", Log());
    }

    [Fact]
    public void ADragThatStartsOnATileScrollsAndCancelsTheClick()
    {
        var list = new SceneObject("list") { Place.At(0, 0, 400, 400), new Panel() };
        _stage.Root.Add(list);
        var tile = Button("tile", Place.At(0, 0, 200, 200), list);
        Trigger(tile.Object, PointerKind.Down, PointerKind.Up);
        Trigger(list, PointerKind.BeginDrag, PointerKind.Drag, PointerKind.EndDrag);

        _stage.Down(100, 100);
        _stage.Move(100, 95); // within the threshold
        _stage.Up(100, 95);
        Assert.Equal("tile.Down tile.Up tile", Log());

        _stage.Down(100, 100);
        _stage.Move(100, 60);
        _stage.Up(100, 60);
        Assert.Equal("tile.Down list.BeginDrag tile.Up list.Drag list.EndDrag", Log());
    }

    [Fact]
    public void MasksGroupsAndRotationsApplyToThePointer()
    {
        var group = new UiGroup();
        var window = new SceneObject("window") { Place.At(100, 100, 100, 100), new Mask(), group };
        _stage.Root.Add(window);
        var button = Button("inside", Place.At(0, 0, 300, 60), window);

        _stage.Click(250, 130); // hidden by the mask
        _stage.Click(150, 130);
        Assert.Equal("inside", Log());

        button.Transform.LocalEulerAngles = new(0, 0, 90); // upright about its centre at 250, 130: outside of the mask
        _stage.Click(150, 130);
        Assert.Equal("", Log());

        button.Transform.LocalEulerAngles = Vector3.Zero;
        group.CatchesPointer = false;
        _stage.Click(150, 130);
        group.CatchesPointer = true;
        group.IsInteractable = false;
        _stage.Click(150, 130);
        Assert.Equal("", Log());
    }

    [Fact]
    public void HandlersAreCalledOnceAndCanBeRemovedOneByOne()
    {
        var button = Button("button", Place.At(0, 0, 200, 200));
        var trigger = Trigger(button.Object);
        void First(PointerEvent e) => _log.Add("first");
        trigger.Add(PointerKind.Down, First);
        trigger.Add(PointerKind.Down, First);
        trigger.Add(PointerKind.Down, _ => throw new InvalidDataException("broken"));
        _stage.Down(100, 100);
        _stage.Up(100, 100);
        trigger.Remove(PointerKind.Down, First);
        _stage.Click(100, 100);
        Assert.Equal("first button button", Log());
    }

    [Fact]
    public void KeysMoveTheSelectionAndPressControls()
    {
        Button("left", Place.At(0, 0, 100, 50));
        Button("right", Place.At(200, 0, 100, 50));
        var low = Button("low", Place.At(190, 300, 100, 50));
        Button("covered", Place.At(600, 0, 100, 50));
        var content = Place.Fill();
        var list = new SceneObject("list") { Place.At(600, 60, 100, 100), new ScrollView { Content = content }, new SceneObject("content") { content } };
        _stage.Root.Add(list);
        Button("row", Place.At(0, 0, 100, 50), list.Find("content"));
        _stage.Root.Add(new SceneObject("cover") { Place.At(550, 0, 300, 200), new Panel() });

        _stage.Press(Key.Down); // selects the first one
        _stage.Press(Key.Return);
        _stage.Press(Key.Right);
        _stage.Press(Key.Return);
        _stage.Press(Key.Right);
        _stage.Press(Key.Down);
        _stage.Press(Key.Return);
        Assert.Equal("left right low", Log());

        low.Object.SetActive(false);
        Assert.Null(_stage.Interface.Selected);
    }

    [Fact]
    public void ArrowKeysPreferControlsInTheirDirectionToNearerOnes()
    {
        var tile = Button("tile", Place.At(0, 500, 100, 50));
        Button("near", Place.At(110, 380, 100, 50));
        Button("ahead", Place.At(900, 510, 100, 50));
        Button("wide row", Place.At(0, 900, 1900, 50));

        _stage.Interface.Select(tile);
        _stage.Press(Key.Right);
        _stage.Press(Key.Return);
        _stage.Interface.Select(tile);
        _stage.Press(Key.Down);
        _stage.Press(Key.Return);
        Assert.Equal("ahead wide row", Log());
    }

    [Fact]
    public void HiddenRowsOfAListAreNotBelowWhatIsBesideIt()
    {
        var beside = Button("beside", Place.At(700, 100, 100, 50));
        var content = Place.At(0, 0, 600, 1000);
        var list = new SceneObject("list") { Place.At(0, 0, 600, 200), new ScrollView { Content = content }, new SceneObject("content") { content } };
        _stage.Root.Add(list);
        var seen = Button("seen", Place.At(0, 100, 600, 50), list.Find("content"));
        var hidden = Button("hidden", Place.At(0, 900, 600, 50), list.Find("content"));

        _stage.Interface.Select(beside);
        _stage.Press(Key.Down);
        Assert.Equal(beside, _stage.Interface.Selected);
        _stage.Press(Key.Left);
        Assert.Equal(seen, _stage.Interface.Selected);
        _stage.Press(Key.Down);
        Assert.Equal(hidden, _stage.Interface.Selected);
    }

    [Fact]
    public void TheTopBarCanAlsoBeReachedFromBesideItsButtons()
    {
        var bar = new SceneObject("bar") { Place.Fill(), new UiGroup { IsNavigatedLast = true } };
        _stage.Root.Add(bar);
        var settings = Button("settings", Place.At(1700, 20, 64, 64), bar);
        var details = Button("details", Place.At(60, 400, 300, 60));
        var buy = Button("buy", Place.At(1400, 900, 400, 120));
        _stage.Interface.Select(buy);
        _stage.Press(Key.Up);
        Assert.Equal(details, _stage.Interface.Selected); // the page has priority
        _stage.Press(Key.Up);
        Assert.Equal(settings, _stage.Interface.Selected);
        _stage.Press(Key.Down);
        Assert.Equal(buy, _stage.Interface.Selected);
    }

    [Fact]
    public void TheFirstKeyPressUsesTheOnlyButton()
    {
        Button("close", Place.At(0, 0, 64, 64));
        _stage.Press(Key.Return);
        Assert.Equal("close", Log());
    }

    [Fact]
    public void AGamepadPlayerSeesTheSelectionBeforePressingAnything()
    {
        _stage.Interface.Select(Button("go on", Place.At(0, 0, 100, 50)));
        Assert.False(_stage.Interface.ShowsFocus);
        _stage.Feed(new(InputKind.PadConnected));
        Assert.True(_stage.Interface.ShowsFocus);
        _stage.Click(50, 25);
        Assert.False(_stage.Interface.ShowsFocus);
        _stage.Feed(new(InputKind.PadDown) { PadButton = PadButton.West }); // a button without a function in the interface
        Assert.True(_stage.Interface.ShowsFocus);
    }

    [Fact]
    public void AKeyHoldsAButtonLikeThePointer()
    {
        var throttle = Button("throttle", Place.At(0, 0, 200, 200));
        throttle.Object.Add(new Hotkey { Key = Key.Space });
        Trigger(throttle.Object, PointerKind.Down, PointerKind.Up);

        _stage.Feed(InputEvent.Press(Key.Space));
        _stage.Feed(InputEvent.Press(Key.Space) with { IsRepeat = true });
        Assert.Equal("throttle.Down", Log());
        _stage.Feed(InputEvent.Release(Key.Space));
        Assert.Equal("throttle.Up throttle", Log());

        _stage.Feed(InputEvent.Press(Key.Space));
        throttle.Object.SetActive(false);
        Assert.Equal("throttle.Down throttle.Up", Log());
    }

    /// <summary>No event reports that its buttons were released.</summary>
    [Fact]
    public void AGamepadThatIsDisconnectedHoldsNothing()
    {
        var throttle = Button("throttle", Place.At(0, 0, 200, 200));
        throttle.Object.Add(new Hotkey { PadButton = PadButton.RightShoulder });
        Trigger(throttle.Object, PointerKind.Down, PointerKind.Up);
        var (card, next) = (Button("card", Place.At(300, 0, 100, 50)), Button("next", Place.At(500, 0, 100, 50)));

        _stage.Feed(new(InputKind.PadDown) { PadButton = PadButton.RightShoulder });
        _stage.Feed(new(InputKind.PadDisconnected));
        Assert.Equal("throttle.Down throttle.Up", Log());

        _stage.Interface.Select(card);
        _stage.Feed(new(InputKind.PadDown) { PadButton = PadButton.South });
        _stage.Feed(new(InputKind.PadDisconnected));
        _stage.Interface.Select(next);
        _stage.Press(Key.Return);
        Assert.Equal("next", Log());
    }

    [Fact]
    public void AKeyThatCannotPressAnythingBelowPressesTheMainButtonAbove()
    {
        var shift = Button("shift", Place.At(0, 0, 100, 50));
        shift.Object.Add(new Hotkey { Key = Key.Return });
        Button("other", Place.At(200, 0, 100, 50));
        Button("go on", Place.At(400, 0, 100, 50)).Role = Style.Primary;
        shift.CatchesPointer = false;

        _stage.Press(Key.Return);

        Assert.Equal("go on", Log());
    }

    [Fact]
    public void APressOutsideOfAllControlsDoesNotDisableTheKeys()
    {
        Button("card", Place.At(0, 0, 100, 50));
        Button("other", Place.At(200, 0, 100, 50));
        _stage.Press(Key.Down);
        _stage.Press(Key.Right);

        _stage.Feed(InputEvent.Move(new(700, 500)));
        _stage.Feed(InputEvent.Down(new(700, 500)));
        _stage.Feed(InputEvent.Up(new(700, 500)));
        Assert.Null(_stage.Interface.Selected);
        _stage.Press(Key.Return);

        Assert.Equal("other", Log());
    }

    [Theory]
    [InlineData("up", "buy.Up buy")]
    [InlineData("moved away", "buy.Up")]
    [InlineData("focus lost", "buy.Up")]
    public void TheSelectedControlIsPressedByKeysLikeByThePointer(string end, string expected)
    {
        var button = Button("buy", Place.At(0, 0, 100, 50));
        Button("other", Place.At(200, 0, 100, 50));
        Trigger(button.Object, PointerKind.Down, PointerKind.Up);
        _stage.Press(Key.Down);
        _stage.Feed(new(InputKind.PadDown) { PadButton = PadButton.South });
        Assert.Equal("buy.Down", Log());
        Assert.True(button.IsPressed);
        if (end == "moved away") _stage.Press(Key.Right);
        if (end == "focus lost") _stage.Feed(new(InputKind.FocusLost));
        _stage.Feed(new(InputKind.PadUp) { PadButton = PadButton.South });
        Assert.Equal(expected, Log());
        Assert.False(button.IsPressed);
    }

    [Fact]
    public void ACoveredControlAlsoIgnoresKeys()
    {
        Button("buy", Place.At(0, 0, 200, 200));
        _stage.Click(100, 100);
        var popup = new SceneObject("popup") { Place.Fill(), new Panel() };
        _stage.Root.Add(popup);
        _stage.Press(Key.Return);
        Assert.Equal("buy", Log());

        popup.DestroyNow();
        _stage.Canvas.TakesPointer = false;
        _stage.Press(Key.Return);
        _stage.Canvas.TakesPointer = true;
        _stage.Press(Key.Return);
        Assert.Equal("buy", Log());
    }

    [Fact]
    public void ACanvasCanBeMovedAboveAnother()
    {
        Button("low", Place.Fill());
        var other = new Canvas { Order = 1 };
        Scenes.Active.Add(new SceneObject("other") { other });
        Button("high", Place.Fill(), other.Object);
        _stage.Click(100, 100);
        _stage.Canvas.Order = 2;
        _stage.Click(100, 100);

        Assert.Equal("high low", Log());
    }

    [Fact]
    public void AFailingHandlerDoesNotStopOtherEventsOfItsFrame()
    {
        var field = _stage.Add<InputField>(new("field") { Place.At(500, 0, 200, 50), new InputField() });
        field.Changed += _ => throw new InvalidDataException("no name");
        var throttle = Button("throttle", Place.At(0, 0, 200, 200));
        Trigger(throttle.Object, PointerKind.Up);
        _stage.Down(100, 100);
        field.Focus();
        Input.Feed(InputEvent.Type("a"));
        _stage.Up(100, 100);

        Assert.Equal("throttle.Up throttle", Log());
    }
}
