using System.Net.Http.Headers;
using System.Text;

namespace Quillet.Engine;

/// <summary>
/// One question to a server, and its answer once <see cref="IsDone"/>. It is a POST when it has something to send.
/// <code>
/// var request = Stage.Web.Send(new Request(address) { Form = [("id", id)], TimeOut = 10 });
/// yield return Wait.For(request);
/// if (request.Succeeded) Show(request.Text);
/// </code>
/// </summary>
public sealed class Request(string address) : IWaitable
{
    public string Address => address;

    /// <summary>The address is a path or a "file:" address on this computer.</summary>
    public bool IsLocal { get; init; }
    public IReadOnlyList<(string Name, string Value)> Headers { get; init; } = [];
    /// <summary>Another verb than the usual one.</summary>
    public HttpMethod? Method { get; init; }
    /// <summary>Whole seconds until the request fails; with 0 only <see cref="Web.IdleTimeout"/> ends it.</summary>
    public int TimeOut { get; init; }
    /// <summary>Where a good answer is written, besides being kept here, unless it is empty.</summary>
    public string? SaveTo { get; init; }

    /// <summary>Fields, sent URL-encoded.</summary>
    public IReadOnlyList<(string Name, string Value)>? Form { get; init; }
    /// <summary>Fields and files, sent as multipart.</summary>
    public IReadOnlyList<Part>? Parts { get; init; }
    /// <summary>Text, sent as it is.</summary>
    public string? Body { get; init; }
    public string BodyType { get; init; } = "application/json";

    /// <summary>The answer is there, or there will be none.</summary>
    public bool IsDone { get; private set; }
    /// <summary>The server said that all is well, and the whole answer arrived.</summary>
    public bool Succeeded => IsDone && Error is null;
    /// <summary>What went wrong: no answer, or one with an error status.</summary>
    public string? Error { get; private set; }
    /// <summary>The status code; 0 when no server answered.</summary>
    public int Status { get; private set; }
    public IReadOnlyDictionary<string, string> ResponseHeaders { get; private set; } = new Dictionary<string, string>();
    public byte[] Bytes { get; private set; } = [];
    public string Text { get; private set; } = "";

    internal CancellationTokenSource Aborted { get; } = new();

    /// <summary>Ends the request; its callback won't come any more.</summary>
    public void Abort()
    {
        if (IsDone) return;
        Aborted.Cancel();
        Finish(new Response("Aborted"));
    }

    internal void Finish(Response answer)
    {
        (Error, Status, Bytes, Text) = (answer.Error, answer.Status, answer.Bytes, answer.Text);
        ResponseHeaders = answer.Headers ?? ResponseHeaders;
        IsDone = true;
    }

    internal HttpRequestMessage ToMessage()
    {
        var content = Content();
        var message = new HttpRequestMessage(Method ?? (content is null ? HttpMethod.Get : HttpMethod.Post), address) { Content = content };
        foreach (var (name, value) in Headers)
        {
            if (value.AsSpan().ContainsAny('\r', '\n')) throw new FormatException($"The header {name} has more than one line");
            if (message.Headers.TryAddWithoutValidation(name, value)) continue;
            // What describes the body stands with the body.
            content?.Headers.Remove(name);
            content?.Headers.TryAddWithoutValidation(name, value);
        }
        return message;
    }

    private HttpContent? Content()
    {
        if (Form is not null) return new FormUrlEncodedContent(Form.Select(field => KeyValuePair.Create(field.Name, field.Value)));
        if (Body is not null) return new StringContent(Body, Encoding.UTF8, BodyType);
        if (Parts is null) return null;
        var content = new MultipartFormDataContent();
        foreach (var part in Parts) content.Add(part.ToContent());
        return content;
    }

    /// <summary>A field of a multipart form, or a file when it has a file name.</summary>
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

    internal sealed record Response(string? Error, int Status = 0, IReadOnlyDictionary<string, string>? Headers = null)
    {
        public byte[] Bytes { get; init; } = [];
        public string Text { get; init; } = "";
    }
}
