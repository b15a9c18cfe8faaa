namespace Vyro.Internal;

public sealed partial class Car
{
    internal readonly RigidBody m_body = new();
    internal bool m_useABS = true;
}
