using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Asks once for the player's age, and continues only if they are old enough. The splash screen waits below it.</summary>
public sealed class AgeGateScreen : ScreenPresenter<AgeGateScreen, AgeGateScreenModel, AgeGateScreenView, AgeGateScreenPresenter>
{
    protected override void OnWake()
    {
        Presenter.Init(this);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        UserInterface.Current.Select(View!.Slider);
    }

    protected override void Update()
    {
        base.Update();
        if (Screens.CurrentScreen != this || !Screens.IsInputEnabled) return;
        // In the order of the presses: on a slow machine two of them come in one frame.
        foreach (ref readonly var e in Input.Events)
        {
            if (e.Kind != InputKind.KeyDown || e.IsRepeat) continue;
            if (e.Key is >= Key.Digit0 and <= Key.Digit9) View!.Type(e.Key - Key.Digit0);
            else if (e.Key == Key.Backspace) View!.Erase();
        }
    }

    [Address("Screens/AgeGateScreen")]
    private static SceneObject Template() => new AgeGateScreen { Options = { OpenAsPopup = true, DontProceedBackButton = true } }.Build(new AgeGateScreenView());
}

public sealed class AgeGateScreenModel
{
    public const float MinimumAge = 13;

    public float SelectedAge { get; set; }
    public bool AllowToConfirm => SelectedAge >= MinimumAge;
}

public sealed class AgeGateScreenPresenter : Presenter<AgeGateScreenModel>
{
    private float _selectedAge;
    private AgeGateScreen? _screen;

    /// <summary>Whether the player confirmed that they are old enough. If the screen was closed in any other way, it has to ask again.</summary>
    public bool IsPassed { get; private set; }

    public void Init(AgeGateScreen screen) => _screen = screen;

    public override Task UpdateModel()
    {
        Model.SelectedAge = _selectedAge;
        return Task.CompletedTask;
    }

    public void OnSliderValueChanged(float value)
    {
        _selectedAge = value;
        _screen!.RepaintNow();
    }

    public void OnCloseButton()
    {
        IsPassed = Model.AllowToConfirm;
        if (IsPassed) AgeGateScreen.Close().Forget();
    }
}

public sealed class AgeGateScreenView : ScreenView<AgeGateScreenModel, AgeGateScreenPresenter>
{
    /// <summary>Says why the player cannot continue.</summary>
    private readonly Label _young = new() { Role = Style.Body, Color = Style.SecondText, Align = Align.Center };
    private readonly Button _confirmButton = new() { Role = Style.Primary, IsInteractable = false };

    public Label Age { get; } = new() { Role = new(240, 900, 75), Align = Align.Center };
    public Slider Slider { get; } = new() { Maximum = 100, HasWholeSteps = true, LargeStep = 10 };

    protected override SceneObject Build() => Motion.Screen(new("Age")
    {
        this,
        new SceneObject("street") { Place.Fill(), new CroppedPicture { Address = "Pictures/Street" } },
        new SceneObject("night") { Place.Fill(), new Panel { Role = BoxStyle.Flat(Style.Night.WithAlpha(.35f)) } },
        new SceneObject("question") { Place.OnScreen(160, 168, 1600, 80), new Label { Role = Style.Headline, Align = Align.Center }, new Localized("lbl_age_title") },
        new SceneObject("why") { Place.OnScreen(160, 258, 1600, 40), new Label { Role = Style.PopupBody, Color = Style.SecondText, Align = Align.Center }, new Localized("lbl_age") },
        new SceneObject("age") { Place.Centre(348, 240), Age },
        new SceneObject("slider") { Place.Centre(664, 64), Slider },
        new SceneObject("least") { Place.OnScreen(460, 734, 200, 32), new Label { Role = Style.Body, Color = Style.QuietText, Text = "0" } },
        new SceneObject("most") { Place.OnScreen(1260, 734, 200, 32), new Label { Role = Style.Body, Color = Style.QuietText, Text = "100", Align = Align.MiddleRight } },
        new SceneObject("young") { Place.Centre(976, 32), _young, new Localized() },
        new SceneObject("confirm")
        {
            // The focus stays on the slider; the button has its own key.
            Place.OnScreen(755, 832, 410, 128), _confirmButton.AddClick(Presenter.OnCloseButton), new Localized("lbl_continue_btn"), new Hotkey { Key = Key.Return, PadButton = PadButton.South },
        },
    });

    protected override void OnWake()
    {
        Slider.SetAction(Presenter.OnSliderValueChanged);
        _young.Localize("lbl_age_young", AgeGateScreenModel.MinimumAge);
    }

    /// <summary>Appends a digit, or starts again with it if the age would exceed the maximum.</summary>
    public void Type(int digit) => Slider.Value = Slider.Value * 10 + digit is var age && age <= Slider.Maximum ? age : digit;

    /// <summary>Removes the last digit.</summary>
    public void Erase() => Slider.Value = MathF.Floor(Slider.Value / 10);

    public override void Repaint(AgeGateScreenModel model)
    {
        _confirmButton.IsInteractable = model.AllowToConfirm;
        Age.Text = $"{(int)model.SelectedAge}";
        Age.Color = model.AllowToConfirm ? Style.Text : Style.QuietText;
        _young.Object.SetActive(!model.AllowToConfirm);
    }
}
