using QVX.Cloud.Shared.Game;

namespace QVX.BackEnd;

/// <summary>Creates the game of a new player.</summary>
internal static class NewGame
{
    public static void Begin(PlayerRequest request)
    {
        request.Begin(NewPlayer.Create(request.PlayerId, request.Core.Setup.Balance, request.Clock));
        request.Record.LeavesOutCars = true;
        request.Record.Season = request.Core.Setup.City.Seasons.GetNumber(request.Now);
        SetCountry(request);
        new Missions(request).Renew();
        PlayerCards.Update(request);
        request.ReloadClient();
    }

    /// <summary>Sets the country that leaderboards and rivals show. It never changes once set, because players travel.</summary>
    public static void SetCountry(PlayerRequest request)
    {
        var player = request.Game.PlayerState;
        if (player.CountryCode.Length == 0) player.CountryCode = request.Core.Setup.Country;
    }
}
