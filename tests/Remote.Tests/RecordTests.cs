using System.Reflection;
using System.Text;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Extensions;
using QVX.Serialization;

namespace QVX.Tests;

public sealed class RecordTests
{
    public static TheoryData<Type> AllRecords => [.. typeof(IBackEndLink).Assembly.GetTypes()
        .Where(type => type.GetCustomAttribute<RecordAttribute>() is not null && !type.IsEnum && !type.IsAbstract)];

    [Theory, MemberData(nameof(AllRecords))]
    public void ComesBackAsItWasSent(Type type)
    {
        var serializer = RemoteProtocol.CreateRemoteSerializer();
        var sample = new Sample();
        var sent = serializer.SerializeAsArray(sample.Of(type));

        var received = serializer.Deserialize<object>(new MemoryStream(sent));

        Assert.IsType(type, received);
        var text = Encoding.UTF8.GetString(sent);
        Assert.Equal(text, Encoding.UTF8.GetString(serializer.SerializeAsArray(received)));
        Assert.All(sample.Texts, part => Assert.Contains($"\"{part}\"", text));
    }
}
