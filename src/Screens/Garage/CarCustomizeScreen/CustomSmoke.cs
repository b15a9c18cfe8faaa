using Q2X.Dealer;
using Vantra;

namespace QVX.UI;

/// <summary>Previews the chosen smoke colour in the garage while the screen asks for it.</summary>
public sealed class CustomSmoke : Component
{
    private const float Density = .24f; // as dense as the tyres' smoke

    private Color? _color;

    /// <param name="color">Null for none.</param>
    public void Show(Color? color)
    {
        if (_color == color) return;
        _color = color;
        foreach (var machine in Scenes.FindAll<GarageSmokeMachine>(includeInactive: true)) // the scene may be deactivated before the screen
        {
            machine.SetStart(color is not null);
            if (color is { } shown) machine.ChangeColor(shown.WithAlpha(Density));
        }
    }

    protected override void OnDisable() => Show(null);
}
