using Newtonsoft.Json;
using QVX.Cloud.Shared.Aggregates.Commands;

namespace QVX.Cloud.Shared.Game.Commands;

[ClientCommand]
public sealed class PlayerSelectCarCommand(string? carObjectId) : CarActionCommand(carObjectId)
{
    protected override void Execute()
    {
        Context.PlayerState.SelectedCarId = Car.Id;
        base.Execute();
    }
}

[ClientCommand]
public sealed class PlayerFinishTutorialCommand(string? tutorialStep) : Command
{
    /// <summary>An upper limit that the tutorial will never reach.</summary>
    private const int MaxSteps = 100;

    [JsonProperty] public string? TutorialStep { get; set; } = tutorialStep;

    protected override bool Check() =>
        Context.PlayerState.TutorialSteps is { Count: < MaxSteps } steps && IsName(TutorialStep) && !steps.Contains(TutorialStep!);

    protected override void Execute() => Context.PlayerState.TutorialSteps.Add(TutorialStep!);
}

[ClientCommand]
public sealed class PlayerResetTutorialCommand : Command
{
    protected override void Execute() => Context.PlayerState.TutorialSteps.Clear();
}
