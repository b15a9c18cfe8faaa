using Newtonsoft.Json;
using QVX.Cloud.Shared.Game.Commands;

namespace QVX.Cloud.Shared.Data;

public sealed partial class PlayerState
{
    /// <summary>Sent by the back end when the player's account at the publisher has changed.</summary>
    public sealed class UpdateOrvaneAccountCommand(OrvaneAccount orvaneAccount, OrvanePlayerState orvanePlayerState) : Command
    {
        [JsonProperty] private OrvaneAccount _orvaneAccount = orvaneAccount;
        [JsonProperty] private OrvanePlayerState _orvanePlayerState = orvanePlayerState;

        protected override void Execute()
        {
            Context.PlayerContext.OrvaneAccount = _orvaneAccount;
            Context.StateSnapshot.OrvanePlayerState = _orvanePlayerState;
            Log.Debug($"Update orvane state: {_orvaneAccount}");
        }
    }
}
