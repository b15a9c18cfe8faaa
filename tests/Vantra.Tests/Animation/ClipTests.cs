using System.Numerics;
using Vantra.Ui;

namespace Vantra.Tests.Animation;

public sealed class ClipTests : IDisposable
{
    private readonly GameLoop _loop = new();
    private readonly SceneObject _box = new("box") { Place.At(100, 50, 200, 100), new UiGroup() };
    private readonly SceneObject _root;

    public ClipTests() => _root = new("root") { new Canvas(), _box };

    public void Dispose() => _loop.Dispose();

    private RectTransform Rect => (RectTransform)_box.Transform;
    private UiGroup Group => _box.Get<UiGroup>()!;

    private static AnimationClip Clip(params ClipCurve[] curves) => new("clip", curves);

    [Fact]
    public void WeightsBlendClipsWithTheInitialValue()
    {
        Group.Opacity = .8f;
        var mixer = new ClipMixer(_root,
        [
            Clip(new ClipCurve("box", Animated.Opacity, Curve.Constant(0)), new("box", Animated.ShiftX, Curve.Constant(10))),
            Clip(new ClipCurve("box", Animated.Opacity, Curve.Constant(1)), ClipCurve.Steps("box", Animated.Active, (0, 0))),
        ]);
        var place = Rect.AnchoredPosition;

        mixer.SetWeight(0, .5f);
        mixer.Evaluate();
        Assert.Equal(.4f, Group.Opacity, 5);
        Assert.Equal(place + new Vector2(5, 0), Rect.AnchoredPosition);
        Assert.True(_box.ActiveSelf);

        mixer.SetWeight(1, .5f);
        mixer.Evaluate();
        Assert.Equal(.5f, Group.Opacity, 5);
        Assert.False(_box.ActiveSelf);

        mixer.SetWeight(0, -3); // weights cannot become negative
        Assert.Equal(0, mixer.GetWeight(0));
        mixer.SetWeight(1, 0);
        mixer.Evaluate();
        Assert.Equal((.8f, place, true), (Group.Opacity, Rect.AnchoredPosition, _box.ActiveSelf));
    }

    [Fact]
    public void ARunningMixerOverridesCodeAndAStoppedOneKeepsItsPose()
    {
        Scenes.Active.Add(_root);
        var mixer = new ClipMixer(_root, [Clip(new ClipCurve("box", Animated.Opacity, 0, 1, 1, Ease.Out))]);
        mixer.SetWeight(0, 1);
        mixer.Running = true;
        mixer.SetTime(0, 1);
        _loop.Step(.02);
        Group.Opacity = .3f;
        _loop.Step(.02);
        Assert.Equal(1, Group.Opacity);

        _root.SetActive(false);
        Group.Opacity = .3f;
        _loop.Step(.02);
        Assert.Equal(.3f, Group.Opacity);
        _root.SetActive(true);
        _loop.Step(.02);
        Assert.Equal(1, Group.Opacity);

        mixer.Running = false;
        Group.Opacity = .3f;
        _loop.Step(.02);
        Assert.Equal(.3f, Group.Opacity);
    }

    // A child's pose may depend on what its parent's clip has just activated.
    [Fact]
    public void ParentsAreAnimatedBeforeTheirChildren()
    {
        var order = new List<string>();
        var property = new AnimatedProperty("name", o => o, _ => 0, (o, _) => order.Add(((SceneObject)o).Name));
        Scenes.Active.Add(_root);
        foreach (var target in (SceneObject[])[_box, _root])
        {
            var mixer = new ClipMixer(target, [Clip(new ClipCurve("", property, Curve.Constant(1)))]);
            mixer.SetWeight(0, 1);
            mixer.Running = true;
        }
        _loop.Step(.02);
        Assert.Equal(["root", "box"], order);
    }

    [Fact]
    public void EventsAreCalledOncePerCycleOnTheCopysOwnComponents()
    {
        var original = new SceneObject("counted");
        var counter = new Counter();
        original.Add(counter);
        original.Add(new ClipCalls { { "count", AuthoredCall.To(counter, static c => c.Count++) } });
        var copy = original.Copy();
        var clip = new AnimationClip("clip", 60, 60) { Events = [new(0, "count"), new(.5f, "count"), new(1, "count")] };
        var mixer = new ClipMixer(copy, [clip]);

        foreach (var (time, expected) in ((float, int)[])[(.25f, 1), (.5f, 1), (.75f, 2), (1, 3), (1, 3)])
        {
            mixer.Advance(0, time);
            Assert.Equal(expected, copy.Get<Counter>()!.Count);
        }
        mixer.SetTime(0, 0);
        Assert.Equal((3, 0), (copy.Get<Counter>()!.Count, counter.Count));
    }

    [Fact]
    public void AnEasingFunctionCanBeConvertedToACurve()
    {
        foreach (var ease in (Ease[])[Ease.Out, Ease.In, Ease.Both, Ease.Back])
        {
            var curve = ease.Over(2, 10, 4, 20);
            for (var time = 0f; time <= 1; time += .01f)
                Assert.Equal(10 + 10 * ease.At(time), curve.Evaluate(2 + 2 * time), .05f);
        }
    }

    private sealed class Counter : Component
    {
        public int Count { get; set; }
    }
}
