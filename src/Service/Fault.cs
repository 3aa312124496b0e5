namespace Quillet.Service;

/// <summary>What can go wrong on the way, for whoever tests how the game takes it.</summary>
public abstract record Fault
{
    /// <summary>The answer comes after so many seconds.</summary>
    public static Fault Delay(float seconds) => new LateFault(seconds);
    /// <summary>The answer comes when this has happened.</summary>
    public static Fault DelayUntil(Task what) => new HeldFault(what);
    public static Fault Status(int status) => new AnswerFault(ServiceResponse.Text("As ordered", status));
    /// <summary>An answer in place of the service's own.</summary>
    public static Fault RespondWith(string text) => new AnswerFault(ServiceResponse.Text(text, 200));
    public static Fault Garbage { get; } = new AnswerFault(new(200, [0x7b, 0xff, 0x00, 0x22]));
    /// <summary>The connection ends in the middle of the answer.</summary>
    public static Fault ConnectionReset { get; } = new CutOffFault();
    /// <summary>What was asked is done, and nobody hears of it.</summary>
    public static Fault ResponseLost { get; } = new LostFault();
    /// <summary>No answer ever comes.</summary>
    public static Fault NoResponse { get; } = new LateFault(float.PositiveInfinity);

    private sealed record LateFault(float Seconds) : Fault
    {
        public override async Task<ServiceResponse> Apply(Func<ServiceResponse> answer, CancellationToken limit)
        {
            await Task.Delay(float.IsFinite(Seconds) ? TimeSpan.FromSeconds(Seconds) : Timeout.InfiniteTimeSpan, limit);
            return answer();
        }
    }

    private sealed record HeldFault(Task What) : Fault
    {
        public override async Task<ServiceResponse> Apply(Func<ServiceResponse> answer, CancellationToken limit)
        {
            await What.WaitAsync(limit);
            return answer();
        }
    }

    private sealed record AnswerFault(ServiceResponse Answer) : Fault
    {
        public override Task<ServiceResponse> Apply(Func<ServiceResponse> answer, CancellationToken limit) => Task.FromResult(Answer);
    }

    private sealed record LostFault : Fault
    {
        public override Task<ServiceResponse> Apply(Func<ServiceResponse> answer, CancellationToken limit)
        {
            answer();
            throw new IOException("The answer was lost");
        }
    }

    private sealed record CutOffFault : Fault
    {
        public override Task<ServiceResponse> Apply(Func<ServiceResponse> answer, CancellationToken limit) => throw new IOException("The connection was cut off");
    }

    /// <exception cref="IOException">The connection was cut off.</exception>
    public abstract Task<ServiceResponse> Apply(Func<ServiceResponse> answer, CancellationToken limit);
}
