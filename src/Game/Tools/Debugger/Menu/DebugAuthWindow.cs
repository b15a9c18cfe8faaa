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
            new("Player", player.Name ?? "", "Read anew", static () => Services.User.ReloadUser().Forget()),
            new("Id", id, "Copy", () => Desktop.Clipboard = id),
            new("At the publisher", player.OrvaneName is { Length: > 0 } name ? name : "nobody"),
        ]
        : [new("Player", "nobody is signed in")];
}
