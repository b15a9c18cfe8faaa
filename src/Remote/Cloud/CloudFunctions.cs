using System.Net;
using System.Text;
using QVX.Cloud.Shared.Aggregates.Commands;

namespace QVX.Cloud.Shared.Remote.Cloud;

/// <summary>Calls the functions that an entry point names, signed with its key.</summary>
/// <param name="endpoint">Where the cloud's function service is; null for the one of the function's region.</param>
/// <param name="beside">Runs the functions instead of the cloud, under the names that they have there.</param>
public sealed class CloudFunctions(EntryPoint entryPoint, Uri? endpoint = null, TimeProvider? time = null, IFunctionInvoker? beside = null) : IFunctionInvoker
{
    private static readonly HttpClient Http = new() { Timeout = Timeout.InfiniteTimeSpan }; // callers set their own timeouts
    private static readonly TimeSpan Tolerance = TimeSpan.FromMinutes(4);

    private readonly TimeProvider _time = time ?? TimeProvider.System;

    /// <summary>How far the cloud's clock is ahead of this one.</summary>
    private TimeSpan _offset;

    /// <summary>The cloud ignores the ids by which other back ends recognise a change.</summary>
    public bool IsIdempotent(object? call) => call is not (INonIdempotentCall or AggregateCommandEnvelop);

    public async Task<FunctionAnswer> Invoke(string function, string context, ReadOnlyMemory<byte> payload, CancellationToken cancellation = default)
    {
        var arn = GetArn(function);
        if (beside is not null) return await beside.Invoke(arn.Resource, context, payload, cancellation);

        var answer = await Send(arn, context, payload, cancellation);
        if (answer.StatusCode == HttpStatusCode.Forbidden
            && answer.Headers.Date - _time.GetUtcNow() is { } offset && (offset - _offset).Duration() > Tolerance)
        {
            // This device's clock is wrong, which makes every signature wrong.
            _offset = offset;
            answer.Dispose();
            answer = await Send(arn, context, payload, cancellation);
        }

        using (answer)
        {
            if (!answer.IsSuccessStatusCode)
            {
                var reason = Header(answer, "x-amzn-ErrorType") ?? answer.ReasonPhrase;
                throw new HttpRequestException($"The function {function} cannot be called: {reason}", null, answer.StatusCode);
            }
            return new FunctionAnswer(await answer.Content.ReadAsByteArrayAsync(cancellation), Header(answer, "X-Amz-Function-Error"));
        }
    }

    /// <summary>Returns the resource name of a function. Commands go to the deployment for exactly this version of the game.</summary>
    public Arn GetArn(string function) => function switch
    {
        BackEndFunction.Server => Arn.Parse(entryPoint.ServerArn),
        BackEndFunction.Auth when !entryPoint.IsAuthSupported() => throw new RemoteException("This back end does not support signing in."),
        BackEndFunction.Auth => Arn.Parse(entryPoint.AuthArn),
        BackEndFunction.Services => Arn.Parse(entryPoint.YkServicesFrontendArn),
        BackEndFunction.Aggregate => BuildLambdaArn("server-function"),
        _ => throw new ArgumentOutOfRangeException(nameof(function), function, "Unknown back-end function."),
    };

    private Arn BuildLambdaArn(string lambdaName)
    {
        var version = entryPoint.Version;
        return Arn.Parse($"arn:aws:lambda:{entryPoint.Region}:{entryPoint.AccountId}:function:"
            + $"qvx-{entryPoint.Environment}-{lambdaName}-{version.Major}-{version.Minor}-{Math.Max(version.Build, 0)}");
    }

    private async Task<HttpResponseMessage> Send(Arn function, string context, ReadOnlyMemory<byte> payload, CancellationToken cancellation)
    {
        var service = endpoint ?? new Uri($"https://lambda.{function.Region}.amazonaws.com");
        var address = new Uri(service, $"/2015-03-31/functions/{Uri.EscapeDataString(function.Resource)}/invocations");
        var headers = new Dictionary<string, string> { ["X-Amz-Client-Context"] = Convert.ToBase64String(Encoding.UTF8.GetBytes(context)) };
        var signer = new V4HeaderSigner { EndpointUri = address, HttpMethod = "POST", Service = "lambda", Region = function.Region };
        var signature = signer.ComputeSignature(
            headers, "", V4HeaderSigner.Sha256(payload.Span), entryPoint.UserKey ?? "", entryPoint.UserSecret ?? "", _time.GetUtcNow() + _offset);

        using var request = new HttpRequestMessage(HttpMethod.Post, address) { Content = new ReadOnlyMemoryContent(payload) };
        foreach (var (name, value) in headers) request.Headers.TryAddWithoutValidation(name, value);
        request.Headers.TryAddWithoutValidation("Authorization", signature);
        return await Http.SendAsync(request, cancellation);
    }

    private static string? Header(HttpResponseMessage answer, string name) =>
        answer.Headers.TryGetValues(name, out var values) ? values.FirstOrDefault() : null;
}

public static class RemoteExtensions
{
    public static bool IsAuthSupported(this EntryPoint entryPoint) => !string.IsNullOrEmpty(entryPoint.AuthArn);
}
