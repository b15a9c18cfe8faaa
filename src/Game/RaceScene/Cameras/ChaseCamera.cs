using System.Numerics;
using Vantra;

namespace QVX.Race;

/// <summary>
/// Follows behind the player's car, and keeps the rival in view above the dial for as long as possible. Some states of the film bring
/// it nearer.
/// </summary>
internal sealed class ChaseCamera : FilmCamera
{
    private const float SideSeconds = .45f, StateSeconds = 1.2f, AimAhead = 27, AimUp = .08f;

    /// <summary>The player's lead in metres, at both ends of the table.</summary>
    public const float Behind = -14, Ahead = 18;

    private static readonly Vector2 Center = new(.5f, .7185f);

    private static readonly (float Gap, Row Row)[] ByGap =
    [
        (Behind, new(4.6f, 1.35f, .9f, .3f, 47)), (-4, new(4.7f, 1.4f, .5f, .2f, 50)), (0, new(4.9f, 1.5f, 0, 0, 52)), (3, new(6, 1.75f, .3f, -.5f, 53)),
        (7, new(8.4f, 2.15f, 1.1f, -1.3f, 53)), (10, new(10, 2.3f, 1.4f, -1.8f, 54)), (14, new(6.6f, 1.65f, 1.9f, .4f, 51)), (Ahead, new(4.5f, 1.3f, 2.25f, 1.7f, 49)),
    ];

    /// <summary>Width of the car that the table was made for. For a smaller one the camera is nearer and lower.</summary>
    private const float Width = 1.9f;

    private readonly CameraKick _kick = new();
    private float? _side;
    private float[] _shares = [];

    /// <param name="Behind">Distance from the car's tail.</param>
    /// <param name="Lift">Raises the point that the camera looks at.</param>
    public readonly record struct Row(float Behind, float Up, float Z, float AimZ, float FieldOfView, float Lift = 0)
    {
        public static Row Blend(in Row a, in Row b, float share) => new(
            Maths.Lerp(a.Behind, b.Behind, share), Maths.Lerp(a.Up, b.Up, share), Maths.Lerp(a.Z, b.Z, share), Maths.Lerp(a.AimZ, b.AimZ, share),
            Maths.Lerp(a.FieldOfView, b.FieldOfView, share), Maths.Lerp(a.Lift, b.Lift, share));
    }

    [Authored] public required StateMachine Machine { get; init; }

    /// <summary>States of the machine that have a view of their own.</summary>
    [Authored] public (string State, Row Row)[] ByState { get; init; } = [];

    /// <summary>0 when the player is far ahead, or alone; 1 when the rival is far ahead.</summary>
    public float CameraSide { get; set; }

    protected override FilmView Compose(float x, float step)
    {
        if (DragRace.Current?.DragRaceProvider.PlayerCar is not { Vyro: { } car } player) return FilmViews.Line.Translate(x);
        _side = _side is { } shown ? shown + (CameraSide - shown) * MathF.Min(1, step / SideSeconds) : CameraSide;
        _kick.Update(car, Machine);
        SetRoadsideSpeed(car.Velocity.X);

        var row = ChooseByState(Find(Maths.Lerp(Ahead, Behind, _side.Value)), step);
        var body = player.Geometry!.Bounds;
        var size = body.Size.X / Width;
        var up = row.Up * size;
        var from = new Vector3(x + body.Min.Z - row.Behind * size - _kick.BackwardOffset, up, row.Z);
        return new(from, new(from.X + AimAhead, up + AimUp + row.Lift, row.AimZ), row.FieldOfView + _kick.ExtraFieldOfView, Center);
    }

    private Row ChooseByState(Row row, float step)
    {
        if (_shares.Length != ByState.Length) _shares = new float[ByState.Length];
        var state = Machine.GetState().Name;
        for (var i = 0; i < ByState.Length; i++)
        {
            _shares[i] = Maths.MoveTowards(_shares[i], ByState[i].State == state ? 1 : 0, step / StateSeconds);
            row = Row.Blend(row, ByState[i].Row, FilmView.Ease(_shares[i]));
        }
        return row;
    }

    private static Row Find(float gap)
    {
        for (var i = 1; i < ByGap.Length; i++)
        {
            var ((from, a), (to, b)) = (ByGap[i - 1], ByGap[i]);
            if (gap < to) return Row.Blend(a, b, Maths.SmoothStep(0, 1, (gap - from) / (to - from)));
        }
        return ByGap[^1].Row;
    }
}
