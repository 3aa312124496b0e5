using System.Net.Http.Headers;

namespace Quillet.Game;

/// <summary>
/// Downloads one file at a time, and can continue an interrupted download: <c>helper.GetBytes(address, downloadedBytes.Length)</c>
/// </summary>
public sealed class DownloadHelper
{
    private const int PartialContent = 206, RangeNotSatisfiable = 416;

    private Request? currentRequest;

    public event Action<string>? DownloadError;

    /// <summary>Raised with the bytes from the requested position on.</summary>
    public event Action<byte[]>? DownloadSuccess;

    /// <param name="fromPosition">The number of bytes that were downloaded before.</param>
    public void GetBytes(string url, int fromPosition = 0) => Send(new Request(url) { Headers = CreateRangeHeader(fromPosition) }, fromPosition);

    /// <inheritdoc cref="GetBytes"/>
    public void PostBytes(string url, IReadOnlyList<(string Name, string Value)> formFields, int fromPosition = 0) =>
        Send(new Request(url) { Form = formFields, Headers = CreateRangeHeader(fromPosition) }, fromPosition);

    public void Cancel() => currentRequest?.Abort();

    private static IReadOnlyList<(string, string)> CreateRangeHeader(int position) => position > 0 ? [("Range", $"bytes={position}-")] : [];

    private void Send(Request request, int fromPosition)
    {
        Cancel();
        currentRequest = Stage.Web.Send(request, response =>
        {
            if (GetBytesFrom(response, fromPosition) is { } bytes) DownloadSuccess?.Invoke(bytes);
            else DownloadError?.Invoke(response.Error ?? "Another part came");
        });
    }

    /// <summary>Returns the bytes from a position to the end of the file, or null if the response doesn't contain exactly these.</summary>
    private static byte[]? GetBytesFrom(Request response, int position)
    {
        ContentRangeHeaderValue.TryParse(response.ResponseHeaders.GetValueOrDefault("Content-Range"), out var range);
        // The previous download was interrupted after the last byte, so nothing is missing.
        if (response.Status == RangeNotSatisfiable) return range?.Length == position ? [] : null;
        if (!response.Succeeded) return null;
        if (response.Status == PartialContent)
        {
            var reachesEnd = range?.Length is null || range.To + 1 == range.Length;
            return range?.From == position && reachesEnd ? response.Bytes : null;
        }
        // The server doesn't support ranges, and has sent the whole file.
        return response.Bytes.Length >= position ? response.Bytes[position..] : null;
    }
}
