using Vantra;
using Vantra.Ui;

namespace QVX;

/// <summary>A beam that passes over the car once its object is active, below all screens. Behind it one car becomes another.</summary>
internal sealed class LightSweep : Component
{
    private const float Width = 1500, Way = 3300;
    private const double LeastBetween = 1; // light that flashes more often hurts some people

    private static readonly Color Tint = Color.Parse("#D9DCFF");

    private double _begun = double.NegativeInfinity;

    [Authored] public required RectTransform Light { get; init; }
    [Authored] public float Seconds { get; init; }

    /// <param name="strength">1 is solid.</param>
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

    /// <summary>Begins to pass; completes while it is over the car. For who hurries through a list it stays away.</summary>
    public async Task Cover()
    {
        if (GameTime.UnscaledNow - _begun < LeastBetween) return;
        Object.SetActive(false);
        Object.SetActive(true);
        await Wait.RealSeconds(Seconds / 2);
    }

    protected override void OnEnable()
    {
        _begun = GameTime.UnscaledNow;
        Move(0);
    }

    protected override void Update()
    {
        var share = (float)((GameTime.UnscaledNow - _begun) / Seconds);
        Move(share);
        if (share >= 1) Object.SetActive(false);
    }

    private void Move(float share) => Light.AnchoredPosition = new((share - .5f) * Way, 0);
}
