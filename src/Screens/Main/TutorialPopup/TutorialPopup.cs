using QVX.Tutorial;
using Vantra;

namespace QVX.UI.Tutorial;

/// <summary>A picture, a few words and what comes next: the milestones of the first evening.</summary>
public sealed class TutorialPopup : BaseScreen<TutorialPopup>
{
    private const float Fade = 1;

    public enum Tutorial
    {
        WelcomePopup = 0,
        WellDone = 1,
        Offer = 2,
    }

    /// <summary>A page for each kind, in their order.</summary>
    [Authored] public List<SceneObject> Content { get; } = [];

    /// <summary>Completes when it is shown.</summary>
    public static Task OpenTutorial(Tutorial tutorialPopup)
    {
        Screen.ShowContent((int)tutorialPopup);
        return Open();
    }

    public static async void CloseTutorial() => await Close();

    public void ShowContent(int num)
    {
        for (var i = 0; i < Content.Count; i++) Content[i].SetActive(i == num);
    }

    /// <summary>It is not seen without its picture.</summary>
    protected override async Task AsyncActivate()
    {
        var shown = Content.Where(page => page.ActiveSelf).SelectMany(page => page.GetAllBelow<LoadedPicture>(includeInactive: true));
        await Task.WhenAll(shown.Select(picture => picture.Load()));
        await base.AsyncActivate();
        // Nobody misses his start while he reads.
        if (Services.RaceEvents.Running is { IsFinished: false, IsOnline: false }) TimeScaler.Set(0);
    }

    /// <summary>However it was closed, the game goes on.</summary>
    protected override void OnLeftStack() => TimeScaler.Resume(Fade).Forget();
}
