using QVX.UI;
using Vantra;

namespace QVX.Tutorial;

/// <summary>Somebody says something.</summary>
public sealed class TutorialDialogTrigger : TutorialTrigger
{
    /// <summary>Key of the speaker's name.</summary>
    [Authored] public string NameNpc { get; init; } = "";
    [Authored] public DialogPopup.NpcType NpcType { get; init; }

    /// <summary>Keys of the lines.</summary>
    [Authored] public string[] Texts { get; init; } = [];
    [Authored] public bool PauseTime { get; init; } = true;

    /// <summary>Seconds in which time stops, and in which it goes on.</summary>
    [Authored] public float Fade { get; init; } = 1;

    protected override async Task ExecuteInternal()
    {
        var isDriving = Services.RaceEvents.Running is { IsFinished: false };
        // Whoever has left the result quickly hears it after another race.
        if (Delay > 0 && (isDriving || !Screens.IsInputEnabled)) return;
        DialogPopup.IsAboveInstruments = isDriving;
        await DialogPopup.OpenFadeDialogs(NameNpc, NpcType, PauseTime, Fade, Texts);
        CompleteStep();
    }
}
