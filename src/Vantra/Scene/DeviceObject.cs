namespace Vantra;

/// <summary>
/// An engine object that also lies in the graphics card's memory, which the collector does not see. One that code
/// dropped without destroying it is destroyed on the game's thread.
/// </summary>
public abstract class DeviceObject : EngineObject
{
    private GraphicsDevice? _device;

    /// <summary>Holds the data; null before the first use, and when the device is gone with all that lay in it.</summary>
    private protected GraphicsDevice? Device => _device is { IsLost: false } ? _device : null;

    /// <returns>Whether the device has none of the data yet.</returns>
    private protected bool Meet(GraphicsDevice device)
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
