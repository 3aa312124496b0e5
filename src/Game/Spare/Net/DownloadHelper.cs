using System.Net.Http.Headers;

namespace Quillet.Game;

/// <summary>One download at a time, which can go on where an earlier one broke off: <c>helper.GetBytes(address, part.Length)</c></summary>
public sealed class DownloadHelper
{
    private const int OnlyPart = 206, NothingLeft = 416;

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
            if (RestOf(answer, fromPosition) is { } rest) DownloadSuccess?.Invoke(rest);
            else DownloadError?.Invoke(answer.Error ?? "Another part came");
        });
    }

    /// <summary>What follows so many bytes, to the end; none if it doesn't fit to them.</summary>
    private static byte[]? RestOf(Request answer, int position)
    {
        ContentRangeHeaderValue.TryParse(answer.ResponseHeaders.GetValueOrDefault("Content-Range"), out var range);
        return answer switch
        {
            // It broke off after the last byte.
            { Status: NothingLeft } => range?.Length == position ? [] : null,
            { Succeeded: false } => null,
            { Status: OnlyPart } => range?.From == position && (range.Length is null || range.To + 1 == range.Length) ? answer.Bytes : null,
            // Not every server can begin in the middle.
            _ => answer.Bytes.Length >= position ? answer.Bytes[position..] : null,
        };
    }
}
