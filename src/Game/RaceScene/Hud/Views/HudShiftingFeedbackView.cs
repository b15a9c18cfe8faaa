using QVX.Race;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Tells how good the launch and every shift were: a word over the road and a flash round the dial.</summary>
public sealed class HudShiftingFeedbackView : UiComponent, IHudInstrument
{
    private static readonly ShiftSuccessMessageData[] Messages =
    [
        new(Grade.EARLY, "lbl_shift_early", "lbl_launch_early"), new(Grade.OVERREV, "lbl_shift_overrev", "lbl_launch_overrev"),
        new(Grade.GOOD, "lbl_shift_good", "lbl_launch_good"), new(Grade.PERFECT, "lbl_shift_perfect", "lbl_launch_perfect"),
    ];

    private IHudGear? _model;
    private IHudStart? _start;
    private bool _hasLaunched;

    [Authored] public required FlashText Message { get; set; }
    [Authored] public required RpmDial Dial { get; set; }

    public void Init(IHudModels hud)
    {
        (_model, _start) = (hud.Gear, hud.Start);
        _model.OnGearUp += PlayMessage;
    }

    /// <summary>Locale keys of the messages for a shift and for a launch.</summary>
    private readonly record struct ShiftSuccessMessageData(Grade Grade, string Shift, string Launch);

    public void PlayMessage(Grade grade) => Show(MessageOf(grade).Shift, grade);

    protected override void Update()
    {
        if (_hasLaunched || _start is null or { LaunchGrade: null, IsFalseStart: false }) return;
        _hasLaunched = true;
        if (_start.LaunchGrade is { } grade) Show(MessageOf(grade).Launch, grade);
        else Message.Show(Locales.Localize("lbl_result_false"), Style.Bad);
    }

    private static ShiftSuccessMessageData MessageOf(Grade grade) => Array.Find(Messages, message => message.Grade == grade);

    private void Show(string key, Grade grade)
    {
        Dial.Flash(GradeToColor(grade));
        Message.Show(Locales.Localize(key), GradeToColor(grade));
    }

    private static Color GradeToColor(Grade grade) => grade switch
    {
        Grade.PERFECT => Style.Go,
        Grade.GOOD => Style.Text,
        Grade.OVERREV => Style.Bad,
        _ => Style.Wait,
    };

    protected override void OnDestroy()
    {
        if (_model != null) _model.OnGearUp -= PlayMessage;
    }
}
