using Vantra;
using Vantra.Ui;

namespace QVX;

/// <summary>A beam of light that crosses the car when its object is activated, below all screens. It hides the change from one car to another.</summary>
internal sealed class LightSweep : Component
{
    private const float Width = 1500, Travel = 3300;
    private const double MinInterval = 1; // seconds; light that flashes more often can harm photosensitive people

    private static readonly Color Tint = Color.Parse("#D9DCFF");

    private double _startedAt = double.NegativeInfinity;

    [Authored] public required RectTransform Light { get; init; }
    [Authored] public float Seconds { get; init; }

    /// <param name="strength">Opacity of the beam; 1 is solid.</param>
    public static SceneObject Build(out LightSweep sweep, float strength = .7f, float seconds = .42f)
    {
        var light = Place.At(0, 0, Width, 1080, Align.Center);
        sweep = new() { Light = light, Seconds = seconds };
        return new("sweep", active: false)
        {
            new Canvas { Order = -1 }, sweep,
            new SceneObject("light")
            {
                light,
                new Gradient { Stops = [Stop(0, 0), Stop(.3f, .4f), Stop(.45f, 1), Stop(.55f, 1), Stop(.7f, .4f), Stop(1, 0)] },
            },
        };

        GradientStop Stop(float at, float alpha) => new(at, Tint.WithAlpha(alpha * strength));
    }

    /// <summary>Starts the beam, and completes when it covers the car. Skipped right after another one, as when the player hurries through a list.</summary>
    public async Task Cover()
    {
        if (GameTime.UnscaledNow - _startedAt < MinInterval) return;
        Object.SetActive(false);
        Object.SetActive(true);
        await Wait.RealSeconds(Seconds / 2);
    }

    protected override void OnEnable()
    {
        _startedAt = GameTime.UnscaledNow;
        Move(0);
    }

    /// <summary>A beam that is cut off when the player leaves the scene must not cross the car when they come back.</summary>
    protected override void OnDisable() => Object.SetActive(false);

    protected override void Update()
    {
        var share = (float)((GameTime.UnscaledNow - _startedAt) / Seconds);
        Move(share);
        if (share >= 1) Object.SetActive(false);
    }

    private void Move(float share) => Light.AnchoredPosition = new((share - .5f) * Travel, 0);
}
