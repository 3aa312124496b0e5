namespace Quillet.Service;

/// <summary>A simulated network or server error. Tests use it to see how the game handles the error.</summary>
public abstract record Fault
{
    public static Fault Delay(float seconds) => new DelayFault(seconds);

    /// <summary>Delays the response until the task has completed.</summary>
    public static Fault DelayUntil(Task task) => new WaitFault(task);

    public static Fault Status(int status) => new ResponseFault(ServiceResponse.Text("As ordered", status));

    /// <summary>Responds with this text instead of handling the request.</summary>
    public static Fault RespondWith(string text) => new ResponseFault(ServiceResponse.Text(text, 200));

    /// <summary>Responds with bytes that are neither JSON nor UTF-8.</summary>
    public static Fault Garbage { get; } = new ResponseFault(new(200, [0x7b, 0xff, 0x00, 0x22]));

    /// <summary>The connection fails before the service has handled the request.</summary>
    public static Fault ConnectionReset { get; } = new ConnectionResetFault();

    /// <summary>The service handles the request, but its response never arrives.</summary>
    public static Fault ResponseLost { get; } = new ResponseLostFault();

    public static Fault NoResponse { get; } = new DelayFault(float.PositiveInfinity);

    /// <summary>Simulates this error for a request.</summary>
    /// <param name="respond">Handles the request normally and returns the response.</param>
    /// <exception cref="IOException">The simulated connection was lost.</exception>
    public abstract Task<ServiceResponse> Apply(Func<ServiceResponse> respond, CancellationToken cancellation);

    private sealed record DelayFault(float Seconds) : Fault
    {
        public override async Task<ServiceResponse> Apply(Func<ServiceResponse> respond, CancellationToken cancellation)
        {
            await Task.Delay(float.IsFinite(Seconds) ? TimeSpan.FromSeconds(Seconds) : Timeout.InfiniteTimeSpan, cancellation);
            return respond();
        }
    }

    private sealed record WaitFault(Task Awaited) : Fault
    {
        public override async Task<ServiceResponse> Apply(Func<ServiceResponse> respond, CancellationToken cancellation)
        {
            await Awaited.WaitAsync(cancellation);
            return respond();
        }
    }

    private sealed record ResponseFault(ServiceResponse Response) : Fault
    {
        public override Task<ServiceResponse> Apply(Func<ServiceResponse> respond, CancellationToken cancellation) => Task.FromResult(Response);
    }

    private sealed record ResponseLostFault : Fault
    {
        public override Task<ServiceResponse> Apply(Func<ServiceResponse> respond, CancellationToken cancellation)
        {
            respond();
            throw new IOException("The response was lost");
        }
    }

    private sealed record ConnectionResetFault : Fault
    {
        public override Task<ServiceResponse> Apply(Func<ServiceResponse> respond, CancellationToken cancellation) =>
            throw new IOException("The connection was reset");
    }
}
