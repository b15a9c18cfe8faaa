namespace Vantra;

/// <summary>
/// An engine object that also lies in the graphics card's memory, which the collector does not see. One that code
/// dropped without destroying it is destroyed on the game's thread.
/// </summary>
public abstract class DeviceObject : EngineObject
{
    private readonly GameLoop? _loop = GameLoop.IsGameThread ? GameLoop.Current : null;

    ~DeviceObject()
    {
        if (!IsDestroyed) _loop?.Post(DestroyNow);
    }
}
