using QVX.UI;
using QVX.UI.Tutorial;
using Vantra;

namespace QVX.Tests;

public sealed class FirstStartTests
{
    /// <summary>From the first scene through the lesson to the title page, with a player who skips the lesson.</summary>
    [Fact]
    public void LeavingTheLessonLeadsToTheTitlePage()
    {
        using var game = new StartedGame();
        game.Stage.Until(() => Screens.CurrentScreen is TutorialPopup { IsActive: true });
        TutorialPopup.CloseTutorial();
        game.Stage.Until(() => Screens.CurrentScreen is HUDScreen { IsActive: true });
        game.Stage.Run(1);

        // The first presses may skip the intro and a dialogue.
        for (var presses = 0; presses < 5 && Screens.CurrentScreen is not ConfirmPopup; presses++)
        {
            Input.Feed(InputEvent.Press(Key.Escape));
            Input.Feed(InputEvent.Release(Key.Escape));
            game.Stage.Run(1.5);
        }
        game.Stage.Until(() => Screens.CurrentScreen is ConfirmPopup { IsActive: true });
        ConfirmPopup.GetPresenter().OnConfirm();
        game.Stage.Until(() => Screens.CurrentScreen is LoginScreen { IsActive: true } && !Preloader.Exist());
        Assert.False(Services.Tutorial.IsTutorialCompleted("TutorialFirstRace"));
        Assert.Empty(game.Stage.Errors);
    }
}
