using System.Numerics;

namespace Vantra;

/// <summary>
/// Place of an object below its parent. Left-handed metres: x right, y up, z forward; row vectors, translation
/// in row 4.
/// </summary>
public class Transform : Component
{
    private readonly List<Transform> _children = [];
    private Vector3 _localPosition;
    private Quaternion _localRotation = Quaternion.Identity;
    private Vector3 _localScale = Vector3.One;

    public Transform? Parent { get; private set; }
    public IReadOnlyList<Transform> Children => _children;

    [Authored]
    public Vector3 LocalPosition
    {
        get => _localPosition;
        set => _localPosition = value;
    }

    [Authored]
    public Quaternion LocalRotation
    {
        get => _localRotation;
        set => _localRotation = value;
    }

    [Authored]
    public Vector3 LocalScale
    {
        get => _localScale;
        set => _localScale = value;
    }

    public Matrix4x4 LocalMatrix =>
        Matrix4x4.CreateScale(_localScale) * Matrix4x4.CreateFromQuaternion(_localRotation) *
        Matrix4x4.CreateTranslation(_localPosition);

    public Matrix4x4 LocalToWorld => Parent is null ? LocalMatrix : LocalMatrix * Parent.LocalToWorld;

    public void SetParent(Transform? parent, bool worldPoseStays = true)
    {
        Parent?._children.Remove(this);
        Parent = parent;
        parent?._children.Add(this);
        Object.RefreshActive();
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
}

/// <summary>
/// Place of an interface object: a rectangle between two anchors of its parent, in canvas units, y up.
/// </summary>
public class RectTransform : Transform
{
    [Authored] public Vector2 AnchorMin { get; set; } = new(.5f, .5f);
    [Authored] public Vector2 AnchorMax { get; set; } = new(.5f, .5f);
    [Authored] public Vector2 Pivot { get; set; } = new(.5f, .5f);

    /// <summary>The pivot's distance from its place between the anchors.</summary>
    [Authored] public Vector2 AnchoredPosition { get; set; }

    /// <summary>Size beyond the distance of the anchors; the whole size where they coincide.</summary>
    [Authored] public Vector2 SizeDelta { get; set; }
}
