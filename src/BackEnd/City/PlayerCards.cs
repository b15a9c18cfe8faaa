namespace QVX.BackEnd;

/// <summary>Updates what others see of a player from the player's game.</summary>
internal static class PlayerCards
{
    public static void Update(PlayerRequest request)
    {
        var (game, record) = (request.Game, request.Record);
        request.Core.City.ChangeCard(request.PlayerId, request.Now, card =>
        {
            if (card.Season != record.Season) card.Before = card.Season == 0 ? null : card with { Before = null };
            card.Season = record.Season;
            card.Name = game.PlayerState.Name;
            card.Country = game.PlayerState.CountryCode;
            card.Rating = game.PlayerState.EloRating;
            card.Car = game.CurrentCar?.State.ExternalId;
            card.Results = record.Results;
            card.Points = (game.GameBalance.DivisionSeasonBalance?.ActiveCarClasses ?? []).ToDictionary(carClass => carClass.Name, carClass => DivisionStanding.GetPoints(game, carClass));
        });
    }
}
