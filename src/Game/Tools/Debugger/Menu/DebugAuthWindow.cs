using QVX;
using Vantra;

namespace Game.Debug;

/// <summary>Shows who is playing. The id that signs them in is a secret, and not shown.</summary>
public sealed class DebugAuthWindow : DebugMenuTab
{
    public override string Title => "Account";

    public override IEnumerable<Line> Lines => Services.User is { Id: { } id } player
        ?
        [
            new("Player", player.Name ?? "", "Reload", static () => Services.User.ReloadUser().Forget()),
            new("Id", id, "Copy", () => Desktop.Clipboard = id),
            new("Publisher account", player.OrvaneName is { Length: > 0 } name ? name : "none"),
        ]
        : [new("Player", "not signed in")];
}
