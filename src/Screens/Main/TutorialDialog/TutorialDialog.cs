using QVX.Tutorial;
using Vantra;
using Vantra.Ui;

namespace QVX.UI.Tutorial;

/// <summary>Says one thing while the game stands still.</summary>
public sealed class TutorialDialog : BaseScreen<TutorialDialog>
{
    private const float Fade = 1;

    [Authored] public required Label Title { get; init; }
    [Authored] public required Label Description { get; init; }
    [Authored] public required Button[] ButtonsClose { get; init; }

    /// <summary>Completes when it is shown.</summary>
    /// <param name="title">Key; empty for none.</param>
    /// <param name="message">Key of a text, which may have places for arguments.</param>
    public static async Task Open(string title, string message, params string[] substitutions)
    {
        Screen.Title.Localize(title);
        Screen.Description.Localize(message, [.. substitutions]);
        if (await Open() is not null) RunPause();
    }

    public static void RunPause() => TimeScaler.Pause(Fade).Forget();

    /// <summary>However it was closed, the game goes on.</summary>
    protected override void OnLeftStack() => TimeScaler.Resume(Fade).Forget();

    protected override void OnWake()
    {
        foreach (var button in ButtonsClose) button.SetAction(OnClose);
    }

    private void OnClose()
    {
        if (Screens.CurrentScreen == this) Close().Forget();
    }

    [Address("Screens/TutorialDialog")]
    private static SceneObject Template()
    {
        Label title = new(), message = new();
        var close = new Button { Role = Style.Primary };
        var popup = PopupFrame.Build(
            new("TutorialDialog") { new TutorialDialog { Options = { OpenAsPopup = true }, Title = title, Description = message, ButtonsClose = [close] } },
            PopupFrame.Head(title), PopupFrame.Text(message), PopupFrame.Answers(null, close));
        close.Localize("lbl_got_it_btn");
        return popup;
    }
}
