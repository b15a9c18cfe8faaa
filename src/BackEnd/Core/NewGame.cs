using QVX.Cloud.Shared.Game;

namespace QVX.BackEnd;

/// <summary>Gives a player his first game.</summary>
internal static class NewGame
{
    public static void Begin(PlayerRequest request)
    {
        request.Begin(NewPlayer.Create(request.PlayerId, request.Core.Setup.Balance, request.Clock));
        request.Record.Season = request.Core.Setup.City.Seasons.GetNumber(request.Now);
        SetCountry(request);
        new Missions(request).Renew();
        Cards.Update(request);
        request.TellToReload();
    }

    /// <summary>For boards and rivals. Once known it stays: players travel.</summary>
    public static void SetCountry(PlayerRequest request)
    {
        var player = request.Game.PlayerState;
        if (player.CountryCode.Length == 0) player.CountryCode = request.Core.Setup.Country;
    }
}
