using System.Net.Http.Headers;

namespace Quillet.Game;

/// <summary>
/// Downloads one file at a time, and can continue an interrupted download: <c>helper.GetBytes(address, downloadedBytes.Length)</c>
/// </summary>
public sealed class DownloadHelper
{
    private const int PartialContent = 206, RangeNotSatisfiable = 416;

    private Request? request;

    public event Action<string>? DownloadError;

    /// <summary>Raised with the bytes from the requested position on.</summary>
    public event Action<byte[]>? DownloadSuccess;

    /// <param name="fromPosition">The number of bytes that were downloaded before.</param>
    public void GetBytes(string url, int fromPosition = 0) => Send(new Request(url) { Headers = CreateRangeHeader(fromPosition) }, fromPosition);

    /// <inheritdoc cref="GetBytes"/>
    public void PostBytes(string url, IReadOnlyList<(string Name, string Value)> formFields, int fromPosition = 0) =>
        Send(new Request(url) { Form = formFields, Headers = CreateRangeHeader(fromPosition) }, fromPosition);

    /// <summary>Cancels the current download.</summary>
    public void Shut() => request?.Abort();

    private static IReadOnlyList<(string, string)> CreateRangeHeader(int position) => position > 0 ? [("Range", $"bytes={position}-")] : [];

    private void Send(Request next, int fromPosition)
    {
        Shut();
        request = Stage.Web.Send(next, response =>
        {
            if (GetBytesFrom(response, fromPosition) is { } bytes) DownloadSuccess?.Invoke(bytes);
            else DownloadError?.Invoke(response.Error ?? "Another part came");
        });
    }

    /// <summary>Returns the bytes from a position to the end of the file, or null if the response doesn't contain exactly these.</summary>
    private static byte[]? GetBytesFrom(Request response, int position)
    {
        ContentRangeHeaderValue.TryParse(response.ResponseHeaders.GetValueOrDefault("Content-Range"), out var range);
        return response switch
        {
            // The previous download was interrupted after the last byte, so nothing is missing.
            { Status: RangeNotSatisfiable } => range?.Length == position ? [] : null,
            { Succeeded: false } => null,
            { Status: PartialContent } => range?.From == position && (range.Length is null || range.To + 1 == range.Length) ? response.Bytes : null,
            // The server doesn't support ranges, and has sent the whole file.
            _ => response.Bytes.Length >= position ? response.Bytes[position..] : null,
        };
    }
}
