using QVX.Render;
using QVX.Tutorial;
using Vantra;
using Vantra.Ui;

namespace QVX.UI.Tutorial;

/// <summary>A milestone of the first evening: a picture, a text and a button that leads on.</summary>
public sealed class TutorialPopup : BaseScreen<TutorialPopup>
{
    private const float Fade = 1;

    private static readonly TextStyle TitleText = new(60, 850, 75, .005f, Capitals: true);

    public enum Tutorial
    {
        WelcomePopup = 0,
        WellDone = 1,
        Offer = 2,
    }

    /// <summary>A page for each kind, in their order.</summary>
    private readonly SceneObject[] _content =
    [
        Page("welcome", "Pictures/Campaign/D", .03f, "lbl_lesson_welcome", Next("lbl_login_drive_btn", Icon.Flag)),
        Page("done", "Pictures/Lesson/Done", .12f, "lbl_lesson_done", Next("lbl_go_on_btn", null)),
        Page("offer", "Pictures/Lesson/Offer", .12f, "lbl_lesson_offer", Offered("gems", 130, "Icons/Offers/gems-1"), Offered("tickets", 530, "Icons/Offers/division-tickets-1"), Later(), new SceneObject("offers")
        {
            Place.At(650, 596, 404, 96), new Button { Role = Style.Primary }, new Localized("lbl_lesson_offer_btn"), new GoToOffersButton(),
        }),
    ];

    /// <summary>Completes when it is shown.</summary>
    public static Task OpenTutorial(Tutorial tutorialPopup)
    {
        Screen.ShowContent((int)tutorialPopup);
        return Open();
    }

    public static async void CloseTutorial() => await Close();

    public void ShowContent(int num)
    {
        for (var i = 0; i < _content.Length; i++) _content[i].SetActive(i == num);
    }

    /// <summary>Loads the picture before the popup is shown.</summary>
    protected override async Task AsyncActivate()
    {
        var shown = _content.Where(page => page.ActiveSelf).SelectMany(page => page.GetAllBelow<LoadedPicture>(includeInactive: true));
        await Task.WhenAll(shown.Select(picture => picture.Load()));
        await base.AsyncActivate();
    }

    /// <summary>Pauses a race, so that the player does not miss the start while reading. Not earlier: if the popup was closed before it is shown,
    /// the game would never resume.</summary>
    protected override void OnEnable()
    {
        base.OnEnable();
        if (Services.RaceEvents.RunningRace is { IsFinished: false, IsOnline: false }) TimeScaler.Set(0);
    }

    /// <summary>Closes the popup even if it is the only screen, as in a race.</summary>
    protected override void GoBack() => CloseTutorial();

    /// <summary>Resumes the game, however the popup was closed.</summary>
    protected override void OnLeftStack() => TimeScaler.Resume(Fade).Forget();

    [Address("Screens/TutorialPopup")]
    private static SceneObject Template() => new TutorialPopup { Options = { OpenAsPopup = true } }.Build();

    private SceneObject Build()
    {
        var blur = new ScreenBlur { GaussBlurEnabled = true, GaussianBlurRadius = 2.4f, GaussCountTap = GaussianBlurSampleCount.Taps_7 };
        var box = new SceneObject("box") { Place.Middle(1112, 736), new Panel { Role = Style.Popup }, new UiGroup { FadesAsOne = true } };
        foreach (var page in _content) box.Add(page);
        return Motion.Popup(new("TutorialPopup")
        {
            this, blur,
            new SceneObject("blur") { Place.Fill(), new RawImage(), new RawImageScreenBlur { Blur = blur } },
            new SceneObject("veil") { Place.Fill(), new Panel { Role = Style.Veil } },
            box,
        });
    }

    /// <param name="from">The lower edge of the visible part, as a share of the height: a page shows three quarters of its picture.</param>
    /// <param name="text">Localization key; that of the title ends in "_title".</param>
    private static SceneObject Page(string name, string picture, float from, string text, params ReadOnlySpan<SceneObject> others)
    {
        var page = new SceneObject(name)
        {
            Place.Fill(),
            new SceneObject("picture")
            {
                Place.At(2, 2, 1108, 420), new RawImage { Window = new(0, from, 1, .758f), Radius = 10 }, new LoadedPicture { Path = picture },
            },
            new SceneObject("fade")
            {
                Place.At(2, 250, 1108, 174),
                new Gradient { IsUpright = true, First = Style.Popup.Middle.WithAlpha(0), Second = Style.Popup.Middle },
            },
            new SceneObject("title") { Place.At(48, 400, 1016, 72), new Label { Role = TitleText, Fit = TextFit.Shrink }, new Localized(text + "_title") },
            new SceneObject("text")
            {
                Place.At(48, 484, 1016, 84),
                new Label { Role = Style.PopupBody, Color = Style.SecondText, Wraps = true, Align = Align.TopLeft }, new Localized(text),
            },
        };
        foreach (var other in others) page.Add(other);
        return page;
    }

    private static SceneObject Offered(string name, float x, string picture) => new(name)
    {
        Place.At(x, 36, 448, 336), new RawImage(), new LoadedPicture { Path = picture },
    };

    private static SceneObject Next(string text, Icon? icon) => new("next")
    {
        Place.At(650, 596, 404, 96), new Button { Role = Style.Primary, Icon = icon }, new Localized(text), new TutorialPopupCloseButton(),
    };

    private static SceneObject Later() => new("later")
    {
        Place.At(340, 596, 276, 96), new Button(), new Localized("lbl_later_btn"), new TutorialPopupCloseButton(),
    };
}
