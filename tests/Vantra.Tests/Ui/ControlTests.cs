using Vantra.Ui;

namespace Vantra.Tests.Ui;

public sealed class ControlTests : IDisposable
{
    private readonly Stage _stage = new();
    private readonly List<string> _log = [];

    public void Dispose() => _stage.Dispose();

    private Toggle[] Toggles(ToggleRule rule)
    {
        var group = new ToggleGroup { Rule = rule };
        var parent = new SceneObject("group") { group };
        var toggles = new Toggle[3];
        for (var i = 0; i < 3; i++)
        {
            var name = "abc"[i];
            var toggle = toggles[i] = new Toggle { Group = group, IsOn = i == 0 };
            toggle.Changed += isOn => _log.Add($"{name}{(isOn ? "+" : "-")}{string.Concat(toggles.Select(t => t.IsOn ? '1' : '0'))}");
            parent.Add(new SceneObject($"{name}") { Place.At(i * 100, 0, 96, 48), toggle });
        }
        _stage.Root.Add(parent);
        _stage.Step();
        return toggles;
    }

    // The new toggle must already be on when the old one reports that it is off.
    [Theory]
    [InlineData(ToggleRule.One, "a-010 b+010")]
    [InlineData(ToggleRule.AnyOrNone, "a-010 b+010 b-000")]
    [InlineData(ToggleRule.NoneByCode, "a-010 b+010")]
    public void ClickingTheSecondToggleTwiceFollowsTheGroupsRule(ToggleRule rule, string events)
    {
        Toggles(rule);
        _stage.Click(148, 24);
        _stage.Click(148, 24);
        Assert.Equal(events, string.Join(" ", _log));
    }

    [Fact]
    public void CodeCanOnlySwitchOffTheLastToggleIfTheRuleAllowsIt()
    {
        var toggles = Toggles(ToggleRule.One);
        toggles[0].IsOn = false;
        Assert.True(toggles[0].IsOn);

        toggles[2].SetSilently(true);
        Assert.Equal([false, false, true], toggles.Select(t => t.IsOn));
        toggles[2].SetSilently(false);
        Assert.DoesNotContain(toggles, t => t.IsOn);
        Assert.Empty(_log);
    }

    [Fact]
    public void ATabIsSwitchedOffIfAnotherWasSelectedWhileItWasHidden()
    {
        var toggles = Toggles(ToggleRule.One);
        toggles[0].Object.SetActive(false);
        toggles[1].SetSilently(true);
        toggles[0].Object.SetActive(true);
        Assert.Equal([false, true, false], toggles.Select(toggle => toggle.IsOn));
        Assert.Equal(["a-010"], _log);
    }

    [Fact]
    public void KeysMoveASliderInSmallAndLargeSteps()
    {
        var slider = _stage.Add<Slider>(new("age") { Place.At(0, 0, 300, 40), new Slider { Maximum = 100, Value = 50, Step = .5f, LargeStep = 10 } });
        _stage.Interface.Select(slider);
        foreach (var key in (Key[])[Key.Right, Key.PageUp, Key.PageUp, Key.PageDown, Key.Left, Key.Left]) _stage.Press(key);
        Assert.Equal(59.5f, slider.Value);
    }

    [Fact]
    public void ASliderIsClampedWithoutAnEventWhenItsRangeChanges()
    {
        var slider = new Slider { Maximum = 10, Value = 8 };
        slider.Changed += value => _log.Add($"{value}");
        slider.Maximum = 5;
        Assert.Equal((5f, 1f), (slider.Value, slider.Share));
        slider.Value = 5;
        slider.Value = 3;
        slider.SetSilently(99);
        slider.Minimum = 5;
        Assert.Equal(("3", 0f), (string.Join(" ", _log), slider.Share)); // an empty range must not give NaN
    }

    [Fact]
    public void ASliderFollowsThePointerInWholeSteps()
    {
        var slider = new Slider { Maximum = 10, HasWholeSteps = true };
        slider.Changed += value => _log.Add($"{value}");
        _stage.Root.Add(new SceneObject("slider") { Place.At(100, 100, 200, 40), slider });
        _stage.Step();
        _stage.Down(162, 120);
        _stage.Move(165, 120);
        _stage.Move(900, 500);
        _stage.Up(900, 500);
        _stage.Press(Key.Left);
        Assert.Equal("3 10 9", string.Join(" ", _log));
    }

    /// <summary>At the ends, half of the handle lies outside the slider's box.</summary>
    [Theory]
    [InlineData(0, 90)]
    [InlineData(10, 310)]
    public void ASliderCanBeDraggedByEitherHalfOfItsHandle(float value, float x)
    {
        var slider = _stage.Add<Slider>(new("slider") { Place.At(100, 100, 200, 40), new Slider { Maximum = 10, Value = value } });
        _stage.Step();
        _stage.Down(x, 120);
        _stage.Move(200, 120);
        Assert.Equal(5, slider.Value);
    }

    [Fact]
    public void ADropDownCanBeOpenedUsedAndClosed()
    {
        var list = new DropDown { Options = ["1/8 mile", "1/4 mile", "1 mile"] };
        list.Changed += index => _log.Add($"{index}");
        _stage.Root.Add(new SceneObject("distance") { Place.At(100, 100, 300, 64), list });
        _stage.Step();

        _stage.Click(200, 130);
        Assert.True(list.IsOpen);
        _stage.Click(200, 130 + 64 + 56); // the second row
        Assert.Equal((false, 1), (list.IsOpen, list.Index));

        _stage.Click(200, 130);
        _stage.Click(1000, 900); // outside of the list
        list.Open();
        _stage.Press(Key.Escape);
        list.SetSilently(-1);
        Assert.Equal((false, "1"), (list.IsOpen, string.Join(" ", _log)));
    }

    [Fact]
    public void KeysMoveFromTheChosenRowOfADropDownAndReturnToTheField()
    {
        var list = new DropDown { Options = [.. Enumerable.Range(0, 12).Select(static row => $"{row}")], Index = 9 };
        _stage.Root.Add(new SceneObject("region") { Place.At(800, 100, 300, 64), list });
        _stage.Add<Button>(new("other") { Place.At(100, 600, 300, 64), new Button() });
        _stage.Interface.Select(list);
        foreach (var key in (Key[])[Key.Return, Key.Left, Key.Down, Key.Return]) _stage.Press(key);
        Assert.Equal((false, 10, list), (list.IsOpen, list.Index, _stage.Interface.Selected));
        _stage.Press(Key.Return);
        _stage.Press(Key.Escape);
        Assert.Equal((false, list), (list.IsOpen, _stage.Interface.Selected));
    }
}
