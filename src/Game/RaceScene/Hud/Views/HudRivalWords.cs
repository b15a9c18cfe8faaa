using QVX.Race;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Who stands on the other lane, and what he has to say, until the race begins.</summary>
public sealed class HudRivalWords : UiComponent
{
    [Authored] public SlideFade Slide { get; private set; } = null!;
    [Authored] public Label FullName { get; private set; } = null!;
    [Authored] public Label Words { get; private set; } = null!;

    public SceneObject Build(RectTransform place)
    {
        UiGroup fade = new();
        (Slide, FullName) = (new() { Group = fade, From = new(-32, 0) }, new() { Role = Style.Action, Color = Style.Rival, Fit = TextFit.Shrink });
        Words = new() { Role = Style.RowTitle, Wraps = true, Align = Align.TopLeft, Fit = TextFit.Shrink };
        return new("rival")
        {
            place, this, fade, Slide, new Panel(),
            new SceneObject("lane") { Place.At(0, 0, 8, 144), new Image { Color = Style.Rival } },
            new SceneObject("name") { Place.At(36, 16, 500, 40), FullName },
            new SceneObject("words") { Place.At(36, 60, 500, 76), Words },
        };
    }

    protected override void OnStart()
    {
        if (DragRace.Current is { IsSetUp: true } race && CampaignRival.Of(race.RaceSettings?.CampaignRace) is { Before: not null } rival) Speak(race, rival).Forget();
    }

    private async Task Speak(DragRace race, CampaignRival rival)
    {
        (FullName.Text, Words.Text) = (rival.Name, rival.Before!);
        Slide.Show();
        await Wait.Until(() => race.DragRaceProvider.RaceIsStarted, Lifetime);
        Slide.Hide();
    }
}
