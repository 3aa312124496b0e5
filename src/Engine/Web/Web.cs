using System.Collections.Concurrent;
using System.Net.Http.Headers;
using System.Net.Mime;
using System.Security.Authentication;
using System.Text;

namespace Quillet.Engine;

/// <summary>Sends requests off the main thread and brings the answers back to it.</summary>
public sealed class Web(Action<Action> post) : IDisposable
{
    /// <summary>Where nobody says a word, as in a network that wants a login first, the system would wait for minutes.</summary>
    private static readonly TimeSpan longestKnock = TimeSpan.FromSeconds(10);

    private readonly Lazy<HttpClient> client = new(static () => Make(follows: true));
    /// <summary>For what is sent: it is meant for nobody else, whoever the server names.</summary>
    private readonly Lazy<HttpClient> sender = new(static () => Make(follows: false));
    private readonly CancellationTokenSource closed = new();

    private readonly ConcurrentDictionary<string, Func<HttpRequestMessage, CancellationToken, Task<HttpResponseMessage>>> within = [];
    /// <summary>It is said once.</summary>
    private bool distrusts;
    /// <summary>How many answers are still to come.</summary>
    private int waiting;

    /// <summary>Whether an answer is still to come.</summary>
    public bool HasPendingRequests => Volatile.Read(ref waiting) > 0;

    /// <summary>As if the cable were pulled. Local files can still be read.</summary>
    public bool Offline { get; set; }

    /// <summary>A request without a <see cref="Request.TimeOut"/> fails once the server has said nothing for so long.</summary>
    public TimeSpan IdleTimeout { get; set; } = TimeSpan.FromSeconds(15);

    /// <summary>Requests to this host are answered in the process itself, and no network is needed for them.</summary>
    public void Serve(string host, Func<HttpRequestMessage, CancellationToken, Task<HttpResponseMessage>> answer) => within[host] = answer;

    /// <summary>The callback comes on the main thread in a later frame, whether the request succeeds or fails.</summary>
    public Request Send(Request request, Action<Request>? answered = null)
    {
        var offline = Offline && !request.IsLocal;
        Interlocked.Increment(ref waiting);
        Task.Run(async () =>
        {
            var answer = offline ? new Request.Response("Offline") : await Ask(request);
            post(() =>
            {
                if (request.IsDone || closed.IsCancellationRequested) return;
                request.Finish(answer);
                answered?.Invoke(request);
            });
            Interlocked.Decrement(ref waiting);
        });
        return request;
    }

    /// <summary>Ends what is still under way, without callbacks. Afterwards nobody in the process is asked any more.</summary>
    public void Dispose()
    {
        closed.Cancel();
        SpinWait.SpinUntil(() => !HasPendingRequests, TimeSpan.FromSeconds(5));
        foreach (var one in new[] { client, sender })
            if (one.IsValueCreated) one.Value.Dispose();
    }

    private static HttpClient Make(bool follows) =>
        new(new SocketsHttpHandler { AllowAutoRedirect = follows, ConnectTimeout = longestKnock }) { Timeout = Timeout.InfiniteTimeSpan };

    private async Task<Request.Response> Ask(Request request)
    {
        using var limit = CancellationTokenSource.CreateLinkedTokenSource(request.Aborted.Token, closed.Token);
        var patience = request.TimeOut > 0 ? TimeSpan.FromSeconds(request.TimeOut) : IdleTimeout;
        limit.CancelAfter(patience);
        try
        {
            var answer = request.IsLocal ? await Read(request, limit.Token) : await Fetch(request, Moved, limit.Token);
            limit.Token.ThrowIfCancellationRequested();
            if (answer is { Error: null, Bytes.Length: > 0 } && request.SaveTo is { } path) SafeFile.Write(path, answer.Bytes);
            using var text = new StreamReader(new MemoryStream(answer.Bytes), Encoding.UTF8);
            return answer with { Text = text.ReadToEnd() };
        }
        catch (OperationCanceledException) when (limit.IsCancellationRequested) { return new($"No answer within {patience.TotalSeconds} seconds"); }
        catch (Exception error)
        {
            var why = error.GetBaseException();
            // Nobody who is only offline ever sees this one, and whoever does waits for an answer in vain.
            if (why is AuthenticationException && !Interlocked.Exchange(ref distrusts, true))
                Log.Warn($"{new Uri(request.Address).Authority} isn't trusted by this computer: {why.Message}");
            return new(why.Message);
        }

        void Moved()
        {
            if (request.TimeOut <= 0) limit.CancelAfter(patience);
        }
    }

    /// <param name="moved">Told of the head of the answer, and of each piece that follows.</param>
    private async Task<Request.Response> Fetch(Request request, Action moved, CancellationToken limit)
    {
        limit.ThrowIfCancellationRequested();
        using var message = request.ToMessage();
        using var response = await (within.TryGetValue(message.RequestUri?.Host ?? "", out var answer)
            ? answer(message, limit)
            : (message.Content is null ? client : sender).Value.SendAsync(message, HttpCompletionOption.ResponseHeadersRead, limit));
        moved();
        var headers = response.Headers.Concat(response.Content.Headers)
            .ToDictionary(header => header.Key, header => string.Join(", ", header.Value), StringComparer.OrdinalIgnoreCase);
        var (bytes, piece) = (new MemoryStream(), new byte[64 * 1024]);
        await using var body = await response.Content.ReadAsStreamAsync(limit);
        while (await body.ReadAsync(piece, limit) is > 0 and var count)
        {
            bytes.Write(piece, 0, count);
            moved();
        }
        var answered = bytes.ToArray();
        var error = !response.IsSuccessStatusCode ? $"{(int)response.StatusCode} {response.ReasonPhrase}"
            : IsPage(response.Content.Headers.ContentType, answered) ? "This network may want a login first" : null;
        return new(error, (int)response.StatusCode, headers) { Bytes = answered };
    }

    /// <summary>Nobody asks for one. Where a network wants a login first, it answers each question with a page, and says that all is well.</summary>
    private static bool IsPage(MediaTypeHeaderValue? type, byte[] answer) =>
        type?.MediaType == MediaTypeNames.Text.Html && answer.AsSpan().TrimStart(" \r\n\t\uFEFF"u8) is [(byte)'<', ..];

    private static async Task<Request.Response> Read(Request request, CancellationToken limit)
    {
        var path = Uri.TryCreate(request.Address, UriKind.Absolute, out var uri) && uri.IsFile ? uri.LocalPath : request.Address;
        return new(null) { Bytes = await File.ReadAllBytesAsync(path, limit) };
    }
}
