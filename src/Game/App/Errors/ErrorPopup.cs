using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX;

/// <summary>Tells the player about an error that stops the game. Only its button, or the back key in its place, closes it.</summary>
internal sealed class ErrorPopup : BaseScreen<ErrorPopup>
{
    private const float Disc = 72;

    private readonly Image _sign = new() { Color = Style.BadText };
    private readonly Label _title = new() { Role = Style.Title, Fit = TextFit.Shrink };
    private readonly Button _button = new() { Role = Style.Primary };
    private Action? _answer;

    public Label Message { get; } = new();

    /// <param name="message">A locale key, or the text itself.</param>
    /// <param name="action">What the button does, and also the back key.</param>
    public static async Task Open(Icon icon, string title, string message, Action action, string button)
    {
        var popup = Screen;
        popup._sign.Sprite = icon;
        popup._title.Localize(title);
        popup.Message.Localize(message);
        popup._button.Localize(button);
        popup._button.SetAction(popup._answer = () =>
        {
            Close().Forget();
            action();
        });
        await Open();
        if (Screens.CurrentScreen == popup) UserInterface.Current.Select(popup._button);
    }

    protected override void GoBack() => _answer?.Invoke();

    public override Task<bool> CanHide() => Task.FromResult(false);

    [Address("Screens/ErrorPopup")]
    private static SceneObject Template() => new ErrorPopup { Options = { OpenAsPopup = true } }.Build();

    private SceneObject Build()
    {
        Button none = new();
        return PopupFrame.Build(
            new("Error") { this },
            new("head")
            {
                Place.Size(height: Disc),
                new SceneObject("disc")
                {
                    Place.At(0, 0, Disc, Disc),
                    new Panel { Role = new() { Fill = Style.Bad.WithAlpha(.18f), Radius = Disc / 2 } },
                    new SceneObject("icon") { Place.Middle(32, 32), _sign },
                },
                new SceneObject("title") { Place.Fill(left: Disc + 24), _title, new Localized() },
            },
            PopupFrame.Text(Message),
            PopupFrame.Answers(null, _button));
    }
}
