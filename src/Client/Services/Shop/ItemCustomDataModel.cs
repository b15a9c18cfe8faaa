using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;
using QVX.Cloud.Shared.Orvane;

namespace QVX.UI;

/// <summary>Parses the custom data of an offer. The text comes from outside, so it may only name the allowed types.</summary>
public sealed class ItemCustomDataModel
{
    public static readonly IReadOnlyList<Type> AllowedTypes = [typeof(ShopItemCustomData), typeof(FeaturedShopItemCustomData)];

    private static readonly JsonSerializerSettings Settings = new()
    {
        TypeNameHandling = TypeNameHandling.Auto,
        SerializationBinder = new CustomDataSerializationBinder(),
    };

    public ShopItemCustomData? CustomData { get; private init; }

    /// <exception cref="JsonException">The text is not valid custom data.</exception>
    public static ItemCustomDataModel Create(string data) => new() { CustomData = JsonConvert.DeserializeObject<ShopItemCustomData>(data, Settings) };

    private sealed class CustomDataSerializationBinder : ISerializationBinder
    {
        public Type BindToType(string? assemblyName, string typeName) =>
            AllowedTypes.FirstOrDefault(type => type.Name == typeName || type.FullName == typeName)
            ?? throw new JsonSerializationException($"The type {typeName} is not allowed in an offer's custom data.");

        public void BindToName(Type serializedType, out string? assemblyName, out string? typeName) =>
            (assemblyName, typeName) = (serializedType.Assembly.FullName, serializedType.FullName);
    }
}
