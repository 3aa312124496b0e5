using System.Net.Http.Headers;

namespace Quillet.Game;

/// <summary>One download at a time, which can go on where an earlier one broke off: <c>helper.GetBytes(address, part.Length)</c></summary>
public sealed class DownloadHelper
{
    private const int OnlyPart = 206;

    private Request? request;

    public event Action<string>? DownloadError;
    /// <summary>Gets what was still missing.</summary>
    public event Action<byte[]>? DownloadSuccess;

    /// <param name="fromPosition">So many bytes are there already.</param>
    public void GetBytes(string url, int fromPosition = 0) => Send(new Request(url) { Headers = From(fromPosition) }, fromPosition);
    /// <inheritdoc cref="GetBytes"/>
    public void PostBytes(string url, IReadOnlyList<(string Name, string Value)> formFields, int fromPosition = 0) =>
        Send(new Request(url) { Form = formFields, Headers = From(fromPosition) }, fromPosition);

    public void Shut() => request?.Abort();

    private static IReadOnlyList<(string, string)> From(int position) => position > 0 ? [("Range", $"bytes={position}-")] : [];

    private void Send(Request next, int fromPosition)
    {
        Shut();
        request = Stage.Web.Send(next, answer =>
        {
            if (!answer.Succeeded) DownloadError?.Invoke(answer.Error!);
            // Not every server can begin in the middle.
            else if (answer.Status != OnlyPart) DownloadSuccess?.Invoke(answer.Bytes[Math.Min(fromPosition, answer.Bytes.Length)..]);
            else if (BeginOf(answer) == fromPosition) DownloadSuccess?.Invoke(answer.Bytes);
            else DownloadError?.Invoke("Another part came");
        });
    }

    private static long? BeginOf(Request part) =>
        ContentRangeHeaderValue.TryParse(part.ResponseHeaders.GetValueOrDefault("Content-Range"), out var range) ? range.From : null;
}
