using Vantra;

namespace QVX.Tests;

/// <summary>Builds everything that the game offers under an address, as its author would see it at the first start.</summary>
public class ContentTests
{
    static ContentTests()
    {
        GameApp.Register();
        // Other tests add screens of their own; without this it would be chance whether they are looked at too.
        Catalogue.Add(typeof(ContentTests).Assembly);
    }

    public static TheoryData<string> Addresses =>
        [.. Catalogue.Entries.Where(entry => entry.IsScene || entry.IsTemplate).Select(entry => entry.Address)];

    [Theory, MemberData(nameof(Addresses))]
    public void StandsWithoutErrorsAndWithAllItsReferences(string address)
    {
        using var loop = new GameLoop();
        var problems = new List<string>();
        GameLoop.Logged += message =>
        {
            if (message.IsError) problems.Add(message.Text);
        };

        if (Catalogue.Find(address)!.IsScene) Scenes.Load(address);
        else Scenes.Active.Add(Assets.Make(address)!);
        problems.AddRange(Scenes.Active.Roots.SelectMany(AuthoredCheck.FindEmpty));
        for (var i = 0; i < 3; i++) loop.Step(1 / 60.0);

        Assert.Empty(problems);
    }
}
