using QVX.Cloud.Shared;

namespace QVX.BackEnd;

/// <summary>Answers one kind of call; a class a call, found by its type. The request says who asks, and what he may touch.</summary>
public interface IAnswer<in TRequest, in TCall, out TResult> where TCall : ICall<TResult>
{
    TResult Answer(TRequest request, TCall call);
}
