using Vantra;
using Vantra.Ui;

namespace QVX.UI.Tutorial;

/// <summary>Loads the picture of its image, at the latest when it is first shown.</summary>
internal sealed class LoadedPicture : UiComponent
{
    [Authored] public required string Path { get; init; }

    public Task Load() => Get<RawImage>().LoadFromResources(Path);

    protected override void OnStart() => Load().Forget();
}
