namespace Quillet.Service;

/// <summary>The form that most answers have: a code, which is 200 for a good one, and what was asked for.</summary>
public sealed record Reply<T>(int code, T? data);

public static class Reply
{
    public const int Good = 200;

    public static Answer Of<T>(T data) => Answer.Json(new Reply<T>(Good, data));
}
