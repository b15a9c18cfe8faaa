using QVX.Cloud.Shared;

namespace QVX.BackEnd;

/// <summary>Answers calls of one type, by which it is found. The request identifies the caller and gives access to what they may change.</summary>
public interface IAnswer<in TRequest, in TCall, out TResult> where TCall : ICall<TResult>
{
    TResult Answer(TRequest request, TCall call);
}
