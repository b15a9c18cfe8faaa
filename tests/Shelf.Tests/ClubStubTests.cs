using QVX.Cloud.Shared.Data.Club;
using Vantra;

namespace QVX.Tests;

public sealed class ClubStubTests
{
    [Fact]
    public void TheStubRespondsAfterASecondAndSometimesRefusesToCreateAClub()
    {
        using var loop = new GameLoop();
        var stub = new ClubDataStub();
        var members = stub.GetClubMembers("current_club_tag");
        loop.Step(.9);
        Assert.False(members.IsCompleted);
        Assert.Equal([ClubRole.Owner, ClubRole.Member, ClubRole.Member], Finish(members).Select(member => member.Role));

        Task<ClubDetails?>[] founded = [.. Enumerable.Range(0, 64).Select(i => stub.CreateClub($"{i}", "TAG", "", "icon"))];
        Assert.Contains(founded, club => Finish(club) is null);
        Assert.Contains(founded, club => Finish(club) is { OwnerId: "club_owner", MembersCount: 1 });
        Assert.Equal("current_club_tag", stub.CurrentClubDetails!.Tag);

        T Finish<T>(Task<T> answer)
        {
            for (var i = 0; i < 20 && !answer.IsCompleted; i++) loop.Step(.1);
            Assert.True(answer.IsCompleted);
            return answer.Result;
        }
    }
}
