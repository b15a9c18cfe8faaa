using System.Numerics;
using QVX.Tutorial;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// Shows a character's lines one after another. A press first completes the current line and then continues; the back key
/// does the same.
/// </summary>
public sealed class DialogPopup : BaseScreen<DialogPopup>
{
    /// <summary>Vertical offset during a race, so that the car and the instruments stay visible below. The race is paused meanwhile.</summary>
    private const float RaceOffset = 808;

    /// <summary>Height of the panel, and during a race, where it must not cover the car.</summary>
    private const float PanelHeight = 240, RacePanelHeight = 176;

    /// <summary>How far the words move up in the lower panel.</summary>
    private const float RaceWordsOffset = 20;

    /// <summary>Scale of the character, whose head must not cover a race's result, and during a race, where it fits into the panel.</summary>
    private const float PortraitScale = .8f, RacePortraitScale = .44f;

    /// <summary>If the player was holding the throttle when the dialogue opened, it continues by itself after this reading time.</summary>
    private const double HeldThrottleSeconds = 2.5;

    private static readonly TextStyle Speech = new(36, 450, 88, Line: 1.3f);

    private DialogData _message = new("", []);
    private int _currentText = -1;
    private bool _pauseTime;
    private float _fade;
    private Vector2? _portraitPlace;
    private bool _wasReleased;

    /// <summary>Whether the throttle has continued the dialogue by a key that also presses the button. Its release must not count again.</summary>
    private bool _ignoresClick;
    private double _lineCompletedAt;
    private readonly Label _nameLabel = new() { Role = Style.CardHeadline, Color = Style.Text };

    /// <summary>Whether to use the layout for dialogues during a race.</summary>
    public static bool IsAboveInstruments { get; set; }
    public TypingTextAnimation TextLabel { get; private set; } = null!;
    public Button Button { get; private set; } = null!;
    public SceneObject CharacterHolder { get; private set; } = null!;

    /// <summary>Whether the throttle key, shoulder button or trigger is held.</summary>
    private static bool IsThrottleHeld => Input.IsHeld(Key.Space) || Input.IsHeld(PadButton.RightShoulder) || Input.Axis("JoystickRightTrigger") > 0;

    /// <summary>The speakers. The member names are those of their pictures.</summary>
    public enum NpcType
    {
        CharacterLo = 0,
        CharacterMara = 1,
        CharacterDJKite = 2,
        CharacterLittleRemo = 3,
        CharacterBigRemo = 4,
        CharacterSol = 5,
    }

    /// <summary>Localization keys of speaker and lines. Compared by reference, so that repeated lines count as a new dialogue.</summary>
    private sealed class DialogData(string name, string[] texts)
    {
        public string Name => name;
        public string[] Texts => texts;
    }

    /// <summary>Shows lines of a character. Completes when the last line was read and the popup is closed.</summary>
    /// <param name="name">Localization key of the speaker's name.</param>
    /// <param name="pauseTime">Whether to pause game time meanwhile.</param>
    /// <param name="fade">Seconds of real time in which game time slows to a stop, and in which it resumes.</param>
    /// <param name="texts">Localization keys of the lines.</param>
    public static Task OpenFadeDialogs(string name, NpcType npcType, bool pauseTime, float fade, params string[] texts) =>
        texts.Length == 0 ? Task.CompletedTask : Screen.ShowDialog(new(name, texts), npcType, pauseTime, fade);

    /// <summary>Closes the dialogue early, when the player already does what it explains.</summary>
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

    protected override void OnWake() => Button.SetAction(() =>
    {
        if (!_ignoresClick) OnNext();
    });

    /// <summary>During a race the throttle also continues the dialogue, and the player may keep it pressed.</summary>
    protected override void Update()
    {
        _ignoresClick &= Button.IsPressed;
        if (!IsAboveInstruments || !Button.IsInteractable) return;
        var isHeld = IsThrottleHeld;
        _wasReleased |= !isHeld;
        if (!TextLabel.IsFinished) _lineCompletedAt = GameTime.UnscaledNow;
        else if (isHeld && (_wasReleased || GameTime.UnscaledNow > _lineCompletedAt + HeldThrottleSeconds))
        {
            (_wasReleased, _ignoresClick) = (false, Button.IsPressed);
            OnNext();
        }
    }

    private async Task ShowDialog(DialogData message, NpcType npcType, bool pauseTime, float fade)
    {
        // Loaded before time is paused: if the picture is missing, time would never resume.
        var character = (Assets.Load<SceneObject>($"Characters/{npcType}") ?? throw new InvalidOperationException($"There is no character {npcType}.")).Copy();
        CharacterHolder.Add(character);
        // A dialogue that replaces another one keeps game time paused.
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
            UpdateLayout();
            _wasReleased = false;
            await Open();
            if (Screens.CurrentScreen == this) UserInterface.Current.Select(Button); // otherwise Enter, Space and a gamepad's A button do nothing
            while (Screens.IsInStack<DialogPopup>() && _message == message) await Frame.Next();
        }
        finally
        {
            if (_message == message) ResumeTime();
            character.DestroyNow();
        }
    }

    private void UpdateLayout()
    {
        ((RectTransform)Object.Find("speech")!.Transform).AnchoredPosition = new(0, IsAboveInstruments ? RaceOffset : 0);
        var panel = (RectTransform)Object.Find("speech/panel")!.Transform;
        var place = PlacePanel(IsAboveInstruments ? RacePanelHeight : PanelHeight);
        (panel.AnchoredPosition, panel.SizeDelta) = (place.AnchoredPosition, place.SizeDelta);
        ((RectTransform)Object.Find("speech/panel/words")!.Transform).AnchoredPosition = new(0, IsAboveInstruments ? RaceWordsOffset : 0);
        var (portrait, scale) = ((RectTransform)CharacterHolder.Transform, IsAboveInstruments ? RacePortraitScale : PortraitScale);
        portrait.LocalScale = new(scale);
        _portraitPlace ??= portrait.AnchoredPosition;
        portrait.AnchoredPosition = _portraitPlace.Value - new Vector2(0, (1 - scale) / 2 * portrait.SizeDelta.Y);
    }

    private static RectTransform PlacePanel(float height) => Place.Whole(1016 - height, height, Align.BottomCenter);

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
        static Label Line() => new() { Role = Speech, Wraps = true, Align = Align.TopLeft };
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
                    PlacePanel(PanelHeight),
                    new UiGroup { FadesAsOne = true, CatchesPointer = false },
                    new Panel { Role = Style.Popup },
                    new SceneObject("words")
                    {
                        Place.Fill(),
                        new SceneObject("name") { Place.At(432, 28, 900, 56), _nameLabel, new Localized() },
                        new SceneObject("whole") { Place.At(432, 92, 1220, 110), whole },
                        new SceneObject("text") { Place.At(432, 92, 1220, 110), text, TextLabel },
                    },
                    new SceneObject("next") { Place.At(40, 32, 40, 40, Align.BottomRight), new Image { Sprite = Icon.Skip, Color = Style.SecondText } },
                },
                CharacterHolder,
            },
        });
    }
}
