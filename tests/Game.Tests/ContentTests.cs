using Vantra;

namespace QVX.Tests;

/// <summary>Creates everything that has an address in the game, as its author would see it at the first start.</summary>
public class ContentTests
{
    static ContentTests()
    {
        GameApp.Register();
        // Other tests add screens of their own. This always includes them; otherwise, it would depend on the order of tests.
        Catalogue.Add(typeof(ContentTests).Assembly);
    }

    public static TheoryData<string> Addresses =>
        [.. Catalogue.Entries.Where(entry => entry.IsScene || entry.IsTemplate).Select(entry => entry.Address)];

    [Theory, MemberData(nameof(Addresses))]
    public void EverythingIsCreatedWithoutErrorsAndMissingReferences(string address)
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
