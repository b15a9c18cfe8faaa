namespace Vantra.Tests;

/// <summary>Records which of its callbacks ran, with the name of its object.</summary>
internal class Recorder(List<string> log) : Component
{
    protected override void OnWake() => Note("wake");
    protected override void OnEnable() => Note("enable");
    protected override void OnStart() => Note("start");
    protected override void FixedUpdate() => Note("fixed");
    protected override void Update() => Note("update");
    protected override void LateUpdate() => Note("late");
    protected override void OnDisable() => Note("disable");
    protected override void OnDestroy() => Note("destroy");

    private void Note(string callback) => log.Add($"{Name}.{callback}");
}

/// <summary>Runs callbacks provided by a test.</summary>
internal sealed class Probe : Component
{
    public Action<Probe>? Wake, Updated, Disabled;

    protected override void OnWake() => Wake?.Invoke(this);
    protected override void Update() => Updated?.Invoke(this);
    protected override void OnDisable() => Disabled?.Invoke(this);
}
