using QVX.UI;
using Vantra;

namespace QVX.Tests.Ui;

public sealed class PopupTests : IDisposable
{
    private readonly ScreenStage _stage = new();
    private readonly List<string> _log = [];

    public PopupTests()
    {
        Vantra.Ui.Locales.Load(Path.Combine(AppContext.BaseDirectory, "content", "locales"));
        Vantra.Ui.Locales.Selected = Vantra.Ui.Locales.All[0];
        _stage.Finish(ScreenA.Open());
    }

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData("confirm", "yes")]
    [InlineData("return key", "yes")]
    [InlineData("cancel", "no")]
    [InlineData("back", "no")]
    [InlineData("leave", "no")]
    [InlineData("other question", "no")]
    public void AQuestionGetsExactlyOneAnswer(string way, string answer)
    {
        ConfirmPopup.Open("lbl_tunsettings_saved", "lbl_save_btn", () => _log.Add("yes"), () => _log.Add("no"));
        _stage.Run(1);
        var view = ConfirmPopup.Screen.View!;
        Assert.Equal("Save the new settings for this car?", view.MessageText.Text);
        switch (way)
        {
            case "confirm": Click(view.ConfirmButton); break;
            case "return key": _stage.Press(Key.Return); break;
            case "cancel": Click(view.CancelButton); break;
            case "back": _stage.Press(Key.Escape); break;
            case "leave": Screens.CloseAll(); break;
            case "other question": ConfirmPopup.Open("lbl_leavingclub", ""); break;
        }
        _stage.Run(1);
        Assert.Equal([answer], _log);
        Assert.Equal(way == "other question", Screens.IsInStack<ConfirmPopup>());
    }

    [Fact]
    public void AnAnswerCanOpenTheNextQuestion()
    {
        ConfirmPopup.Open("lbl_tunsettings_saved", "lbl_save_btn", () => ConfirmPopup.Open("lbl_leavingclub", "lbl_ok_btn"));
        _stage.Run(1);
        Click(ConfirmPopup.Screen.View!.ConfirmButton);
        _stage.Run(1);
        Assert.True(ConfirmPopup.Screen.IsActive);
        Assert.Equal("lbl_leavingclub".Localize(), ConfirmPopup.Screen.View!.MessageText.Text);
    }

    /// <summary>The second press was meant for the button that asked.</summary>
    [Theory, InlineData(.3, 0), InlineData(.6, 1)]
    public void ADoublePressDoesNotAnswerTheQuestionThatItOpens(double pause, int answers)
    {
        ScreenA.Screen.Object.Find("button")!.Get<Vantra.Ui.Button>()!.Clicked += () => ConfirmPopup.Open("lbl_quit_game", "lbl_quit_btn", () => _log.Add("quit"));
        PressTwice(pause);
        Assert.Equal(answers, _log.Count);
    }

    /// <summary>Many leave a page by Escape and Return in quick succession. A question may also appear while the player is waiting.</summary>
    [Theory, InlineData(Key.Escape, .3), InlineData(Key.Return, 1.5)]
    public void AQuestionCanBeAnsweredAsSoonAsItAppears(Key previous, double pause)
    {
        _stage.Press(previous);
        _stage.Run(pause - .3);
        ConfirmPopup.Open("lbl_quit_game", "lbl_quit_btn", () => _log.Add("quit"));
        _stage.Run(.3);
        _stage.Press(Key.Return);
        Assert.Equal(["quit"], _log);
    }

    /// <summary>The second press was meant for the message.</summary>
    [Theory, InlineData(.25, false, 0), InlineData(.25, true, 0), InlineData(.6, false, 1), InlineData(.6, true, 1)]
    public void ADoublePressOnAMessageDoesNotPayOnThePageBelow(double pause, bool byPointer, int payments)
    {
        var buy = ScreenA.Screen.Object.Find("button")!.Get<Vantra.Ui.Button>()!;
        buy.RestsAtFirst = true;
        buy.Clicked += () => _log.Add("paid");
        _stage.Run(1);
        Vantra.Ui.UserInterface.Current.Select(buy);
        _stage.Finish(MsgPopup.Open("", "lbl_fieldsrequired"));
        _stage.Run(1);
        if (byPointer)
        {
            Click(buy); // the background of the message is over it
            _stage.Run(pause);
            Click(buy);
        }
        else PressTwice(pause);
        Assert.Equal((payments, false), (_log.Count, Screens.IsInStack<MsgPopup>()));
    }

    [Fact]
    public void IdleScreensAllocateNothing()
    {
        ConfirmPopup.Open("lbl_tunsettings_saved", "lbl_save_btn");
        _stage.Run(3);
        var before = GC.GetAllocatedBytesForCurrentThread();
        _stage.Run(2);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void AQuestionWithoutAnswersStaysOpen()
    {
        ConfirmPopup.Open("lbl_log_in_another_device", "", isCancelAvailable: false);
        _stage.Run(1);
        _stage.Press(Key.Escape);
        Assert.Null(_stage.Finish(ScreenB.Open()));
        Assert.True(Screens.IsInStack<ConfirmPopup>());
    }

    [Fact]
    public void AMessageReleasesAllItsCallersHoweverItCloses()
    {
        foreach (var leave in (Action[])[() => Click(MsgPopup.Screen.OkButton), () => _stage.Click(100, 900), () => _stage.Press(Key.Escape), Screens.CloseAll])
        {
            Task[] waiting = [MsgPopup.OpenMsg(TypeMsg.WrongConnection), MsgPopup.Screen.AwaitClose()];
            _stage.Run(1);
            Assert.DoesNotContain(waiting, task => task.IsCompleted);
            leave();
            foreach (var task in waiting) _stage.Finish(task);
            _stage.Finish(ScreenA.Open());
        }

        _ = MsgPopup.OpenMsg(TypeMsg.NeedReload);
        _stage.Run(1);
        _stage.Press(Key.Escape);
        _stage.Click(100, 900);
        _stage.Run(1);
        Assert.True(Screens.IsInStack<MsgPopup>());
    }

    [Fact]
    public void ASecondInformationPopupStaysOpenForItsFullTime()
    {
        InfoPopup.Open("lbl_fieldsrequired");
        _stage.Run(2);
        InfoPopup.Open("lbl_notenoughcurrency");
        _stage.Run(2);
        Assert.Equal("You don't have enough for that.", InfoPopup.Screen.MessageLabel.Text);
        Assert.True(InfoPopup.Screen.IsActive);
        _stage.Run(1.5);
        Assert.False(InfoPopup.Screen.IsActive);

        // A key press closes it, once there was time to read it.
        InfoPopup.Open("lbl_fieldsrequired");
        _stage.Run(.5);
        _stage.Press(Key.Space);
        _stage.Run(.3);
        Assert.True(InfoPopup.Screen.IsActive);
        _stage.Run(.4);
        _stage.Press(Key.Space);
        _stage.Run(.3);
        Assert.False(InfoPopup.Screen.IsActive);
    }

    // The page around a message stays usable: it gets every press, also the one that closes the message.
    [Theory]
    [InlineData(.5)]
    [InlineData(1.5)]
    public void AMessageDoesNotTakeThePressesForThePageBelow(double seconds)
    {
        var presses = 0;
        _stage.Finish(ScreenA.Open());
        _stage.Finish(ScreenB.Open());
        foreach (var page in (BaseScreen[])[ScreenA.Screen, ScreenB.Screen]) page.Object.Find("button")!.Get<Vantra.Ui.Button>()!.Clicked += () => presses++;
        InfoPopup.Open("lbl_fieldsrequired");
        _stage.Run(seconds);
        _stage.Click(200, 100);
        Assert.Equal(1, presses);

        InfoPopup.Open("lbl_fieldsrequired");
        _stage.Run(seconds);
        Screens.GoBack();
        _stage.Run(1);
        Assert.Equal(ScreenA.Screen, Screens.CurrentScreen);
        _stage.Click(200, 100);
        Assert.Equal(2, presses);

        _stage.Finish(MsgPopup.Open("", "lbl_fieldsrequired"));
        InfoPopup.Open("lbl_fieldsrequired");
        _stage.Run(seconds);
        Assert.True(InfoPopup.Screen.IsActive);
        Assert.NotEqual(0u, Vantra.Ui.UserInterface.Current.Layers & Layers.Mask(InfoPopup.Screen.Object.Layer)); // in front of the blurred background
        Click(MsgPopup.Screen.OkButton);
        _stage.Run(1);
        Assert.False(Screens.IsInStack<MsgPopup>());

        _stage.Finish(StubbornScreen.Open());
        InfoPopup.Open("lbl_fieldsrequired");
        _stage.Run(seconds);
        Assert.Null(_stage.Finish(ScreenB.Open())); // the page may have unsaved changes
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ADialogueOnlyPausesTheGameWhileItIsOpen(bool isCutOff)
    {
        var dialogue = DialogPopup.OpenFadeDialogs("npc_lo", DialogPopup.NpcType.CharacterLo, pauseTime: true, .2f, "lbl_tip_1", "lbl_tip_2");
        _stage.Run(.5);
        Assert.Equal(0, GameTime.Scale);
        if (isCutOff) Screens.CloseAll();
        else
        {
            _stage.Press(Key.Escape); // completes the current line
            Assert.StartsWith("Shift when", DialogPopup.Screen.TextLabel.Label.Text);
            _stage.Press(Key.Escape); // shows the next one
            _stage.Run(5);
            Assert.StartsWith("Warm tyres", DialogPopup.Screen.TextLabel.Label.Text);
            _stage.Press(Key.Escape);
        }
        _stage.Finish(dialogue);
        _stage.Run(.5);
        Assert.Equal(1, GameTime.Scale);
        Assert.Empty(DialogPopup.Screen.CharacterHolder.Descendants);
        Assert.Empty(_stage.Errors);
    }

    /// <summary>The throttle continues it when it is pressed, everything else when it is released.</summary>
    [Theory, InlineData(null), InlineData(Key.Return), InlineData(Key.Space)]
    public void OnePressShowsTheNextLineOfADialogueDuringARaceWithoutCompletingIt(Key? key)
    {
        DialogPopup.IsAboveInstruments = true;
        try
        {
            _ = DialogPopup.OpenFadeDialogs("npc_lo", DialogPopup.NpcType.CharacterLo, pauseTime: true, 0, "lbl_tip_1", "lbl_tip_2");
            _stage.Run(5);
            if (key is { } pressed) Input.Feed(InputEvent.Press(pressed));
            else Input.Feed(InputEvent.Down(Vantra.Window.Size / 2));
            _stage.Run(.1);
            if (key is { } released) Input.Feed(InputEvent.Release(released));
            else Input.Feed(InputEvent.Up(Vantra.Window.Size / 2));
            _stage.Run(.1);
            Assert.StartsWith("Warm", DialogPopup.Screen.TextLabel.Label.Text);
            Assert.False(DialogPopup.Screen.TextLabel.IsFinished);
        }
        finally
        {
            DialogPopup.IsAboveInstruments = false;
        }
    }

    [Fact]
    public void AnInterruptingDialogueDoesNotKeepTheGamePaused()
    {
        _ = DialogPopup.OpenFadeDialogs("npc_lo", DialogPopup.NpcType.CharacterLo, pauseTime: true, 0, "lbl_tip_1");
        _stage.Run(.5);
        var second = DialogPopup.OpenFadeDialogs("npc_lo", DialogPopup.NpcType.CharacterSol, pauseTime: false, 0, "lbl_tip_2");
        _stage.Run(.5);
        Screens.CloseAll();
        _stage.Finish(second);
        _stage.Run(.5);
        Assert.Equal(1, GameTime.Scale);
    }

    [Fact]
    public void AListShowsAllItsParagraphs()
    {
        foreach (var count in (int[])[2, 5, 1])
        {
            _stage.Finish(InfoListPopup.Open("", [.. Enumerable.Range(1, count).Select(i => $"lbl_tip_{i}")]));
            var paragraphs = InfoListPopup.Screen.Object.Find("box/paragraphs")!;
            Assert.Equal(count, paragraphs.Transform.Children.Count(child => child.Object.ActiveSelf));
        }
    }

    private void PressTwice(double pause)
    {
        _stage.Press(Key.Return);
        _stage.Run(pause);
        _stage.Press(Key.Return);
        _stage.Run(1);
    }

    private void Click(Vantra.Ui.Button button)
    {
        var center = button.Rect.ToWorldPoint(new(button.Rect.Area.Center, 0));
        _stage.Click(center.X, 1080 - center.Y);
    }
}
