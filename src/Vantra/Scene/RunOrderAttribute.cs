namespace Vantra;

/// <summary>
/// Places a component's <c>FixedUpdate</c>, <c>Update</c>, <c>Animate</c> or <c>LateUpdate</c> among those of others: lower
/// numbers first, 0 without the attribute, equal ones in the order in which they were enabled.
/// </summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class RunOrderAttribute(FrameStage stage, int order) : Attribute
{
    public FrameStage Stage => stage;
    public int Order => order;
}
