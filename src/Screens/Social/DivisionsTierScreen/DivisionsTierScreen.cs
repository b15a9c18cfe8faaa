using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The classes that race for points this season.</summary>
public sealed class DivisionsTierScreen : ScreenPresenter<DivisionsTierScreen, DivisionsTierScreenModel, DivisionsTierScreenView, DivisionsTierScreenPresenter>
{
    protected override async Task AsyncActivate()
    {
        View!.Init(Presenter); // it is painted before it wakes
        await RepaintAsyncTask();
        await Object.WaitForPictures();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        GameLoop.Current.Part<Interface>().Select(View!.First);
        LoadSeason().Forget();
    }

    private async Task LoadSeason()
    {
        if (await Presenter.LoadSeason()) StartRepaintAsync();
    }

    [Address("Screens/DivisionsTierScreen")]
    private static SceneObject Template()
    {
        Label season = new() { Role = Style.Figure, Fit = TextFit.Shrink };
        Countdown timer = new();
        Button info = new() { Role = Style.Tool, Icon = Icon.Info };
        ClassTileView tile = new();
        return Motion.Screen(new("DivisionTiers")
        {
            new DivisionsTierScreen { Options = { AdditiveScene = SceneLoader.WorkshopSceneName } }, new InTheNight(),
            new DivisionsTierScreenView { SeasonName = season, Timer = timer, Info = info, Tile = tile },
            new DrivenCarPanel().Build(Place.OnScreen(64, 144, 436, 136)),
            new SceneObject("season")
            {
                Place.OnScreen(516, 144, 1340, 136), new Panel(),
                new SceneObject("medal") { Place.At(28, 40, 56, 56), new Image { Sprite = Icon.Medal } },
                new SceneObject("caption") { Place.At(108, 22, 500, 24), new Label { Role = Style.PanelCaption, Color = Style.SecondText }, new Localized("lbl_divisions_mode") },
                new SceneObject("name") { Place.At(108, 50, 700, 56), season, new Localized() },
                new SceneObject("until") { Place.At(820, 22, 400, 24), new Label { Role = Style.PanelCaption, Color = Style.SecondText, Align = Align.MiddleRight }, new Localized("lbl_divisions_ends") },
                timer.Build(Place.At(820, 50, 400, 56), Style.Figure),
                new SceneObject("info") { Place.At(1248, 36, 64, 64), info },
            },
            ScrollStrip.Build(Place.OnScreen(64, 296, 1792, ClassTileView.Height), spacing: 18, out _, tile.Build()),
            new TopWidget().Build("lbl_divisions_mode"),
        });
    }
}
