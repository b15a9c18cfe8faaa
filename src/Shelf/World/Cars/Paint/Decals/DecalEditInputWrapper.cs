using System.Numerics;
using Vantra;

namespace QVX.Customizer;

/// <summary>Input for moving, rotating and scaling a decal, by touch, mouse or gamepad. The owner must call <see cref="Update"/> once a frame.</summary>
public sealed class DecalEditInputWrapper(bool useGamepad)
{
    private const int None = -1;
    private const float PadPixelsASecond = 500, ScaleStep = .01f, DegreesANotch = 10;

    private Vector2 _previousPosition, _finger1Position, _finger2Position;
    private int _finger1Id = None, _finger2Id = None;
    private bool _move;

    /// <summary>Scale factor for this frame; 1 for no change.</summary>
    public float Scale { get; private set; } = 1;

    /// <summary>Rotation for this frame, in degrees.</summary>
    public float Rotate { get; private set; }

    /// <returns>Whether the decal is dragged.</returns>
    public bool Move(out Vector2 from, out Vector2 to)
    {
        (from, to) = (_previousPosition, _finger1Position);
        return _move;
    }

    public void Update()
    {
        if (Input.Touches.Count > 0) CheckTouches();
        if (useGamepad) CheckGamepad();
    }

    /// <summary>Replaces <see cref="Update"/> for the mouse: the left button moves, the right one scales, the wheel rotates.</summary>
    public void CheckMouseInput()
    {
        var pointer = Input.PointerPosition;
        Rotate = Input.Axis("Mouse ScrollWheel") * DegreesANotch;

        var movement = _finger2Id == None || Input.PointerWentDown(1) ? Vector2.Zero : pointer - _finger2Position;
        Scale = MathF.Exp((movement.X + movement.Y) * ScaleStep);
        (_finger2Id, _finger2Position) = (Input.IsPointerHeld(1) ? 0 : None, pointer);

        _move = _finger1Id != None && !Input.PointerWentDown();
        (_previousPosition, _finger1Position) = (_move ? _finger1Position : pointer, pointer);
        _finger1Id = Input.IsPointerHeld() ? 0 : None;
    }

    private void CheckTouches()
    {
        if (_finger1Id != None && _finger2Id == None) _previousPosition = _finger1Position;
        var before = _finger2Position - _finger1Position;
        foreach (var touch in Input.Touches)
        {
            if (touch.Phase is TouchPhase.Began) Begin(touch, ref before);
            else if (touch.Phase is TouchPhase.Ended or TouchPhase.Cancelled) End(touch.Id);
            else if (touch.Id == _finger1Id) (_previousPosition, _finger1Position) = (_finger1Position, touch.Position);
            else if (touch.Id == _finger2Id) _finger2Position = touch.Position;
        }
        _move = _finger1Id != None && _finger2Id == None;
        (Scale, Rotate) = (1, 0);
        if (_finger2Id == None || before == Vector2.Zero) return;
        var now = _finger2Position - _finger1Position;
        (Scale, Rotate) = (now.Length() / before.Length(), Maths.ToDegrees(MathF.Atan2(now.Y, now.X) - MathF.Atan2(before.Y, before.X)));
    }

    /// <summary>Tracks a new touch. Ignores a third finger.</summary>
    private void Begin(Touch touch, ref Vector2 before)
    {
        if (_finger1Id == None) (_finger1Id, _finger1Position, _previousPosition) = (touch.Id, touch.Position, touch.Position);
        else if (_finger2Id == None)
        {
            (_finger2Id, _finger2Position) = (touch.Id, touch.Position);
            before = _finger2Position - _finger1Position;
        }
    }

    /// <summary>Ends a touch. The remaining finger continues dragging from its position.</summary>
    private void End(int id)
    {
        if (id == _finger1Id) (_finger1Id, _finger1Position) = (_finger2Id, _finger2Id == None ? _finger1Position : _finger2Position);
        else if (id != _finger2Id) return;
        (_finger2Id, _previousPosition) = (None, _finger1Position);
    }

    private void CheckGamepad()
    {
        Vector2 drag = new(Input.Axis("DragHorizontal2"), Input.Axis("DragVertical2"));
        _previousPosition = _finger1Position;
        if (drag.LengthSquared() >= 1e-10f)
        {
            _move = true;
            _finger1Position += drag * PadPixelsASecond * GameTime.UnscaledDelta;
        }
        if (Input.Touches.Count == 0) (Scale, Rotate) = (1, 0);
        Scale *= MathF.Exp(Input.Axis("DragVertical") * ScaleStep);
        Rotate += Input.Axis("DragHorizontal");
    }
}
