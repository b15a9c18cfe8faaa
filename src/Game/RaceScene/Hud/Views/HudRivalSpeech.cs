using QVX.Race;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Shows the rival's name and what they say, until the race begins. Hidden if they have nothing to say.</summary>
public sealed class HudRivalSpeech : UiComponent
{
    private readonly Label _fullName = new() { Role = Style.Action, Color = Style.Rival, Fit = TextFit.Shrink };
    private readonly Label _words = new() { Role = Style.RowTitle, Wraps = true, Align = Align.TopLeft, Fit = TextFit.Shrink };

    public SlideFade Slide { get; private set; } = null!;

    public SceneObject Build(RectTransform place)
    {
        UiGroup fade = new();
        Slide = new() { Group = fade, From = new(-32, 0) };
        return new("rival")
        {
            place,
            new SceneObject("speech") // an object of its own, because the screen animates its parent
            {
                Place.Fill(), this, fade, Slide, new Panel(),
                new SceneObject("lane") { Place.At(0, 0, 8, 144), new Image { Color = Style.Rival } },
                new SceneObject("name") { Place.At(36, 16, 500, 40), _fullName },
                new SceneObject("words") { Place.At(36, 60, 500, 76), _words },
            },
        };
    }

    protected override void OnStart()
    {
        if (DragRace.Current is { IsSetUp: true, RaceSettings.CampaignRace: { } campaign } race && CampaignRival.Of(campaign) is { Before: { } words } rival) Speak(race, rival.Name, words).Forget();
        else Object.SetActive(false);
    }

    private async Task Speak(DragRace race, string name, string words)
    {
        (_fullName.Text, _words.Text) = (name, words);
        Slide.Show();
        await Wait.Until(() => race.DragRaceProvider.RaceIsStarted, Lifetime);
        Slide.Hide();
    }
}
