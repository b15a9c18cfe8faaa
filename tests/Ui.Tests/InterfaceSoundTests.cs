using QVX.Sound;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests.Ui;

public sealed class InterfaceSoundTests
{
    [Theory]
    [InlineData("plain", "Button")]
    [InlineData("main", EventNames.MainButton)]
    [InlineData("back", EventNames.Back)]
    [InlineData("own", "boom")]
    [InlineData("off", EventNames.Disabled)]
    public void AButtonHasTheSameSoundByPointerAndByKey(string kind, string expected)
    {
        using var stage = new ScreenStage();
        var player = new Listener();
        UISfxMixer.Player = player;
        var button = new Button { Role = kind == "main" ? Style.Primary : Style.Secondary, Icon = kind == "back" ? Icon.Back : null, IsInteractable = kind != "off" };
        var holder = new SceneObject("button") { Place.OnScreen(0, 0, 400, 100), button };
        if (kind == "own") holder.Add(new UIClickSound { Clip = "boom" });
        Scenes.Active.Add(new SceneObject("canvas") { new Canvas { Order = 5 }, UIClickSound.AddTo(holder) });
        stage.Step();

        stage.Click(200, 50);
        Assert.Equal([expected], player.Heard);
        stage.Press(Key.Return);
        Assert.Equal(kind == "off" ? [expected] : [expected, expected], player.Heard);
    }

    /// <summary>The rows are created after the screen has opened.</summary>
    [Fact]
    public void EveryRowOfAListHasAClickSound()
    {
        using var stage = new ScreenStage();
        var player = new Listener();
        UISfxMixer.Player = player;
        var rows = new UIPool<Button>();
        var list = new SceneObject("list") { Place.OnScreen(0, 0, 400, 300), new Column(), rows.First(static () => new("row") { Place.Size(400, 100), new Button() }) };
        Scenes.Active.Add(new SceneObject("canvas") { new Canvas { Order = 5 }, UIClickSound.AddTo(list) });
        rows.Rebuild(Enumerable.Range(0, 3), static (_, _, _) => { });
        stage.Step();

        for (var i = 0; i < 3; i++) stage.Click(200, 50 + 100 * i);
        Assert.Equal(["Button", "Button", "Button"], player.Heard);
    }

    [Fact]
    public void TheBackKeyOnlyHasASoundIfItLeadsBack()
    {
        using var stage = new ScreenStage();
        var player = new Listener();
        UISfxMixer.Player = player;
        stage.Finish(FirmScreen.Open());
        stage.Finish(ScreenB.Open());
        for (var i = 0; i < 2; i++)
        {
            stage.Press(Key.Escape);
            stage.Run(1);
        }
        Assert.Single(player.Heard, EventNames.Back);
    }

    [Fact]
    public void AnInformationPopupHasASoundEachTimeItOpens()
    {
        using var stage = new ScreenStage();
        var player = new Listener();
        UISfxMixer.Player = player;
        for (var i = 0; i < 2; i++)
        {
            InfoPopup.Open("lbl_fieldsrequired");
            stage.Run(.5);
        }
        Assert.Equal(["message", "message"], player.Heard.FindAll(sound => sound == "message"));
    }

    private sealed class Listener : IUISfxPlayer
    {
        public List<string> Heard { get; } = [];
        public void PlaySfx(UISfxType type) => Heard.Add(type.ToString());
        public void Play(string sound) => Heard.Add(sound);
        public void PlayClip(string clip, float volume, SceneObject? source) => Heard.Add(clip);
    }
}
