namespace Vantra;

/// <summary>
/// An engine object with data in the graphics card's memory, which the garbage collector does not see. If it is collected
/// without being destroyed, it is destroyed on the game's thread.
/// </summary>
public abstract class DeviceObject : EngineObject
{
    private GraphicsDevice? _device;

    /// <summary>The device that holds the data; null before the first use, and once the device is lost with everything in it.</summary>
    private protected GraphicsDevice? Device => _device is { IsLost: false } ? _device : null;

    /// <returns>Whether the device is new to the object, and so has none of its data yet.</returns>
    private protected bool AttachTo(GraphicsDevice device)
    {
        if (_device == device) return false;
        _device = device;
        return true;
    }

    ~DeviceObject()
    {
        if (!IsDestroyed) Device?.Loop.Post(DestroyNow);
    }
}
