using System.Numerics;

namespace Vantra.Tests;

public sealed class CopyTests : IDisposable
{
    private readonly GameLoop _loop = new();

    public void Dispose() => _loop.Dispose();

    private readonly record struct Seat(SceneObject Place, string Name);

    [Authored]
    private sealed class Plan
    {
        public required Probe Driver;
        public List<Seat> Seats = [];
    }

    private class Part : Component
    {
        public int RunTime;
        [Authored] public string Label = "";
        [Authored] protected float Weight { get; set; }
        [Authored(Optional = true)] public Plan? Plan;
        [Authored(Optional = true)] public Curve? Shared;
        [Authored] public List<SceneObject> Wheels { get; } = [];
        [Authored(Optional = true)] public AuthoredCall? Call;

        public void SetWeight(float value) => Weight = value;
        public float GetWeight() => Weight;
    }

    private sealed class DerivedPart : Part;

    [Fact]
    public void ACopyHasAllAuthoredValuesAndRefersToItsOwnObjects()
    {
        var outside = new SceneObject("outside");
        var driver = new Probe();
        var wheel = new SceneObject("wheel") { Transform = { LocalPosition = new(1, 2, 3) } };
        var part = new DerivedPart
        {
            RunTime = 5, Label = "shell", Shared = new(), Enabled = false, Wheels = { wheel, outside },
            Plan = new() { Driver = driver, Seats = { new(wheel, "front") } },
        };
        part.Call = AuthoredCall.To(part, static (p, text) => p.Label = text, "called");
        part.SetWeight(12);
        var original = new SceneObject("car") { part, driver, wheel };
        original.Layer = 7;

        var copy = original.Copy();

        var twin = copy.Get<DerivedPart>()!;
        var twinWheel = copy.Find("wheel")!;
        Assert.NotSame(part, twin);
        Assert.Equal(("car", 7, "shell", 12f, 0, false), (copy.Name, copy.Layer, twin.Label, twin.GetWeight(), twin.RunTime, twin.Enabled));
        Assert.Equal(new Vector3(1, 2, 3), twinWheel.Transform.LocalPosition);
        Assert.Equal([twinWheel, outside], twin.Wheels);
        Assert.Same(part.Shared, twin.Shared);
        Assert.Same(copy.Get<Probe>(), twin.Plan!.Driver);
        Assert.Same(twinWheel, twin.Plan.Seats[0].Place);
        Assert.Same(wheel, part.Plan.Seats[0].Place);

        twin.Call!.Invoke();
        Assert.Equal(("called", "shell"), (twin.Label, part.Label));
    }

    [Fact]
    public void AnAuthoredCallMustNotCaptureTheOriginal()
    {
        var part = new Part();
        Assert.Throws<ArgumentException>(() => AuthoredCall.To(part, _ => part.Label = "captured"));
    }

    [Fact]
    public void MissingAuthoredReferencesAreFound()
    {
        var tree = new SceneObject("car") { new SceneObject("seat", active: false) { new Part { Label = null!, Wheels = { null! } } } };

        Assert.Equal(["car/seat (Part): Label is empty", "car/seat (Part): Wheels is empty"], AuthoredCheck.FindEmpty(tree));
    }

    private sealed class ComponentHolder : Component
    {
        public readonly Probe Part = new();
    }

    /// <summary>The copy would keep using a component that belongs to no object.</summary>
    [Fact]
    public void AComponentThatHoldsOnToItsPartsCannotBeCopied()
    {
        var holder = new ComponentHolder();
        var lamp = new SceneObject("lamp") { holder };
        lamp.Copy(); // the part is not below this object yet
        lamp.Add(new SceneObject("bulb") { holder.Part });
        Assert.Contains("Part", Assert.Throws<InvalidOperationException>(lamp.Copy).Message);
    }
}
