using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX;

/// <summary>Something stands in the way of the game. Only its button, if it has one, leads on.</summary>
internal sealed class ErrorPopup : BaseScreen<ErrorPopup>
{
    private const float Disc = 72;

    [Authored] public required Image Sign { get; init; }
    [Authored] public required Label Title { get; init; }
    [Authored] public required Label Message { get; init; }
    [Authored] public required Button Button { get; init; }

    /// <param name="message">A key, or the text itself.</param>
    /// <param name="action">Null for a message that nothing can be done about.</param>
    public static async Task Open(Icon icon, string title, string message, Action? action = null, string button = "")
    {
        var popup = Screen;
        popup.Sign.Sprite = icon;
        popup.Title.Localize(title);
        popup.Message.Localize(message);
        popup.Button.Localize(button);
        popup.Button.Object.Parent!.SetActive(action is not null);
        popup.Button.SetAction(() =>
        {
            Close().Forget();
            action?.Invoke();
        });
        await Open();
        if (action is not null) GameLoop.Current.Part<Interface>().Select(popup.Button);
    }

    public override Task<bool> CanHide() => Task.FromResult(false);

    [Address("Screens/ErrorPopup")]
    private static SceneObject Template()
    {
        Image sign = new() { Color = Style.BadText };
        Label title = new() { Role = Style.Title, Fit = TextFit.Shrink }, message = new();
        Button none = new(), button = new() { Role = Style.Primary };
        return PopupFrame.Build(
            new("Error")
            {
                new ErrorPopup { Options = { OpenAsPopup = true, DontProceedBackButton = true }, Sign = sign, Title = title, Message = message, Button = button },
            },
            new("head")
            {
                Place.Size(height: Disc),
                new SceneObject("disc")
                {
                    Place.At(0, 0, Disc, Disc),
                    new Panel { Role = new() { Fill = Style.Bad.WithAlpha(.18f), Radius = Disc / 2 } },
                    new SceneObject("icon") { Place.Middle(32, 32), sign },
                },
                new SceneObject("title") { Place.Fill(left: Disc + 24), title, new Localized() },
            },
            PopupFrame.Text(message),
            PopupFrame.Answers(null, button));
    }
}
