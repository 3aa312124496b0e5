using System.Collections.ObjectModel;
using System.Net.Http.Headers;
using System.Text;

namespace Quillet.Engine;

/// <summary>
/// An HTTP request, and its response once <see cref="IsDone"/>. By default, it is a POST if it has a body and a GET otherwise.
/// <code>
/// var request = Stage.Web.Send(new Request(address) { Form = [("id", id)], TimeoutSeconds = 10 });
/// yield return Wait.For(request);
/// if (request.Succeeded) Show(request.Text);
/// </code>
/// </summary>
public sealed class Request(string address) : IWaitable
{
    /// <summary>Null until the request has ended.</summary>
    private Response? response;

    public string Address => address;

    /// <summary>Whether the request reads a file on this computer instead of using the network.</summary>
    public bool IsLocal { get; init; }

    public IReadOnlyList<(string Name, string Value)> Headers { get; init; } = [];

    /// <summary>The HTTP method. If null, a request with a body is a POST, and any other one is a GET.</summary>
    public HttpMethod? Method { get; init; }

    /// <summary>
    /// After this many seconds, the request fails. With 0, it only fails if no data arrives for as long as <see cref="Web.IdleTimeout"/>.
    /// </summary>
    public int TimeoutSeconds { get; init; }

    /// <summary>The path of a file to which the response is written if the request succeeds. An empty response isn't written.</summary>
    public string? SaveTo { get; init; }

    // At most one of the next three properties is set. It is the body of the request.

    /// <summary>Form fields for the body of the request, in URL encoding.</summary>
    public IReadOnlyList<(string Name, string Value)>? Form { get; init; }

    /// <summary>Form fields and files for the body of the request, as multipart/form-data.</summary>
    public IReadOnlyList<Part>? Parts { get; init; }

    /// <summary>A text for the body of the request.</summary>
    public string? Body { get; init; }

    /// <summary>The content type of <see cref="Body"/>.</summary>
    public string ContentType { get; init; } = "application/json";

    /// <summary>Whether the request has ended, successfully or not.</summary>
    public bool IsDone => response is not null;

    /// <summary>Whether the whole response was received, and its status means success.</summary>
    public bool Succeeded => response is { Error: null };

    /// <summary>Why the request failed; null if it succeeded or isn't done yet.</summary>
    public string? Error => response?.Error;

    /// <summary>The status code of the response; 0 if there is none.</summary>
    public int Status => response?.Status ?? 0;

    public IReadOnlyDictionary<string, string> ResponseHeaders => response?.Headers ?? ReadOnlyDictionary<string, string>.Empty;

    /// <summary>The body of the response. A response with an error status may have one too.</summary>
    public byte[] Bytes => response?.Bytes ?? [];

    /// <summary>The body of the response as text.</summary>
    public string Text => response?.Text ?? "";

    internal CancellationTokenSource AbortSource { get; } = new();

    /// <summary>Cancels the request. The callback that was passed to <see cref="Web.Send"/> isn't called.</summary>
    public void Abort()
    {
        if (IsDone) return;
        AbortSource.Cancel();
        Finish(new Response("Aborted"));
    }

    internal void Finish(Response result) => response = result;

    internal HttpRequestMessage ToMessage()
    {
        var content = CreateContent();
        var method = Method ?? (content is null ? HttpMethod.Get : HttpMethod.Post);
        var message = new HttpRequestMessage(method, address) { Content = content };
        foreach (var (name, value) in Headers)
        {
            if (value.AsSpan().ContainsAny('\r', '\n')) throw new FormatException($"The header {name} has more than one line");
            if (message.Headers.TryAddWithoutValidation(name, value)) continue;
            // In .NET, headers that describe the body, such as Content-Type, belong to the content and not to the request.
            content?.Headers.Remove(name);
            content?.Headers.TryAddWithoutValidation(name, value);
        }
        return message;
    }

    private HttpContent? CreateContent()
    {
        if (Form is not null) return new FormUrlEncodedContent(Form.Select(field => KeyValuePair.Create(field.Name, field.Value)));
        if (Body is not null) return new StringContent(Body, Encoding.UTF8, ContentType);
        if (Parts is null) return null;
        var content = new MultipartFormDataContent();
        foreach (var part in Parts) content.Add(part.ToContent());
        return content;
    }

    /// <summary>A field of a multipart form, or a file if it has a file name.</summary>
    public sealed record Part(string Name, byte[] Bytes, string? FileName = null, string? Type = null)
    {
        public Part(string name, string value) : this(name, Encoding.UTF8.GetBytes(value)) { }

        internal HttpContent ToContent()
        {
            var content = new ByteArrayContent(Bytes);
            content.Headers.ContentDisposition = new ContentDispositionHeaderValue("form-data") { Name = Quote(Name) };
            if (FileName is not null) content.Headers.ContentDisposition.FileName = Quote(FileName);
            if (Type is not null) content.Headers.ContentType = new MediaTypeHeaderValue(Type);
            return content;
        }

        private static string Quote(string text) => $"\"{text.Replace("\"", "%22")}\"";
    }

    /// <summary>The result of a request, which <see cref="Web"/> passes to <see cref="Finish"/>.</summary>
    internal sealed record Response(string? Error, int Status = 0, IReadOnlyDictionary<string, string>? Headers = null)
    {
        public byte[] Bytes { get; init; } = [];
        public string Text { get; init; } = "";
    }
}
