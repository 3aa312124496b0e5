using System.Collections.Concurrent;
using System.Net.Http.Headers;
using System.Net.Mime;
using System.Security.Authentication;
using System.Text;

namespace Quillet.Engine;

/// <summary>Answers HTTP requests inside the game's own process, without a network; see <see cref="Web.Serve"/>.</summary>
public delegate Task<HttpResponseMessage> LocalServer(HttpRequestMessage request, CancellationToken cancellation);

/// <summary>Sends HTTP requests in the background, and calls back on the main thread.</summary>
/// <param name="post">Runs an action on the main thread, like <see cref="Stage.Post"/>.</param>
public sealed class Web(Action<Action> post) : IDisposable
{
    /// <summary>
    /// How long connecting to a server may take. Without this limit, it would take minutes to fail, for example in a Wi-Fi network that wants a login
    /// first.
    /// </summary>
    private static readonly TimeSpan ConnectTimeout = TimeSpan.FromSeconds(10);

    /// <summary>Sends requests without a body, and follows redirects.</summary>
    private readonly Lazy<HttpClient> client = new(static () => CreateClient(followRedirects: true));

    /// <summary>Sends requests with a body. Doesn't follow redirects, because they could send the body to another server.</summary>
    private readonly Lazy<HttpClient> clientForBodies = new(static () => CreateClient(followRedirects: false));

    private readonly CancellationTokenSource disposal = new();

    /// <summary>The servers that were passed to <see cref="Serve"/>, by host name.</summary>
    private readonly ConcurrentDictionary<string, LocalServer> localServers = [];

    private bool hasLoggedUntrustedServer;
    private int pendingRequests;

    public bool HasPendingRequests => Volatile.Read(ref pendingRequests) > 0;

    /// <summary>Whether all requests fail as if there were no network. Local files can still be read.</summary>
    public bool IsOffline { get; set; }

    /// <summary>
    /// If no data arrives for this long, a request fails. Only used for requests without their own <see cref="Request.TimeoutSeconds"/>.
    /// </summary>
    public TimeSpan IdleTimeout { get; set; } = TimeSpan.FromSeconds(15);

    /// <summary>Makes a local server answer all requests to a host, without using the network.</summary>
    public void Serve(string host, LocalServer server) => localServers[host] = server;

    /// <param name="onDone">
    /// Called on the main thread in a later frame, whether the request has succeeded or failed. Not called if it was aborted.
    /// </param>
    public Request Send(Request request, Action<Request>? onDone = null)
    {
        var isUnreachable = IsOffline && !request.IsLocal;
        Interlocked.Increment(ref pendingRequests);
        Task.Run(async () =>
        {
            var response = isUnreachable ? new Request.Response("Offline") : await Execute(request);
            post(() => Finish(request, response, onDone));
            Interlocked.Decrement(ref pendingRequests);
        });
        return request;
    }

    /// <summary>Cancels all requests without calling back. Waits until no <see cref="LocalServer"/> is working on a request any more.</summary>
    public void Dispose()
    {
        disposal.Cancel();
        SpinWait.SpinUntil(() => !HasPendingRequests, TimeSpan.FromSeconds(5));
        if (client.IsValueCreated) client.Value.Dispose();
        if (clientForBodies.IsValueCreated) clientForBodies.Value.Dispose();
    }

    private static HttpClient CreateClient(bool followRedirects)
    {
        var handler = new SocketsHttpHandler { AllowAutoRedirect = followRedirects, ConnectTimeout = ConnectTimeout };
        // The client itself has no timeout, because Execute applies the timeout of each request.
        return new HttpClient(handler) { Timeout = Timeout.InfiniteTimeSpan };
    }

    private void Finish(Request request, Request.Response response, Action<Request>? onDone)
    {
        var wasAborted = request.IsDone || disposal.IsCancellationRequested;
        if (wasAborted) return;
        request.Finish(response);
        onDone?.Invoke(request);
    }

    /// <summary>
    /// Sends a request and returns its response. If anything goes wrong, the response contains an error and no exception is thrown.
    /// </summary>
    private async Task<Request.Response> Execute(Request request)
    {
        using var cancellation = CancellationTokenSource.CreateLinkedTokenSource(request.AbortSource.Token, disposal.Token);
        var timeout = request.TimeoutSeconds > 0 ? TimeSpan.FromSeconds(request.TimeoutSeconds) : IdleTimeout;
        cancellation.CancelAfter(timeout);
        try
        {
            var response = request.IsLocal ? await ReadFile(request, cancellation.Token) : await Fetch(request, OnDataReceived, cancellation.Token);
            cancellation.Token.ThrowIfCancellationRequested();
            if (response is { Error: null, Bytes.Length: > 0 } && request.SaveTo is { } path) SafeFile.Write(path, response.Bytes);
            // A StreamReader skips a byte order mark at the start of the text. Encoding.GetString doesn't.
            using var reader = new StreamReader(new MemoryStream(response.Bytes), Encoding.UTF8);
            return response with { Text = reader.ReadToEnd() };
        }
        catch (OperationCanceledException) when (cancellation.IsCancellationRequested)
        {
            return new($"No answer within {timeout.TotalSeconds} seconds");
        }
        catch (Exception error)
        {
            var cause = error.GetBaseException();
            if (cause is AuthenticationException) LogUntrustedServer(request, cause);
            return new(cause.Message);
        }

        void OnDataReceived()
        {
            var hasIdleTimeout = request.TimeoutSeconds <= 0;
            if (hasIdleTimeout) cancellation.CancelAfter(timeout);
        }
    }

    /// <summary>Logs that a server isn't trusted, but only once. Unlike a missing connection, this error won't go away by itself.</summary>
    private void LogUntrustedServer(Request request, Exception error)
    {
        if (Interlocked.Exchange(ref hasLoggedUntrustedServer, true)) return;
        Log.Warn($"{new Uri(request.Address).Authority} isn't trusted by this computer: {error.Message}");
    }

    /// <param name="onDataReceived">Called for the headers of the response, and for each part of its body.</param>
    private async Task<Request.Response> Fetch(Request request, Action onDataReceived, CancellationToken cancellation)
    {
        cancellation.ThrowIfCancellationRequested();
        using var message = request.ToMessage();
        using var response = await SendMessage(message, cancellation);
        onDataReceived();
        var headers = response.Headers.Concat(response.Content.Headers)
            .ToDictionary(header => header.Key, header => string.Join(", ", header.Value), StringComparer.OrdinalIgnoreCase);

        var body = new MemoryStream();
        var buffer = new byte[64 * 1024];
        await using var stream = await response.Content.ReadAsStreamAsync(cancellation);
        while (await stream.ReadAsync(buffer, cancellation) is > 0 and var count)
        {
            body.Write(buffer, 0, count);
            onDataReceived();
        }
        var bytes = body.ToArray();

        string? error = null;
        if (!response.IsSuccessStatusCode) error = $"{(int)response.StatusCode} {response.ReasonPhrase}";
        else if (IsWebPage(response.Content.Headers.ContentType, bytes)) error = "This network may want a login first";
        return new(error, (int)response.StatusCode, headers) { Bytes = bytes };
    }

    private Task<HttpResponseMessage> SendMessage(HttpRequestMessage message, CancellationToken cancellation)
    {
        if (localServers.TryGetValue(message.RequestUri?.Host ?? "", out var localServer)) return localServer(message, cancellation);
        var suitableClient = message.Content is null ? client : clientForBodies;
        return suitableClient.Value.SendAsync(message, HttpCompletionOption.ResponseHeadersRead, cancellation);
    }

    /// <summary>
    /// Whether a response is a web page. The game never requests one. But a Wi-Fi network that wants a login first answers every request with its login
    /// page, and with a status that means success.
    /// </summary>
    private static bool IsWebPage(MediaTypeHeaderValue? type, byte[] body) =>
        type?.MediaType == MediaTypeNames.Text.Html && body.AsSpan().TrimStart(" \r\n\t\uFEFF"u8) is [(byte)'<', ..];

    private static async Task<Request.Response> ReadFile(Request request, CancellationToken cancellation)
    {
        var path = Uri.TryCreate(request.Address, UriKind.Absolute, out var uri) && uri.IsFile ? uri.LocalPath : request.Address;
        return new(null) { Bytes = await File.ReadAllBytesAsync(path, cancellation) };
    }
}
