using QVX.BackEnd;
using QVX.SerializationData.Balance.Impl;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX;

/// <summary>Asks who is playing when the device has lost its sign-in, but the players' data is still there.</summary>
internal sealed class WhichPlayerPopup : BaseScreen<WhichPlayerPopup>
{
    private const int MaxPlayers = 5;

    private readonly Button[] _buttons = [.. Enumerable.Range(0, MaxPlayers).Select(static _ => new Button { Role = Style.Primary })];
    private TaskCompletionSource<KnownPlayer?> _answer = new();

    /// <summary>Returns the id of the player who was here last, or of the one chosen in the popup; null to keep the stored id, or for a new player.</summary>
    /// <param name="stored">Id that the device signs in with. A server with accounts may have given it to a player whose game is there and not here.</param>
    public static async Task<string?> FindLocalUserId(string stored)
    {
        if (Services.Server.Link is not InProcessLink { Core.LocalPlayers: var household }) return null;
        var last = household.FindLastUser();
        if (stored.Length > 0) return last is not null && !household.HasGame(stored) && household.HasGame(last) ? last : null;
        if (last is not null) return last;
        if (household.GetPlayers() is not { Count: > 0 } players) return null;
        return await Ask(players) is { } player ? household.CreateReplacementId(player) : null;
    }

    public static async Task<KnownPlayer?> Ask(IReadOnlyList<KnownPlayer> players)
    {
        var popup = Screen;
        popup._answer = new(TaskCreationOptions.RunContinuationsAsynchronously);
        foreach (var (place, button) in popup._buttons.Index())
        {
            var player = players.ElementAtOrDefault(place);
            button.Object.SetActive(player is not null);
            if (player is null) continue;
            button.Localize(Describe(player));
            button.SetAction(() => popup.Answer(player));
        }
        await Open();
        UserInterface.Current.Select(popup._buttons[0]);
        return await popup._answer.Task;
    }

    public override Task<bool> CanHide() => Task.FromResult(false);

    private static string Describe(KnownPlayer player)
    {
        var car = Array.Find(Services.Balance.Cars, car => car.Id == player.CarId);
        return car is null ? player.Name : $"{player.Name} · {car.CarName}";
    }

    private void Answer(KnownPlayer? player)
    {
        Close().Forget();
        _answer.TrySetResult(player);
    }

    [Address("Screens/WhichPlayerPopup")]
    private static SceneObject Template() => new WhichPlayerPopup { Options = { OpenAsPopup = true, DontProceedBackButton = true } }.Build();

    private SceneObject Build()
    {
        Label title = new(), text = new();
        var newPlayer = new Button().AddClick(() => Answer(null));
        var popup = PopupFrame.Build(new("Which player") { this }, [PopupFrame.Head(title), PopupFrame.Text(text), .. _buttons.Select(Choice), Choice(newPlayer)]);
        title.Localize("lbl_which_player_title");
        text.Localize("lbl_which_player");
        newPlayer.Localize("lbl_somebody_new_btn");
        return popup;
    }

    private static SceneObject Choice(Button button) => new("choice") { Place.Size(height: 88), button, new Localized() };
}
