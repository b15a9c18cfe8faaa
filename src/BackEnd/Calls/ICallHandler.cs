using QVX.Cloud.Shared;

namespace QVX.BackEnd;

/// <summary>Answers calls of one type, by which it is found. The request identifies the caller and gives access to what they may change.</summary>
public interface ICallHandler<in TRequest, in TCall, out TResult> where TCall : ICall<TResult>
{
    TResult Handle(TRequest request, TCall call);
}
