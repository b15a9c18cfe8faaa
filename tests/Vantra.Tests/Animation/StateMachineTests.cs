using Vantra.Ui;

namespace Vantra.Tests.Animation;

public sealed class StateMachineTests : IDisposable
{
    private static readonly List<string> Log = [];

    private readonly GameLoop _loop = new();

    public StateMachineTests() => Log.Clear();

    public void Dispose() => _loop.Dispose();

    private StateMachine Place(StateMachine machine)
    {
        // Uses a copy, like the game: behaviours and parameters must belong to the copy.
        var original = new SceneObject("object") { new UiGroup(), machine };
        var copy = original.Copy();
        Scenes.Active.Add(new SceneObject("canvas") { new Canvas(), copy });
        return copy.Get<StateMachine>()!;
    }

    private void Run(int frames)
    {
        for (var i = 0; i < frames; i++) _loop.Step(.1);
    }

    private static AnimationClip Fade(float opacity) => new("fade", 10, 10, new ClipCurve("", Animated.Opacity, Curve.Constant(opacity)));

    [Fact]
    public void ParametersAndTimeTriggerTransitions()
    {
        var machine = Place(new()
        {
            Parameters = { new("go", ParameterKind.Trigger), new("speed", ParameterKind.Float) },
            Layers =
            {
                new("Base")
                {
                    States =
                    {
                        new("Wait") { Behaviours = { new RecordingBehaviour() }, Transitions = { Transition.To("Run").When("go").WhenAbove("speed", 5) } },
                        new("Run") { Behaviours = { new RecordingBehaviour() }, Transitions = { Transition.To("Wait").After(.5f) } },
                    },
                },
            },
        });
        Run(2);
        machine.SetTrigger("go");
        machine.SetFloat("go", 7); // a parameter of another type is not changed
        machine.SetBool("unknown", true);
        Run(1);
        Assert.Equal("Wait", machine.GetState().Name);
        machine.SetFloat("speed", 6);
        Run(1);
        Assert.Equal((StateMachine.Hash("Base.Run"), 0f), (machine.GetState().FullPathHash, machine.Get("go")));
        Run(2);
        Assert.Equal(.2f, machine.GetState().NormalizedTime, 4);
        Run(4);
        Assert.Equal("Wait", machine.GetState().Name);
        Assert.Equal("created Wait+ Wait- Run+ Run- Wait+", string.Join(' ', Log));
    }

    [Fact]
    public void StatesCrossFadeAndHigherLayersOverrideLowerOnes()
    {
        var machine = Place(new()
        {
            Parameters = { new("up", ParameterKind.Bool) },
            Layers =
            {
                new("Base")
                {
                    States =
                    {
                        new("Low") { Clip = Fade(0), Transitions = { Transition.To("High").When("up").Fading(.4f) } },
                        new("High") { Clip = Fade(1) },
                    },
                },
                new("Over") { Weight = 0, States = { new("Half") { Clip = Fade(.5f) } } },
            },
        });
        var group = machine.Get<UiGroup>()!;
        Run(2);
        Assert.Equal(0, group.Opacity);
        machine.SetBool("up", true);
        Run(2);
        Assert.Equal(.5f, group.Opacity, 3);
        Run(4);
        Assert.Equal(1, group.Opacity);
        machine.Layers[1].Weight = 1;
        Run(1);
        Assert.Equal(.5f, group.Opacity, 3);
    }

    private sealed class RecordingBehaviour : StateBehaviour
    {
        private bool _isOwn;

        protected override void OnCreated(StateMachine machine)
        {
            Assert.False(_isOwn);
            _isOwn = true;
            if (Log.Count == 0) Log.Add("created");
        }

        protected override void OnEntered(StateMachine machine, StateInfo state, int layer) => Log.Add($"{state.Name}+");
        protected override void OnLeft(StateMachine machine, StateInfo state, int layer) => Log.Add($"{state.Name}-");
    }
}
