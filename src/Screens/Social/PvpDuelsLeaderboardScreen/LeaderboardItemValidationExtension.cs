using QVX.SerializationData.Leaderboard;

namespace QVX.UI;

public static class LeaderboardItemValidationExtension
{
    /// <summary>Whether there is a result, and every part of the row can be shown.</summary>
    public static bool Validate(this LeaderboardItem item) => item.Score > 0 && !string.IsNullOrEmpty(item.UserName)
        && (string.IsNullOrEmpty(item.Car) || Services.User.GameContext?.GameBalance.Cars.Any(car => car.Id == item.Car) == true);
}
