using Vantra;
using Vantra.Ui;

namespace QVX.UI.Tutorial;

/// <summary>Loads its image when it is first seen.</summary>
internal sealed class LoadedPicture : UiComponent
{
    [Authored] public required string Path { get; init; }

    protected override void OnStart() => Get<RawImage>().LoadFromResources(Path).Forget();
}
