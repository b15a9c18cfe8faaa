using System.Reflection;
using System.Text;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Calls;
using QVX.Cloud.Shared.Extensions;
using QVX.Serialization;

namespace QVX.Tests;

public sealed class RecordTests
{
    public static TheoryData<Type> AllRecords => [.. typeof(IBackEndLink).Assembly.GetTypes()
        .Where(type => type.GetCustomAttribute<RecordAttribute>() is not null && !type.IsEnum && !type.IsAbstract)];

    [Theory, MemberData(nameof(AllRecords))]
    public void RecordsAreRestoredAsTheyWereSent(Type type)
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

    /// <summary>A text representation may end up in a log, so it must not contain anything that grants access.</summary>
    [Theory, MemberData(nameof(AllRecords))]
    public void NoTextRepresentationContainsASecret(Type type)
    {
        var record = new Sample().Of(type);
        var secrets = type.GetProperties().Where(member => member.PropertyType == typeof(string)
            && (member.Name.Contains("Token") || member.Name.Contains("Auth") || member.Name.Contains("Internal") || member.Name is "QueueUrl" or "Email"));

        Assert.All(secrets, secret => Assert.DoesNotContain((string)secret.GetValue(record)!, record.ToString()));
    }

    [Fact]
    public void AFailedScheduleReportsAllCauses()
    {
        var failure = GetLeaderboardNextSeasonStartCallResult.Failure(new Exception("outer", new Exception("inner", new Exception("innermost"))));

        Assert.Equal(["outer", "inner", "innermost", "at:", "", ""], failure.Error!.ReplaceLineEndings("\n").Split('\n'));
        Assert.False(failure.IsSuccess);
    }
}
