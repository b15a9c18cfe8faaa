using BakeTool;
using BakeTool.Utils;
using QVX.Tools;
using Vantra;

namespace QVX.Tests.Analytics;

/// <summary>Tools that prepare and check assets.</summary>
public sealed class AssetToolTests
{
    [Theory]
    [InlineData(0, 1, 1)]
    [InlineData(1, 1, 1)]
    [InlineData(3, 4, 4)]
    [InlineData(5, 4, 8)]
    [InlineData(6, 8, 8)]
    public void PowersOfTwo(int number, int nearest, int next) =>
        Assert.Equal((nearest, next), (LangHelper.RoundToNextPowerOfTwo(number), LangHelper.CeilToNextPowerOfTwo(number)));

    [Fact]
    public void NumbersAreStoredWithoutTypesAndMaterialsAreRestored()
    {
        var path = Path.GetTempFileName();
        LangHelper.SaveFloatArray([1, 2.5f], path);
        Assert.Equal("020000000000803F00002040", Convert.ToHexString(File.ReadAllBytes(path)));
        File.Delete(path);

        using var stage = new GameStage();
        var material = new Material("Plain");
        var record = new PersistentMaterial
        {
            RenderQueue = 2345,
            Properties = [new() { NameId = "_Color", Type = PropType.Color, ColorValue = Color.White }, new() { NameId = "_Unknown", Type = (PropType)9, FloatValue = 1 }],
        };
        new SceneObject("bake") { new MaterialSwitcher { MaterialsDiff = [new(material, record)] } }.Get<MaterialSwitcher>()!.MaterialsDiff[0].ApplyPersistenceToMaterial();
        Assert.Equal((2345, Color.White, false), (material.Queue, material.Color, material.Values.Contains("_Unknown")));
        Assert.False(material.Values.Contains("_MainTex_ST"));
    }

    [Fact]
    public void ListsOfEarlierDeliveriesAreComplete()
    {
        Assert.Equal((201, "gruris_riro"), (AssetsConfig.STOCK_CARS_WHITELIST.Length, AssetsConfig.STOCK_CARS_WHITELIST[^1]));
        Assert.Equal((99, 18, 187, "trio8"), (AssetsConfig.RELEASE_NEW_CARS.Length, AssetsConfig.TRACKS_WHITELIST.Length, AssetsConfig.RIMS_WHITELIST.Length, AssetsConfig.RIMS_WHITELIST[^1]));
        Assert.Equal(145, AssetsConfig.CARS_COLORS.Count);
        Assert.Equal(["A600FF", "000000"], AssetsConfig.CARS_COLORS["graro_trodroxS"]);
        Assert.False(AssetsConfig.CARS_COLORS.ContainsKey("graro_trodroxA"));
    }
}
