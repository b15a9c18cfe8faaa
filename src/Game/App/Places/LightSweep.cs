using Vantra;
using Vantra.Ui;

namespace QVX;

/// <summary>A beam that passes over the car once its object is active, below all screens. Behind it one car becomes another.</summary>
internal sealed class LightSweep : Component
{
    private const float Width = 1500, Way = 3300;

    private double _begun;

    [Authored] public required RectTransform Light { get; init; }
    [Authored] public float Seconds { get; init; }

    /// <param name="strength">1 hides the car for a moment.</param>
    public static SceneObject Build(out LightSweep sweep, float strength = 1, float seconds = .42f)
    {
        var light = Place.At(0, 0, Width, 1080, Align.Center);
        sweep = new() { Light = light, Seconds = seconds };
        return new("sweep", active: false)
        {
            new Canvas { Order = -1 }, sweep,
            new SceneObject("light")
            {
                light,
                new Gradient { Stops = [Stop(0, 0), Stop(.3f, .55f), Stop(.42f, .92f), Stop(.58f, .92f), Stop(.7f, .55f), Stop(1, 0)] },
            },
        };

        GradientStop Stop(float at, float alpha) => new(at, Color.White.WithAlpha(alpha * strength));
    }

    /// <summary>Begins to pass; completes while it is over the car.</summary>
    public async Task Cover()
    {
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
