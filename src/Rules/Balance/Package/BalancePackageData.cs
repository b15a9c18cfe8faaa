using QVX.Serialization;
using QVX.SerializationData.Balance.Ref;

namespace QVX.SerializationData.Balance;

/// <summary>Base of all files that are generated from the configuration.</summary>
[Record(RecordModule.Data)]
public abstract class BaseBalanceDataImportData
{
    public string? Name { get; set; }
    public string? Version { get; set; }

    protected abstract string FileName { get; }
    protected abstract string Extension { get; }

    public string GenerateFileNameWithExtension() => $"{FileName}.{Extension}";

    public override string ToString() => $"Name:{Name} Version:{Version}";
}

/// <summary>Every record of the game in one file.</summary>
public sealed class BalancePackageData : BaseBalanceDataImportData
{
    public BalanceSerializeData?[] Data { get; set; } = [];
    public string? Hash { get; set; }

    protected override string FileName => "BalancePackageData";
    protected override string Extension => "package";

    public override string ToString() => $"{base.ToString()} Hash:{Hash}";
}

/// <summary>One record and the name of the sheet that contained it.</summary>
[Record(RecordModule.Data)]
public sealed class BalanceSerializeData : IComparable<BalanceSerializeData>
{
    public IBalance? Data { get; set; }
    public string? Sheet { get; set; }

    public int CompareTo(BalanceSerializeData? other) => string.CompareOrdinal(Data?.Name, other?.Data?.Name);

    public override string ToString() => $"Sheet: {Sheet} Name:{Data?.Name}";
}

/// <summary>All assets that the records of a package refer to.</summary>
public sealed class BalanceAssetData : BaseBalanceDataImportData
{
    public AssetRef[] AssetRefs { get; set; } = [];
    public SpriteRef[] SpriteRefs { get; set; } = [];

    protected override string FileName => "BalanceAssetData";
    protected override string Extension => "assets";
}
