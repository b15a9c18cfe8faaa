using Vantra;
using Vantra.Ui;

namespace QVX.UI.Tutorial;

/// <summary>Loads its image, when it is first seen at the latest.</summary>
internal sealed class LoadedPicture : UiComponent
{
    [Authored] public required string Path { get; init; }

    public Task Load() => Get<RawImage>().LoadFromResources(Path);

    protected override void OnStart() => Load().Forget();
}
