using QVX.Tutorial;
using Vantra;
using Vantra.Ui;

namespace QVX.UI.Tutorial;

/// <summary>Shows a message while the game is paused.</summary>
public sealed class TutorialDialog : BaseScreen<TutorialDialog>
{
    private const float Fade = 1;

    private readonly Label _title = new();
    private readonly Label _description = new();
    private Button[] _buttonsClose = null!;

    /// <summary>Completes when it is shown.</summary>
    /// <param name="title">Localization key; empty for none.</param>
    /// <param name="message">Localization key of a text, which may have placeholders for the substitutions.</param>
    public static async Task Open(string title, string message, params string[] substitutions)
    {
        Screen._title.Localize(title);
        Screen._description.Localize(message, [.. substitutions]);
        if (await Open() is not null) RunPause();
    }

    public static void RunPause() => TimeScaler.Pause(Fade).Forget();

    /// <summary>Resumes the game, however the dialogue was closed.</summary>
    protected override void OnLeftStack() => TimeScaler.Resume(Fade).Forget();

    protected override void OnWake()
    {
        foreach (var button in _buttonsClose) button.SetAction(OnClose);
    }

    private void OnClose()
    {
        if (Screens.CurrentScreen == this) Close().Forget();
    }

    [Address("Screens/TutorialDialog")]
    private static SceneObject Template() => new TutorialDialog { Options = { OpenAsPopup = true } }.Build();

    private SceneObject Build()
    {
        var close = new Button { Role = Style.Primary };
        _buttonsClose = [close];
        return PopupFrame.Build(
            new("TutorialDialog") { this },
            PopupFrame.Head(_title), PopupFrame.Text(_description), PopupFrame.Answer(close, "lbl_got_it_btn"));
    }
}
