using System.Numerics;
using QVX;
using QVX.Render;
using Vantra;
using Vantra.Ui;

namespace Shots;

/// <summary>
/// Navigates pages with a gamepad's d-pad, and lists the controls that it cannot reach. On the tuning screen that is intended: the
/// d-pad stays on the sliders, and everything else has a button of its own.
/// </summary>
internal static class GamepadCheck
{
    private const double Frame = 1 / 60.0;
    private const int SettlingFrames = 240;

    private static readonly PadButton[] Cross = [PadButton.Left, PadButton.Right, PadButton.Up, PadButton.Down];

    /// <returns>Whether each page starts with a selected control, and all of its controls can be reached.</returns>
    public static bool Run(CatalogueEntry[] pages, Options options)
    {
        var isWell = true;
        foreach (var page in pages)
        {
            var findings = Walk(page, options);
            isWell &= findings.Count == 0;
            foreach (var finding in findings) Console.WriteLine($"{page.Address}: {finding}");
        }
        return isWell;
    }

    private static List<string> Walk(CatalogueEntry page, Options options)
    {
        using var host = new GameHost(GameApp.Title, options.Size.Width, options.Size.Height, offscreen: true);
        Quality.Settings.QualityLevel = QualityLevel.Low;
        Input.Feed(new(InputKind.PadConnected) { Text = "Xbox pad" });
        if (page.IsScene) Scenes.Load(page.Address);
        else ScreenshotMaker.Place((SceneObject)page.Make());
        for (var i = 0; i < SettlingFrames; i++)
        {
            host.Step(Frame, draws: false);
            Thread.Sleep(8); // contents are loaded on other threads
        }

        List<string> findings = [];
        var all = Scenes.FindAll<Control>().Where(CanPress).ToArray();
        if (all.Length == 0) return findings;
        var first = UserInterface.Current.Selected;
        if (first is null)
        {
            findings.Add("no control is selected at the start");
            Press(PadButton.Down);
            first = UserInterface.Current.Selected;
            if (first is null) return findings;
        }
        HashSet<Control> met = [first];
        Queue<Control> next = new(met);
        while (next.TryDequeue(out var from))
        {
            foreach (var button in Cross)
            {
                if (!from.Exists() || !from.IsUsable) continue;
                UserInterface.Current.Select(from);
                host.Step(Frame, draws: false);
                // Keeps pressing: a row of cars is always entered at the chosen one, wherever the selection comes from.
                for (Press(button); UserInterface.Current.Selected is { } to && met.Add(to); Press(button)) next.Enqueue(to);
            }
        }
        foreach (var control in all.Where(control => !control.IsSkippedByKeys && control.Object.Get<Hotkey>() is null && !met.Contains(control) && CanPress(control)))
            findings.Add($"cannot be reached: {NameOf(control)}");
        return findings;

        void Press(PadButton button)
        {
            Input.Feed(new(InputKind.PadDown) { PadButton = button });
            host.Step(Frame, draws: false);
            Input.Feed(new(InputKind.PadUp) { PadButton = button });
            host.Step(Frame, draws: false);
        }
    }

    private static bool CanPress(Control control)
    {
        if (!control.Exists() || !control.IsUsable || !control.CatchesPointer || control.Object.GetAbove<Canvas>() is not { } canvas) return false;
        var place = control.Object.GetAbove<ScrollView>() ?? (Graphic)control;
        var middle = place.Rect.ToWorldPoint(new(place.Rect.Area.Center, 0));
        for (var hit = UserInterface.Current.Find(new Vector2(middle.X, middle.Y) * canvas.Scale); hit is not null; hit = hit.Parent)
            if (hit == place.Object) return true;
        return false;
    }

    private static string NameOf(Control control)
    {
        List<string> names = [];
        for (var place = control.Object; place is not null && names.Count < 4; place = place.Parent) names.Insert(0, place.Name);
        var text = control.Object.GetAllBelow<Label>().Select(static label => label.Text).FirstOrDefault(static text => text.Length > 0);
        return $"{string.Join('/', names)} \"{text}\"";
    }
}
