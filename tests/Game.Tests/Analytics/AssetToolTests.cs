using System.Numerics;
using BakeTool;
using BakeTool.Utils;
using QVX.Tools;
using Vantra;

namespace QVX.Tests.Analytics;

/// <summary>What prepares and checks assets.</summary>
public sealed class AssetToolTests
{
    [Fact]
    public void StoredMeshesComeBack()
    {
        var mesh = new Mesh { Positions = [new(0, 0, 0), new(0, 1, 0), new(1, 0, 0)], Uv0 = [new(0, 0), new(0, 1), new(1, 0)], Normals = [Vector3.UnitY, Vector3.UnitY, Vector3.UnitY] };
        mesh.SetIndices([0, 1, 2]);
        Assert.Equal([131073, 3], MeshUtils.Pack([1, 2, 3]));

        var compact = new MeshUtils.SerializableCompactMeshContainer(mesh, serializeNormals: true).Mesh!;
        Assert.Equal(mesh.Positions, compact.Positions);
        Assert.Equal(mesh.Indices, compact.Indices);
        Assert.True(Vector3.Distance(compact.Normals[0], Vector3.UnitY) < .0001f);
        Assert.Equal(mesh.Uv0, new MeshUtils.SerializableMeshContainer(mesh).Mesh!.Uv0);

        Assert.Null(new MeshUtils.SerializableCompactMeshContainer(new Mesh(), serializeNormals: false).Mesh);
        Assert.Throws<ArgumentException>(() => new MeshUtils.SerializableCompactMeshContainer(new Mesh { Positions = new Vector3[70_000] }, serializeNormals: false));
    }

    [Theory]
    [InlineData(0, 1, 1)]
    [InlineData(1, 1, 1)]
    [InlineData(3, 4, 4)]
    [InlineData(5, 4, 8)]
    [InlineData(6, 8, 8)]
    public void PowersOfTwo(int number, int nearest, int next) =>
        Assert.Equal((nearest, next), (LangHelper.RoundToNextPowerOfTwo(number), LangHelper.CeilToNextPowerOfTwo(number)));

    [Fact]
    public void NumbersAreStoredBareAndAMaterialAsItWas()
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
    public void ListsOfAssetsNameWhatThereIs()
    {
        using var stage = new GameStage();
        stage.Finish(GameContent.LoadAsync());
        Assert.Contains("kettra_boxen", AssetsConfig.STOCK_CARS_WHITELIST);
        Assert.Equal(["E6E4DC", "0C0C0D"], AssetsConfig.CARS_COLORS["kettra_boxenS"]);
        Assert.Contains("RaceDownTownDay", AssetsConfig.TRACKS_WHITELIST);
        Assert.NotEmpty(AssetsConfig.RIMS_WHITELIST);
    }
}
