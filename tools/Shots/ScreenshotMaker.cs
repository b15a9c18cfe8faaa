using System.Globalization;
using System.Numerics;
using QVX;
using QVX.Render;
using SkiaSharp;
using Vantra;
using Vantra.Ui;

namespace Shots;

/// <summary>Opens a scene or template in a game of its own, and takes pictures of it.</summary>
internal static class ScreenshotMaker
{
    private const double Frame = 1 / 60.0;

    /// <summary>Effects that use previous frames need a few rendered frames before the one that counts.</summary>
    private const double DrawnBefore = 2.5 * Frame;

    public static bool CanShow(CatalogueEntry entry) => entry.IsScene || entry.IsTemplate;

    public static void Speak(string language) => Locales.Selected = Locales.All.First(locale => locale.Code == language);

    /// <summary>Pictures in other languages are saved in a folder for each.</summary>
    public static bool Take(CatalogueEntry entry, Options options) =>
        options.Languages.Length == 0 ? Take(entry, options, null) : options.Languages.All(language => Take(entry, options, language));

    private static bool Take(CatalogueEntry entry, Options options, string? language)
    {
        var folder = Path.Combine(options.Folder, language ?? "");
        using var host = new GameHost(GameApp.Title, options.Size.Width, options.Size.Height, offscreen: true);
        Quality.Settings.QualityLevel = options.Tier;
        if (language is not null) Speak(language);
        if (entry.IsScene)
        {
            if (!Scenes.Load(entry.Address)) return false;
        }
        else
        {
            Place((SceneObject)entry.Make());
        }

        Directory.CreateDirectory(folder);
        var time = 0.0;
        Step(0, draws: true); // some controls know the position of their text only after they were drawn
        foreach (var moment in options.Moments)
        {
            while (time < moment) Step(Math.Min(Frame, moment - time), draws: time >= moment - DrawnBefore);
            Step(0, draws: true);
            Save(host.Capture(), entry.Address, moment, folder);
        }
        return true;

        void Step(double seconds, bool draws)
        {
            foreach (var e in options.Script.Between(time, time + seconds, options.Size.Height)) Input.Feed(e);
            host.Step(seconds, draws);
            time += seconds;
            if (options.IsReal) Thread.Sleep(TimeSpan.FromSeconds(seconds));
        }
    }

    /// <summary>Places an interface object on a canvas, and anything else before a camera that shows all of it.</summary>
    public static void Place(SceneObject template)
    {
        var isInterface = template.Transform is RectTransform;
        if (isInterface && template.Get<Canvas>() is null) template = new("canvas") { new Canvas(), template };
        template.SetActive(true);
        Scenes.Active.Add(template);
        if (!isInterface && Scenes.Find<Camera>() is null) AddCamera(Scenes.FindAll<MeshRenderer>().Select(r => r.Bounds).ToArray());
    }

    private static void AddCamera(Box[] shown)
    {
        if (shown.Length == 0) return;
        var all = shown.Aggregate((a, b) => a.Including(b));
        var camera = new SceneObject("camera") { new Camera { FieldOfView = 40, Background = Style.Night } };
        camera.Transform.Position = all.Center + Vector3.Normalize(new(1, .5f, -1.5f)) * all.Extents.Length() * 3;
        camera.Transform.LookAt(all.Center);
        Scenes.Active.Add(camera);
    }

    private static void Save(SKBitmap picture, string address, double moment, string folder)
    {
        var name = string.Create(CultureInfo.InvariantCulture, $"{address.Replace('/', '-')}@{moment:0.###}.png");
        var path = Path.Combine(folder, name);
        using (picture)
        using (var file = File.Create(path))
            picture.Encode(file, SKEncodedImageFormat.Png, 100);
        Console.WriteLine(path);
    }
}
