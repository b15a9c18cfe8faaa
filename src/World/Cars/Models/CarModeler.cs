using System.Numerics;

namespace QVX.Presentation.Models;

/// <summary>
/// Creates a car's models from its blueprint. The sculpted skin is reused, because body kits differ only in what is cut out of it and
/// added to it.
/// </summary>
public sealed class CarModeler
{
    private readonly Blueprint _car;
    private readonly BodyForm _form;
    private readonly Skin _skin;
    private readonly WheelPlacing _placing;

    public CarModeler(Blueprint car)
    {
        _car = car;
        _form = new BodyForm(car);
        _skin = SkinSculptor.Sculpt(_form);
        _placing = WheelPlacing.On(car, _form);
    }

    /// <summary>Builds the body with its stock parts.</summary>
    public CarModel Build() => Build(_car);

    /// <summary>Builds the body with one kit. Only the kit's own part of the result is of use.</summary>
    public CarModel BuildKit(string part, string letter) => Build(_car.WithKit(part, letter));

    public WheelModel BuildWheel(bool front, bool left, string? kit = null) =>
        WheelModeler.Build(kit is null ? _car : _car.WithKit("wheels", kit), front, left);

    /// <summary>Returns the point where a wheel's inner face meets the axle, with the tyre on the road.</summary>
    public Vector3 WheelPlace(bool front, bool left)
    {
        var inner = front ? _placing.FrontInner : _placing.RearInner;
        var tyre = front ? _car.Wheels.FrontTyre : _car.Wheels.RearTyre;
        return new(left ? -inner : inner, tyre.Radius, front ? _car.FrontAxle : _car.RearAxle);
    }

    private CarModel Build(Blueprint car)
    {
        var body = new BodyBuilder(car, _form, _skin);
        WheelArches.Cut(body, _placing);
        Glazing.Cut(body);
        CutOuts.Cut(body);
        BoltOnParts.Add(body);
        AeroPieces.Add(body);
        Interior.Add(body);
        return body.Finish();
    }
}
