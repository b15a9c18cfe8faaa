using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Asks whether the player wants to rate the game. The caller decides when, and what follows.</summary>
public sealed class RateUsPopup : BaseScreen<RateUsPopup>
{
    private const string Star = "M12 2.6l2.9 6.1 6.7.9-4.9 4.6 1.2 6.7L12 17.6l-5.9 3.3 1.2-6.7L2.4 9.6l6.7-.9z";

    private bool _isLastCall;
    private Action? _rateCallback;

    private readonly Button _closeButton = new();

    /// <summary>Instead of <see cref="_remindMeLaterButton"/> on the last call.</summary>
    private readonly Button _cancelButton = new();
    private readonly Button _remindMeLaterButton = new();
    private readonly Button _rateButton = new() { Role = Style.Primary };

    /// <param name="isLastCall">Whether the player will not be asked again.</param>
    public static Task Open(bool isLastCall, Action? rateCallback)
    {
        (Screen._isLastCall, Screen._rateCallback) = (isLastCall, rateCallback); // before it can be seen
        Screen.Init();
        return Open();
    }

    public void Init()
    {
        _cancelButton.Object.SetActive(_isLastCall);
        _remindMeLaterButton.Object.SetActive(!_isLastCall);
        foreach (var button in (Button[])[_closeButton, _cancelButton, _remindMeLaterButton]) button.AddClick(OnCancel);
        _rateButton.AddClick(OnRate);
    }

    public void OnRate()
    {
        var rate = _rateCallback;
        _rateCallback = null; // once, however often it is pressed
        rate?.Invoke();
        Close().Forget();
    }

    public void OnCancel() => Close().Forget();

    protected override void OnEnable() => UserInterface.Current.Select(_rateButton);

    [Address("Screens/RateUsPopup")]
    private static SceneObject Template() => new RateUsPopup { Options = { OpenAsPopup = true } }.Build();

    private SceneObject Build()
    {
        Label title = new(), text = new();
        var answers = PopupFrame.Answers(_remindMeLaterButton, _rateButton);
        answers.Add(new SceneObject("never", active: false) { Place.Size(312, 88), _cancelButton, new Localized("lbl_rate_never_btn") });
        answers.Find("never")!.Transform.MoveToFirst();
        Icon star = new("star", new IconShape(Star, Fill: Color.Parse("#FFC845")));
        SceneObject stars = new("stars") { Place.Size(height: 112), new Panel { Role = Style.Field }, new Row { Spacing = 12, Align = Align.Center } };
        for (var i = 0; i < 5; i++) stars.Add(new SceneObject($"{i}") { Place.Size(64, 64), new Image { Sprite = star } });
        var popup = PopupFrame.Build(
            new("Rate") { this },
            PopupFrame.Head(title, _closeButton), PopupFrame.Text(text), stars, answers);
        title.Localize("lbl_rate_title");
        text.Localize("lbl_rate");
        _remindMeLaterButton.Localize("lbl_later_btn");
        _rateButton.Localize("lbl_rate_btn");
        return popup;
    }
}
