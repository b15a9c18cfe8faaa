using System.Numerics;

namespace Vantra;

/// <summary>
/// Position, rotation and scale of an object relative to its parent. Left-handed metres: x right, y up, z forward; row
/// vectors, translation in row 4.
/// </summary>
public class Transform : Component
{
    private readonly List<Transform> _children = [];
    private Vector3 _localPosition;
    private Quaternion _localRotation = Quaternion.Identity;
    private Vector3 _localScale = Vector3.One;

    // When a matrix is out of date, so are all below it: invalidation stops at the first child that is marked already.
    private Matrix4x4 _localToWorld;
    private bool _isCurrent;

    public Transform? Parent { get; private set; }

    /// <summary>In the interface their order is the order in which they are drawn.</summary>
    public IReadOnlyList<Transform> Children => _children;

    public Transform Root => Parent?.Root ?? this;

    [Authored]
    public virtual Vector3 LocalPosition
    {
        get => _localPosition;
        set
        {
            _localPosition = value;
            Invalidate();
            OnPosed();
        }
    }

    /// <summary>Always of unit length, whatever was set.</summary>
    [Authored]
    public Quaternion LocalRotation
    {
        get => _localRotation;
        set
        {
            _localRotation = value == default ? Quaternion.Identity : Quaternion.Normalize(value);
            Invalidate();
            OnPosed();
        }
    }

    [Authored]
    public Vector3 LocalScale
    {
        get => _localScale;
        set
        {
            _localScale = value;
            Invalidate();
            OnPosed();
        }
    }

    /// <summary>Degrees about x, y and z, 0 to 360; rotated about z, then x, then y.</summary>
    public Vector3 LocalEulerAngles
    {
        get => Vantra.Rotation.ToEuler(_localRotation);
        set => LocalRotation = Vantra.Rotation.Euler(value);
    }

    public Vector3 Position
    {
        get => LocalToWorld.Translation;
        set => LocalPosition = Parent is null ? value : Parent.ToLocalPoint(value);
    }

    public Quaternion Rotation
    {
        get => Parent is null ? _localRotation : Parent.Rotation * _localRotation;
        set => LocalRotation = Parent is null ? value : Quaternion.Inverse(Parent.Rotation) * value;
    }

    public Vector3 EulerAngles
    {
        get => Vantra.Rotation.ToEuler(Rotation);
        set => Rotation = Vantra.Rotation.Euler(value);
    }

    /// <summary>
    /// World scale along the object's own axes. Only approximate below a rotated parent with a non-uniform scale;
    /// <see cref="LocalToWorld"/> is exact.
    /// </summary>
    public Vector3 LossyScale
    {
        get
        {
            ref readonly var m = ref LocalToWorld;
            var (right, up, forward) = (Right, Up, Forward);
            return new(
                Vector3.Dot(new(m.M11, m.M12, m.M13), right),
                Vector3.Dot(new(m.M21, m.M22, m.M23), up),
                Vector3.Dot(new(m.M31, m.M32, m.M33), forward));
        }
    }

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);
    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    public Vector3 Forward
    {
        get => Vector3.Transform(Vector3.UnitZ, Rotation);
        set => Rotation = Vantra.Rotation.Look(value);
    }

    public Matrix4x4 LocalMatrix =>
        Matrix4x4.CreateScale(_localScale) * Matrix4x4.CreateFromQuaternion(_localRotation) *
        Matrix4x4.CreateTranslation(Origin);

    public ref readonly Matrix4x4 LocalToWorld
    {
        get
        {
            if (!_isCurrent)
            {
                _localToWorld = Parent is null ? LocalMatrix : LocalMatrix * Parent.LocalToWorld;
                _isCurrent = true;
            }
            return ref _localToWorld;
        }
    }

    /// <summary>All zero when a scale of 0 makes the matrix singular.</summary>
    public Matrix4x4 WorldToLocal => Matrix4x4.Invert(LocalToWorld, out var inverse) ? inverse : default;

    /// <summary>Position of the object's own origin relative to its parent.</summary>
    protected virtual Vector3 Origin => _localPosition;

    public void SetPose(Vector3 position, Quaternion rotation)
    {
        Rotation = rotation;
        Position = position;
    }

    public Vector3 ToWorldPoint(Vector3 local) => Vector3.Transform(local, LocalToWorld);
    public Vector3 ToLocalPoint(Vector3 world) => Vector3.Transform(world, WorldToLocal);

    /// <summary>Applies rotation and scale, but no translation.</summary>
    public Vector3 ToLocalVector(Vector3 world) => Vector3.TransformNormal(world, WorldToLocal);

    /// <summary>Applies rotation only.</summary>
    public Vector3 ToWorldDirection(Vector3 local) => Vector3.Transform(local, Rotation);

    /// <summary>Rotates about an axis through the object, given in its own space.</summary>
    public void TurnLocal(Vector3 axis, float degrees) => LocalRotation = _localRotation * Vantra.Rotation.About(axis, degrees);

    /// <summary>Rotates about an axis through the object, given in world space.</summary>
    public void Turn(Vector3 axis, float degrees) => Rotation = Vantra.Rotation.About(axis, degrees) * Rotation;

    public void LookAt(Vector3 point, Vector3? up = null) => Rotation = Vantra.Rotation.Look(point - Position, up);

    /// <summary>Sets position 0, no rotation and scale 1.</summary>
    public void ResetTransform()
    {
        LocalPosition = Vector3.Zero;
        LocalRotation = Quaternion.Identity;
        LocalScale = Vector3.One;
    }

    /// <param name="worldPoseStays">Whether position, rotation and scale in the world stay, instead of the local ones.</param>
    public void SetParent(Transform? parent, bool worldPoseStays = true)
    {
        if (Parent == parent) return;
        for (var above = parent; above != null; above = above.Parent)
            if (above == this) throw new InvalidOperationException($"{Object.Path} cannot be its own child.");

        var (position, rotation, scale) = worldPoseStays ? (Position, Rotation, LossyScale) : default;
        var scene = Object.Scene;
        var before = Parent;
        before?._children.Remove(this);
        Parent = parent;
        parent?._children.Add(this);
        before?.OnChildrenChanged();
        parent?.OnChildrenChanged();
        Invalidate();
        if (worldPoseStays)
        {
            SetPose(position, rotation);
            LocalScale = Divide(scale, parent?.LossyScale ?? Vector3.One);
        }
        Object.OnParentChanged(scene);
    }

    /// <summary>Index among the parent's children; a number that is too large means the last.</summary>
    public int SiblingIndex
    {
        get => Parent?._children.IndexOf(this) ?? 0;
        set
        {
            if (Parent is not { } parent) return;
            parent._children.Remove(this);
            parent._children.Insert(Math.Clamp(value, 0, parent._children.Count), this);
            parent.OnChildrenChanged();
        }
    }

    public void MoveToFirst() => SiblingIndex = 0;
    public void MoveToLast() => SiblingIndex = int.MaxValue;

    /// <summary>Called when the position in the world may have changed, through this transform or an ancestor.</summary>
    protected virtual void OnMoved() { }

    /// <summary>Called when the object's own position, rotation or scale was set.</summary>
    protected virtual void OnPosed() { }

    /// <summary>Called when a child was added, removed, reordered, activated or deactivated.</summary>
    protected internal virtual void OnChildrenChanged() { }

    /// <summary>Marks the matrices of this transform and all below it as out of date.</summary>
    protected void Invalidate()
    {
        if (!_isCurrent) return;
        _isCurrent = false;
        OnMoved();
        foreach (var child in _children) child.Invalidate();
    }

    internal void TakePlaceOf(Transform old)
    {
        foreach (var child in old._children) child.Parent = this;
        _children.AddRange(old._children);
        old._children.Clear();
        if (old.Parent is not { } parent) return;
        parent._children[parent._children.IndexOf(old)] = this;
        Parent = parent;
        old.Parent = null;
    }

    private static Vector3 Divide(Vector3 a, Vector3 b) =>
        new(b.X == 0 ? 0 : a.X / b.X, b.Y == 0 ? 0 : a.Y / b.Y, b.Z == 0 ? 0 : a.Z / b.Z);
}
