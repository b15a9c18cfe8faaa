namespace QVX.Render;

/// <summary>The player's settings that rendering reads and writes.</summary>
public interface IQualitySettings
{
    bool FramerateIsLimited { get; }
    QualityLevel QualityLevel { get; set; }

    /// <summary>Index of the preset that is applied after the quality level was detected.</summary>
    int QualityLevelIndex { get; }
    bool IsQualityLevelSetByPlayer { get; set; }

    void Save();
}

/// <summary>Settings that last as long as the process: for tools and tests.</summary>
public sealed class TemporaryQualitySettings : IQualitySettings
{
    public bool FramerateIsLimited { get; set; }
    public QualityLevel QualityLevel { get; set; } = QualityLevel.Medium;
    public int QualityLevelIndex { get; set; }
    public bool IsQualityLevelSetByPlayer { get; set; }

    public void Save() { }
}
