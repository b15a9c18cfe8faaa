using QVX.Tests.Ui;
using QVX.Tutorial;
using QVX.Tutorial.Requirements;
using QVX.UI;
using Vantra;

namespace QVX.Tests;

public sealed class TutorialTriggerTests : IDisposable
{
    private readonly ScreenStage _stage = new();
    private readonly List<string> _log = [];

    static TutorialTriggerTests() => GameApp.Register();

    public TutorialTriggerTests()
    {
        _stage.Finish(ScreenA.Open());
        _stage.Finish(DemoPlayer.SignIn());
    }

    public void Dispose() => _stage.Dispose();

    /// <summary>A step that is visible for half a second.</summary>
    private sealed class ShownStep : TutorialTrigger
    {
        public required List<string> Log { get; init; }

        protected override async Task ExecuteInternal()
        {
            Log.Add($"{Name} begins");
            await Wait.RealSeconds(.5);
            Log.Add($"{Name} ends");
            CompleteStep();
        }
    }

    private SceneObject Step(string name, CustomTriggerId id, bool savePass = true, params string[] after) => new(name)
    {
        new ShownStep { Log = _log, TriggerType = TutorialTriggerType.Custom, StepId = id.ToString(), SavePass = savePass },
        new TutorialPassRequirement { BlockedTutorials = after },
    };

    [Fact]
    public void StepsRunOneAfterTheOtherAndOnlyOnce()
    {
        Scenes.Active.Add(new SceneObject("steps")
        {
            new UITutorialTriggers(),
            Step("first", CustomTriggerId.RaceWin), Step("second", CustomTriggerId.RaceWin, after: "first"),
            Step("closed", CustomTriggerId.RaceWin, after: "nothing"), Step("always", CustomTriggerId.RaceLose, savePass: false),
            new SceneObject("on screen") { new ShownStep { Log = _log, ScreenTriggerType = typeof(ScreenB).FullName! } },
        });
        _stage.Step();

        var won = Services.Tutorial.RunStep(CustomTriggerId.RaceWin);
        var lost = Services.Tutorial.RunStep(CustomTriggerId.RaceLose);
        _stage.Finish(ScreenB.Open());
        _stage.Finish(Task.WhenAll(won, lost));
        for (var frames = 0; _log.Count < 8 && frames < 10_000; frames++, Thread.Yield()) _stage.Step(); // a screen's step starts once the screen is open
        Assert.Equal(["first", "second", "always", "on screen"], _log.Where(line => line.EndsWith("begins")).Select(line => line[..^7]));
        Assert.All(_log.Chunk(2), pair => Assert.Equal(pair[0][..^6], pair[1][..^4]));

        _log.Clear();
        _stage.Finish(Services.Tutorial.RunStep(CustomTriggerId.RaceWin));
        _stage.Finish(Services.Tutorial.RunStep(CustomTriggerId.RaceLose));
        Assert.Equal(["always begins", "always ends"], _log);
        Assert.Equal(["first", "second", "on screen"], Services.User.Game.PlayerState.TutorialSteps);
    }

    /// <summary>The player may have pressed on from the result to its rewards, or started the race again.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void ADelayedDialogueCoversNeitherAPopupNorALoadingScreen(bool isLoading)
    {
        Scenes.Active.Add(new SceneObject("steps")
        {
            new UITutorialTriggers(),
            new SceneObject("won") { new TutorialDialogTrigger { TriggerType = TutorialTriggerType.Custom, StepId = nameof(CustomTriggerId.RaceWin), Delay = 500, Texts = ["lbl_lesson_won"] } },
        });
        _stage.Step();
        _stage.Finish(isLoading ? LoadingScreen.Open() : MsgPopup.Open("", "lbl_get_items"));
        Services.Tutorial.RunRaceResultTutorial(isWin: true);
        _stage.Run(1);
        Assert.False(Screens.IsInStack<DialogPopup>());
    }

    [Theory, InlineData(6, false, false), InlineData(7, true, true), InlineData(8, false, true)]
    public void AStepTriggeredByARaceCanAlsoRunLater(int won, bool atOnce, bool later)
    {
        var context = Services.User.Game;
        var races = context.GameBalance.CampaignRaces;
        context.PlayerState.CampaignProgress.LatestPassedRace = new(races[won]);
        Assert.Equal((atOnce, later), (Check(andLater: false), Check(andLater: true)));

        bool Check(bool andLater) => new CampaignCompletionRequirement { CampaignRaceName = races[7].Name, AcceptsLaterRaces = andLater }.Check();
    }
}
