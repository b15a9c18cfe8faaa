using System.Numerics;
using QVX.Tutorial;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// Somebody says a few lines, one after the other. A press shows the whole line, the next one goes on; the back key
/// does the same.
/// </summary>
public sealed class DialogPopup : BaseScreen<DialogPopup>
{
    /// <summary>During a race: so far up that car and instruments can be seen below it. Clock and lanes stand still meanwhile.</summary>
    private const float Raised = 744;

    /// <summary>There the speaker stays inside his panel.</summary>
    private const float SmallPortrait = .6f;

    /// <summary>Who held the throttle before somebody spoke needs no other press; he only has the time to read.</summary>
    private const double ReadingSeconds = 2.5;

    private DialogData _message = new("", []);
    private int _currentText = -1;
    private bool _pauseTime;
    private float _fade;
    private Vector2? _portraitPlace;
    private bool _hasLetGo;
    private double _writtenSince;
    private readonly Label _nameLabel = new() { Role = Style.CardHeadline, Color = Style.Text };

    /// <summary>For what is said during a race.</summary>
    public static bool IsAboveInstruments { get; set; }
    public TypingTextAnimation TextLabel { get; private set; } = null!;
    public Button Button { get; private set; } = null!;
    public SceneObject CharacterHolder { get; private set; } = null!;

    /// <summary>By key, shoulder button or trigger.</summary>
    private static bool IsThrottleHeld => Input.IsHeld(Key.Space) || Input.IsHeld(PadButton.RightShoulder) || Input.Axis("JoystickRightTrigger") > 0;

    /// <summary>Who speaks; the member's name is that of the picture.</summary>
    public enum NpcType
    {
        CharacterLo = 0,
        CharacterMara = 1,
        CharacterDJKite = 2,
        CharacterLittleRemo = 3,
        CharacterBigRemo = 4,
        CharacterSol = 5,
    }

    /// <summary>Keys of the speaker's name and of the lines. The same lines said again are another dialogue.</summary>
    private sealed class DialogData(string name, string[] texts)
    {
        public string Name => name;
        public string[] Texts => texts;
    }

    /// <summary>Completes when the last line was read and the popup is gone.</summary>
    /// <param name="name">Key of the speaker's name.</param>
    /// <param name="pauseTime">The game stands still meanwhile.</param>
    /// <param name="fade">Unscaled seconds in which it comes to a stand, and in which it goes on.</param>
    /// <param name="texts">Keys of the lines.</param>
    public static Task OpenFadeDialogs(string name, NpcType npcType, bool pauseTime, float fade, params string[] texts) =>
        texts.Length == 0 ? Task.CompletedTask : Screen.Speak(new(name, texts), npcType, pauseTime, fade);

    /// <summary>Who already does what he is told needs no more words.</summary>
    public static void Finish()
    {
        if (!Screens.IsInStack<DialogPopup>() || !Screen.Button.IsInteractable) return;
        Screen._currentText = Screen._message.Texts.Length - 1;
        Screen.TextLabel.Skip();
        Screen.OnNext();
    }

    public override Task<bool> CanHide()
    {
        if (Button.IsInteractable) OnNext();
        return Task.FromResult(false);
    }

    protected override void OnWake() => Button.SetAction(OnNext);

    /// <summary>In a race the key that goes on is the throttle, and it stays pressed.</summary>
    protected override void Update()
    {
        if (!IsAboveInstruments || !Button.IsInteractable) return;
        var isHeld = IsThrottleHeld;
        _hasLetGo |= !isHeld;
        if (!TextLabel.IsFinished) _writtenSince = GameTime.UnscaledNow;
        else if (Button.IsPressed || isHeld && (_hasLetGo || GameTime.UnscaledNow > _writtenSince + ReadingSeconds)) OnNext();
    }

    private async Task Speak(DialogData message, NpcType npcType, bool pauseTime, float fade)
    {
        // Before time stops: without its picture the dialogue fails, and time would never go on.
        var character = (Assets.Load<SceneObject>($"Characters/{npcType}") ?? throw new InvalidOperationException($"Nobody is called {npcType}.")).Copy();
        CharacterHolder.Add(character);
        // A dialogue that takes the place of another one keeps the time that this has stopped.
        _message = message;
        _currentText = -1;
        _pauseTime = _pauseTime || pauseTime;
        _fade = fade;
        try
        {
            if (pauseTime) TimeScaler.Pause(fade).Forget();
            Button.IsInteractable = true;
            NextDialog();
            Object.Find("veil")!.SetActive(!IsAboveInstruments);
            PlaceSpeech();
            _hasLetGo = false;
            await Open();
            Interface.Current.Select(Button); // else Return, Space and a gamepad's A do nothing
            while (Screens.IsInStack<DialogPopup>() && _message == message) await Frame.Next();
        }
        finally
        {
            if (_message == message) ResumeTime();
            character.DestroyNow();
        }
    }

    private void PlaceSpeech()
    {
        ((RectTransform)Object.Find("speech")!.Transform).AnchoredPosition = new(0, IsAboveInstruments ? Raised : 0);
        var (portrait, scale) = ((RectTransform)CharacterHolder.Transform, IsAboveInstruments ? SmallPortrait : 1);
        portrait.LocalScale = new(scale);
        _portraitPlace ??= portrait.AnchoredPosition;
        portrait.AnchoredPosition = _portraitPlace.Value - new Vector2(0, (1 - scale) / 2 * portrait.SizeDelta.Y);
    }

    private bool NextDialog()
    {
        if (_currentText + 1 >= _message.Texts.Length) return false;
        _currentText++;
        _nameLabel.Localize(_message.Name);
        TextLabel.Localize(_message.Texts[_currentText]);
        return true;
    }

    private void OnNext()
    {
        if (!TextLabel.IsFinished)
        {
            TextLabel.Skip();
            return;
        }
        if (NextDialog()) return;
        Button.IsInteractable = false;
        ResumeTime();
        Close().Forget();
    }

    private void ResumeTime()
    {
        if (_pauseTime) TimeScaler.Resume(_fade).Forget();
        _pauseTime = false;
    }

    [Address("Screens/DialogPopup")]
    private static SceneObject Template() => new DialogPopup { Options = { OpenAsPopup = true } }.Build();

    private SceneObject Build()
    {
        Label text = Line(), whole = Line();
        whole.Color = Color.Clear;
        TextLabel = new TypingTextAnimation { Label = text, TransparentLabel = whole, PlayOnAwake = false };
        Button = new Button { Role = Style.Bare with { FocusGap = 100 } };
        CharacterHolder = new SceneObject("character") { Place.OnScreen(88, 616, 360, 400, Align.BottomCenter) };
        static Label Line() => new() { Role = Style.PopupBody, Wraps = true, Align = Align.TopLeft };
        return Motion.Popup(new("Dialog")
        {
            this,
            new SceneObject("veil") { Place.Fill(), new Gradient { IsUpright = true, First = Style.Night.WithAlpha(0), Second = Style.Night.WithAlpha(.85f) } },
            new SceneObject("press") { Place.Fill(), Button },
            new SceneObject("speech")
            {
                Place.Fill(),
                new SceneObject("panel")
                {
                    Place.Whole(776, 240, Align.BottomCenter),
                    new UiGroup { FadesAsOne = true, CatchesPointer = false },
                    new Panel { Role = Style.Popup },
                    new SceneObject("name") { Place.At(432, 28, 900, 56), _nameLabel, new Localized() },
                    new SceneObject("whole") { Place.At(432, 96, 1220, 120), whole },
                    new SceneObject("text") { Place.At(432, 96, 1220, 120), text, TextLabel },
                    new SceneObject("next") { Place.At(40, 32, 40, 40, Align.BottomRight), new Image { Sprite = Icon.Skip, Color = Style.SecondText } },
                },
                CharacterHolder,
            },
        });
    }
}
