using System.Globalization;
using QVX.Race;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Shows what happens during the race: the times at the distance marks, and the rival's nitro.</summary>
public sealed class HudRaceEvents : UiComponent
{
    private readonly HudMessageData _nitro = new() { IsOneShot = true, HeaderText = Locales.Localize("lbl_racescr_opponent"), BodyText = Locales.Localize("lbl_nitro_btn") };
    private (float Share, string Text)[] _marks = [];
    private int _next;

    [Authored] public required HudMessageFactory Feed { get; init; }

    protected override void OnStart()
    {
        if (DragRace.Current is { IsSetUp: true } race) _marks = [.. DistanceMarks.Of(race.RaceSettings!.RaceDistance).OrderBy(static mark => mark.Share)];
    }

    protected override void Update()
    {
        if (DragRace.Current is not { IsSetUp: true, DragRaceProvider: { RaceIsStarted: true } race }) return;
        if (race.PlayerFinishedTime > 0)
        {
            Feed.MessagesRoot.SetActive(false); // from here on only the final time matters
            return;
        }
        if (race.OpponentCar?.Vyro is { IsNitroActive: true }) Feed.ShowMessage(_nitro);
        if (_next == _marks.Length) return;
        var car = race.PlayerCar!.Vyro!;
        var beyond = car.CommonCar.PositionByFrontWheel.X - _marks[_next].Share * race.Distance;
        if (beyond < 0) return;
        var time = race.Logic.GetRaceFixedTime(race.Loop.FixedTick) - beyond / MathF.Max(car.Velocity.X, 1);
        Feed.ShowMessage(new HudMessageData { HeaderText = _marks[_next++].Text, BodyText = time.ToString("00.000", CultureInfo.CurrentCulture) });
    }
}

public sealed record HudMessageData : HudMessageView.IData
{
    public bool IsOneShot { get; init; }
    public bool HasHeader => HeaderText.Length > 0;
    public string HeaderText { get; init; } = "";
    public bool HasBody => BodyText.Length > 0;
    public string BodyText { get; init; } = "";
}
