using QVX.UI;
using Vantra;

namespace QVX.Tutorial;

/// <summary>Shows a dialog with a character.</summary>
public sealed class TutorialDialogTrigger : TutorialTrigger
{
    /// <summary>Localization key of the speaker's name.</summary>
    [Authored] public string NameNpc { get; init; } = "";
    [Authored] public DialogPopup.NpcType NpcType { get; init; }

    /// <summary>Localization keys of the lines.</summary>
    [Authored] public string[] Texts { get; init; } = [];
    [Authored] public bool PauseTime { get; init; } = true;

    /// <summary>Seconds over which time slows to a stop, and resumes again.</summary>
    [Authored] public float Fade { get; init; } = 1;

    protected override async Task ExecuteInternal()
    {
        var isDriving = Services.RaceEvents.RunningRace is { IsFinished: false };
        // A player who has left the result screen quickly, or reads a reward there, sees the dialog after another race.
        if (Delay > 0 && (isDriving || !Screens.IsInputEnabled || Preloader.Exist() || Screens.CurrentScreen is { Options.OpenAsPopup: true })) return;
        DialogPopup.IsAboveInstruments = isDriving;
        await DialogPopup.OpenFadeDialogs(NameNpc, NpcType, PauseTime, Fade, Texts);
        if (!DialogPopup.Screen.Button.IsInteractable) CompleteStep(); // otherwise, an error has closed it before the player had read it
    }
}
