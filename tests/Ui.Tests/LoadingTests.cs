using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests.Ui;

public sealed class LoadingTests
{
    [Fact]
    public void TheCallerIsNotifiedOnceWhenTheLoadingScreenHasClosed()
    {
        using var game = new ScreenStage();
        var log = new List<string>();
        var loading = Loading.Create().Get<Loading>()!;
        Scenes.Active.Add(new SceneObject("canvas") { new Canvas(), loading.Object });
        loading.OnEachHide += () => log.Add("each");

        loading.Hide(() => log.Add("nothing to hide"));
        loading.ShowDefault();
        loading.ShowLoadingTips(() => log.Add("covered already"));
        game.Run(.3);
        loading.Hide(() => log.Add("first"));
        loading.Hide(() => log.Add("second"));
        Assert.Equal(["nothing to hide", "covered already"], log);
        game.Run(.3);
        Assert.Equal(["each", "first", "second"], log[2..]);
        Assert.False(loading.Shown);

        loading.ShowLoadingTips();
        game.Run(.3);
        Assert.True(loading.Shown);
        loading.Hide(() => log.Add("tips"));
        game.Run(.3);
        Assert.Equal((false, 0, "tips"), (loading.Shown, loading.CustomContentRoot.Children.Count, log[^1]));

        // It is shown again before it has closed.
        foreach (var show in (Action[])[() => loading.ShowDefault(), () => loading.ShowLoadingTips()])
        {
            show();
            loading.Hide(() => log.Add("interrupted"));
            show();
            game.Run(.3);
            Assert.Equal((true, "interrupted"), (loading.Shown, log[^1]));
            loading.Hide(() => log.Add("last"));
            game.Run(.3);
            Assert.Equal((false, "last"), (loading.Shown, log[^1]));
        }
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void TheTipStaysBelowItsCaptionInAHighWindow()
    {
        using var game = new ScreenStage();
        game.Finish(LoadingScreen.Open());
        float Gap() => Position("caption") - Position("tip");
        var designed = Gap();
        Input.Feed(InputEvent.Resize(1440, 1080));
        game.Run(.1);
        Assert.Equal(designed, Gap());

        static float Position(string part) => LoadingScreen.Screen.Object.Find(part)!.Transform.Position.Y;
    }
}
