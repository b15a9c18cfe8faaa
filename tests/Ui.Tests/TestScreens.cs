using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests.Ui;

/// <summary>Screens for tests: one for each option that affects the stack.</summary>
internal static class TestTemplates
{
    public static SceneObject Of(string name, BaseScreen screen) =>
        Motion.Screen(new(name) { screen, new SceneObject("button") { Place.OnScreen(64, 64, 300, 88), new Button() } });
}

public sealed class ScreenA : BaseScreen<ScreenA>
{
    [Address("Screens/ScreenA")] private static SceneObject Template() => TestTemplates.Of("A", new ScreenA());
}

public sealed class ScreenB : BaseScreen<ScreenB>
{
    [Address("Screens/ScreenB")] private static SceneObject Template() => TestTemplates.Of("B", new ScreenB());
}

public sealed class PopupScreen : BaseScreen<PopupScreen>
{
    [Address("Screens/PopupScreen")]
    private static SceneObject Template() => TestTemplates.Of("popup", new PopupScreen { Options = { OpenAsPopup = true } });
}

public sealed class SteadyScreen : BaseScreen<SteadyScreen>
{
    [Address("Screens/SteadyScreen")]
    private static SceneObject Template() => TestTemplates.Of("steady", new SteadyScreen { Options = { DontHideInTheStack = true } });
}

public sealed class CoverScreen : BaseScreen<CoverScreen>
{
    [Address("Screens/CoverScreen")]
    private static SceneObject Template() => TestTemplates.Of("cover", new CoverScreen { Options = { CoversFirst = true } });
}

public sealed class FirmScreen : BaseScreen<FirmScreen>
{
    [Address("Screens/FirmScreen")]
    private static SceneObject Template() => TestTemplates.Of("firm", new FirmScreen { Options = { DontProceedBackButton = true } });
}

public sealed class StubbornScreen : BaseScreen<StubbornScreen>
{
    public override Task<bool> CanHide() => Task.FromResult(false);

    protected override void OnLeftStack() => throw new InvalidOperationException("stays");

    [Address("Screens/StubbornScreen")] private static SceneObject Template() => TestTemplates.Of("stubborn", new StubbornScreen());
}

public sealed class FaultyScreen : BaseScreen<FaultyScreen>
{
    protected override Task AsyncActivate() => throw new InvalidOperationException("nothing to show");

    [Address("Screens/FaultyScreen")] private static SceneObject Template() => TestTemplates.Of("faulty", new FaultyScreen());
}
