namespace QVX;

/// <summary>A component that loads a part of its scene in the background. The loading screen stays until the part is there.</summary>
public interface IBackgroundContent
{
    bool IsComplete { get; }
}
