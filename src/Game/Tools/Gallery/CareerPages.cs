using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.UI;
using Vantra;

namespace QVX.Tools;

/// <summary>Campaign, missions and divisions of somebody who is seven races into his first class.</summary>
internal static class CareerPages
{
    private static readonly CampaignRace SecondChapter = new(1, 2, 2);

    [Address("Gallery/Career/Classes")] private static SceneObject[] Classes() => Opens(static () => CampaignClassesScreen.Open());
    [Address("Gallery/Career/Classes/New")] private static SceneObject[] FirstClass() => Opens(static () => CampaignClassesScreen.Open(), new(1, 1, 0));
    [Address("Gallery/Career/Classes/OtherCar")] private static SceneObject[] SecondClass() => Opens(static () => CampaignClassesScreen.Open(), new(1, 4, 5));
    [Address("Gallery/Career/Chapters")] private static SceneObject[] Chapters() => Opens(static () => CampaignChaptersScreen.Open());
    [Address("Gallery/Career/Races")] private static SceneObject[] Races() => Opens(static () => CampaignRacesScreen.Open());

    [Address("Gallery/Career/Races/Passed")]
    private static SceneObject[] PassedRace() => Opens(static () => CampaignRacesScreen.Open(Services.Player.Context!.GameBalance.CampaignRaces[0].CampaignChapter));

    private static SceneObject[] Opens(Func<Task> open, CampaignRace? passed = null) =>
    [
        new("page")
        {
            new OpensScreen
            {
                Open = async () =>
                {
                    var player = await DemoPlayer.SignIn("kettra_boxen", "pomlo_tik");
                    player.Context.PlayerState.Name = "Nova Vale";
                    player.Rest().Wear("kettra_boxen", 86).Hold("soft", 3180).Hold("hard", 14).Hold("ticket_division", 7);
                    await player.Execute(new SetCampaignProgressCommand("") { RaceToSet = passed ?? SecondChapter });
                    await open();
                },
            },
        },
    ];
}
